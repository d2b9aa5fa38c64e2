/*
 * Describes one tutor as plain data, with goggles in the hair, freckles, a scarf and two pockets.
 * The parts are SVG strings joined from back to front: hair, strap, lenses and then their glints,
 * and likewise clothes before scarf. Pockets and lenses are written once and mirrored through s;
 * the freckles are listed point by point for both sides.
 */
import { bothSides, INK, parse, shape, stroke, WHITE } from "../drawing";
import type { Tutor } from "./tutor";

/**
 * Shared by the hair field and the spiky shape in top, so that both change together.
 */
const hair = "#A9683C";

/**
 * The glints are not mirrored, as light falls on both lenses from one side: the second is the
 * first moved by 60, the distance between the lenses at -30 and 30. The freckles need join(""), or
 * the commas of the array would end up in the markup. Sleeve and cuff repeat the greens of body
 * and pockets. In createSprings a bounce of 0.6 gives a damping of 0.57, and a stiff of 1.3 counts
 * as 1.15 for the arm.
 */
export const finn: Tutor = {
  name: "Finn",
  tone: "#E0F1CB",
  skin: "#FBD6B8",
  shade: "#ECB48D",
  hair,
  brow: "#7A4420",
  blush: "#F0806C",
  face: { w: 67, jaw: 58, chin: 27, low: 81 },
  low: 28,
  eye: { x: 31, y: 10, w: 17, h: 17, slant: -0.5, iris: 11.5 },
  browShape: { y: -16, w: 16, arch: 3, width: 8 },
  nose: "1,27 6,34 -2,35",
  mouth: { y: 57, size: 1.05, smile: 0.75, skew: 3 },
  neck: 21,
  top:
    shape(
      "-68,8! -82,-18 -106,-30! -88,-54 -110,-84! -76,-90 -74,-124! -38,-112 -10,-150! 12,-116 46,-116 78,-134! 78,-98 92,-74 112,-62! 90,-38 82,-14 68,8! 62,-22! 40,-44 -40,-44 -62,-22!",
      hair,
    ) +
    shape("-84,-56! 0,-78 84,-56! 80,-40! 0,-58 -80,-40!", "#5D4A3A") +
    bothSides(
      (s) =>
        `<circle cx="${s * 30}" cy="-60" r="24" fill="#F5A83B"/><circle cx="${s * 30}" cy="-60" r="14" fill="#BFE6F5" stroke-width="4.5"/>`,
    ) +
    stroke("-36,-62 -28,-68", WHITE, 5) +
    stroke("24,-62 32,-68", WHITE, 5),
  marks: parse("-46,34 -36,38 -50,42 46,34 36,38 50,42")
    .map(([x, y]) => `<circle cx="${x}" cy="${y}" r="2.4" fill="#C9814F" stroke="none"/>`)
    .join(""),
  body:
    shape("-32,296! -72,314 -98,342 -108,400 -116,530! 116,530! 108,400 98,342 72,314 32,296!", "#7DA654") +
    bothSides(
      (s) =>
        shape(
          [
            [s * 28, 420, 1],
            [s * 74, 420, 1],
            [s * 72, 470],
            [s * 51, 478],
            [s * 30, 470],
          ],
          "#95BE6B",
        ) +
        stroke(
          [
            [s * 28, 434],
            [s * 74, 434],
          ],
          INK,
          5,
        ),
    ) +
    stroke("0,380 0,530", INK) +
    shape("-32,288! -64,312 -30,352 0,366 30,352 64,312 32,288! 0,316", "#E5533D") +
    shape("-10,358 -26,404! -4,398 0,372! 6,400 28,396! 12,358", "#E5533D") +
    shape("-13,350 13,350 12,370 -12,370", "#F58C74") +
    stroke("-82,410 -88,530", INK) +
    stroke("82,410 88,530", INK),
  elbow: 112,
  sleeve: "#7DA654",
  cuff: "#95BE6B",
  move: {
    hands: 0.5,
    lean: 2,
    calm: 1.3,
    stiff: 1.3,
    bounce: 0.6,
    blink: 3.4,
    tilt: -5,
    nod: 1.1,
    talk: 1.1,
    lid: 1,
  },
  moods: {
    greet: { tilt: -6, grin: 1, pitch: -0.35 },
    happy: { tilt: -6, lift: 7 },
    listening: { tilt: -4, browL: 0.4, browR: 0.5 },
    correcting: { smile: 0.5, tilt: -4 },
  },
};
