/*
 * Describes one tutor as plain data, in a suit and with very little movement. The clothes are SVG
 * strings joined from back to front: jacket, shirt, collar, lapels, then the pocket square and the
 * seams. Most mood values here are smaller than those of the same name in MOODS, and hands, lean
 * and tilt are 0 in move.
 */
import { INK, shape, stroke, WHITE } from "../drawing";
import type { Tutor } from "./tutor";

/**
 * Used by the hair field and by the shape in top; the lighter strands have a colour of their own.
 */
const hair = "#2F5068";

/**
 * The zeros in moods carry meaning: MOODS.greet has tilt 5 and arm 1, where greet here has 0 for
 * both. The lapels meet at 0,480, below the shirt's tip at 470, and the seam starts there, so move
 * these together. In createSprings a stiff of 1.7 makes the head quick, yet the arm stays at 1.15,
 * and a bounce of 1 leaves almost no overshoot.
 */
export const kai: Tutor = {
  name: "Kai",
  tone: "#D3ECF7",
  skin: "#F9D5AE",
  shade: "#E8B78B",
  hair,
  brow: "#1B3346",
  blush: "none",
  face: { w: 65, jaw: 58, chin: 30, low: 94 },
  eye: { x: 30, y: 3, w: 16, h: 12.5, slant: 2, iris: 9.5 },
  browShape: { y: -18, w: 19, arch: 1, width: 8 },
  nose: "2,7 7,29 -3,31",
  mouth: { y: 61, size: 0.85, smile: 0.1, skew: 0 },
  neck: 26,
  top:
    shape(
      "65,8! 74,-36 70,-74 40,-100 0,-113 -52,-114 -86,-98! -80,-44 -65,8! -60,-32! -44,-42 32,-68! 55,-44!",
      hair,
    ) +
    stroke("28,-82 -16,-92 -60,-86", "#5C8BA8") +
    stroke("-6,-68 -34,-68 -62,-60", "#5C8BA8"),
  body:
    shape(
      "-34,304! -84,322 -122,338! -126,420 -130,530! 130,530! 126,420 122,338! 84,322 34,304!",
      "#2F6F94",
    ) +
    shape("-36,304! -30,380 0,470! 30,380 36,304!", "#A9D3F5") +
    shape("-30,268! -35,306! 0,320 35,306! 30,268! 0,280", "#C9E4F8") +
    shape("-38,296! -68,318! -56,366! -70,376! 0,480!", "#4A93BC") +
    shape("38,296! 68,318! 56,366! 70,376! 0,480!", "#4A93BC") +
    shape("70,402! 80,386! 88,396! 98,384! 102,402!", WHITE, { "stroke-width": 4 }) +
    stroke("0,480 0,530", INK) +
    stroke("-94,416 -94,530", INK) +
    stroke("94,416 94,530", INK),
  elbow: 130,
  sleeve: "#2F6F94",
  cuff: "#C9E4F8",
  move: {
    hands: 0,
    lean: 0,
    calm: 0.4,
    stiff: 1.7,
    bounce: 1,
    blink: 4.6,
    tilt: 0,
    nod: 1,
    talk: 0.86,
    lid: 0.9,
  },
  moods: {
    greet: { tilt: 0, pitch: 0.35, arm: 0, smile: 0.35, browL: 0.3, browR: 0.3, squint: 0.05 },
    happy: { tilt: 0, smile: 0.55, grin: 0, squint: 0.35, browL: 0.35, browR: 0.35, lift: 2 },
    listening: { tilt: 0, browL: 0.05, browR: 0.05, lid: 0 },
    comforting: { tilt: 3, knit: 0.45, arm: 0 },
    correcting: { tilt: 0, browL: -0.1, browR: -0.1, knit: -0.5, smile: -0.05 },
  },
};
