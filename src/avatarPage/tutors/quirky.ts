import { curls, curve, INK, path, ring, shape, stroke, WHITE } from "../drawing";
import type { Tutor } from "./tutor";

const hair = "#573C63";
const edge = curve(
  "-34,304! -84,326 -118,354 -132,420 -142,530! 142,530! 132,420 118,354 84,326 34,304! 0,340",
);

export const quirky: Tutor = {
  name: "Quirky",
  tone: "#E4DAF5",
  skin: "#B0704A",
  shade: "#8F5634",
  hair,
  brow: "#38223F",
  blush: "#F0806C",
  face: { w: 69, jaw: 56, chin: 24, low: 87 },
  eye: { x: 31, y: 5, w: 16.5, h: 17, slant: 0.5, iris: 11, lash: true },
  browShape: { y: -27, w: 16, arch: 7, width: 7 },
  nose: "-6,30 0,34 6,30",
  mouth: { y: 57, size: 1.05, smile: 0.55, skew: 0 },
  neck: 25,
  back: path(curls(ring(0, -24, 110, 94, 13, 0.2)), hair),
  top:
    path(
      `${curls("-73,2 -80,-40 -52,-74 -14,-84 26,-82 60,-66 80,-36 73,2", 0.58, true)}Q72 -20 62 -36Q44 -34 34 -50Q18 -38 2 -52Q-14 -38 -30 -50Q-44 -34 -62 -36Q-72 -20 -73 2Z`,
      hair,
    ) +
    shape("-90,-8! -58,-88 0,-106 56,-88 90,-8! 75,-2! 48,-64 0,-78 -48,-64 -75,-2!", "#FB7185") +
    shape("14,-98! -8,-126 -16,-154! 16,-142 32,-112!", "#FB7185") +
    shape("30,-100! 48,-132 80,-146! 76,-114 52,-92!", "#FB7185") +
    shape("12,-102 32,-112 46,-96 32,-80 14,-84", "#FDA4AF"),
  glasses: {
    color: "#FFD98A",
    d: "M-57 5A26 26 0 1 1 -5 5A26 26 0 1 1 -57 5ZM5 5A26 26 0 1 1 57 5A26 26 0 1 1 5 5ZM-5 1Q0 -7 5 1M-57 1L-69 -3M57 1L69 -3",
  },
  body:
    path(edge, "#FFD98A") +
    [0, 50, 100]
      .map((y) =>
        stroke(
          [
            [-118 - y * 0.17, 396 + y],
            [0, 410 + y],
            [118 + y * 0.17, 396 + y],
          ],
          "#F5A83B",
          14,
        ),
      )
      .join("") +
    path(edge) +
    shape("-36,300! -64,320 -54,352 -20,358 0,342! 20,358 54,352 64,320 36,300! 0,334", WHITE) +
    stroke("-96,414 -102,470 -99,530", INK) +
    stroke("96,414 102,470 99,530", INK),
  elbow: 136,
  sleeve: "#FFD98A",
  cuff: "#F5A83B",
  move: {
    hands: 0.55,
    lean: 2,
    calm: 1.35,
    stiff: 1.1,
    bounce: 0.55,
    blink: 3,
    twice: 0.3,
    tilt: 5,
    nod: 1.2,
    talk: 1.12,
    lid: 1,
  },
  moods: {
    thinking: { tilt: 8, smile: 0.1, arm: 1, hand: "chin" },
    happy: { tilt: 9 },
    greet: { tilt: 9, grin: 0.8 },
    correcting: { tilt: 8, smile: 0.5, browR: 0.9 },
  },
};
