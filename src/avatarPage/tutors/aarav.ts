/*
 * Describes one tutor as plain data: colours, measures of the face, SVG markup for hair and
 * clothes, and numbers for movement and moods. The markup is joined from back to front, since SVG
 * paints later parts over earlier ones. So the hair covers the foot of the bun, and the two light
 * strips lie over shirt and seam.
 */
import { curls, INK, path, shape, stroke } from "../drawing";
import type { Tutor } from "./tutor";

/**
 * Kept apart because the bun and the hair below use it too, and an object literal cannot read its
 * own fields.
 */
const hair = "#6B5140";

/**
 * The name of this constant is also its key in TUTORS, which the app asks for. Sleeve and cuff
 * repeat the green of the shirt and of the strips, so change them in pairs. In createSprings a
 * stiff of 0.65 slows the head but not eyes and lids, and a bounce of 0.95 gives a damping of 0.9,
 * with hardly any overshoot.
 */
export const aarav: Tutor = {
  name: "Aarav",
  tone: "#FFE6BF",
  skin: "#CF935F",
  shade: "#B57643",
  hair,
  brow: "#3B2A20",
  lips: "#CF935F",
  face: { w: 71, jaw: 62, chin: 30, low: 90 },
  eye: { x: 32, y: 4, w: 16.5, h: 14.5, slant: -1.5, iris: 10 },
  browShape: { y: -21, w: 20, arch: 5, width: 9.5 },
  nose: "3,4 11,27 -3,30",
  mouth: { y: 62, size: 0.9, smile: 0.4, skew: 0 },
  neck: 32,
  beard: true,
  top:
    path(curls("4,-110 -12,-126 0,-146 26,-147 38,-127 26,-110", 0.58), hair) +
    shape(
      "-70,8! -80,-32 -70,-78 -34,-108 14,-118 56,-100 80,-56 80,-20 70,8! 65,-20! 44,-52 10,-66 -32,-54 -63,-20!",
      hair,
    ) +
    stroke("-52,-62 -28,-86 4,-98", "#A3846B") +
    stroke("60,-56 46,-80 24,-96", "#A3846B"),
  body:
    shape(
      "-42,302! -100,320 -142,352 -156,420 -162,530! 162,530! 156,420 142,352 100,320 42,302! 0,380",
      "#2E9C6B",
    ) +
    shape("-42,310! 0,352! 42,310! 50,400 46,530! -46,530! -50,400", "#FFF3E0") +
    stroke("0,352 0,530", INK) +
    `<circle cx="12" cy="396" r="4" fill="${INK}" stroke="none"/><circle cx="12" cy="440" r="4" fill="${INK}" stroke="none"/>` +
    shape("-42,288! -82,310 -92,400 -78,530! -44,530! -48,410 -36,322!", "#7CCBA3") +
    shape("42,288! 82,310 92,400 78,530! 44,530! 48,410 36,322!", "#7CCBA3") +
    stroke("-116,420 -122,474 -120,530", INK) +
    stroke("116,420 122,474 120,530", INK),
  elbow: 144,
  sleeve: "#2E9C6B",
  cuff: "#7CCBA3",
  move: {
    hands: 0.4,
    lean: 1,
    calm: 0.8,
    stiff: 0.65,
    bounce: 0.95,
    blink: 4.2,
    tilt: 3,
    nod: 1.3,
    talk: 0.95,
    lid: 0.9,
  },
  moods: {
    greet: { hand: "heart", pitch: 0.25, tilt: 6 },
    correcting: { hand: "talk", knit: 0.3, smile: 0.4, tilt: 5, browL: 0.4 },
  },
};
