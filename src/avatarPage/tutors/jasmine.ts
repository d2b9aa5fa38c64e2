/*
 * Describes one tutor as plain data, with long hair, a flower in it and an open jacket. The hair
 * comes in a back part and a top part, and the top is two shapes that meet at a parting. Strings
 * of SVG are joined from back to front, so the flower lies on the hair and the jacket on the
 * blouse.
 */
import { INK, shape, stroke, WHITE } from "../drawing";
import type { Tutor } from "./tutor";

/**
 * One colour for the back and both halves of the top, which would otherwise show where they
 * overlap.
 */
const hair = "#7A4632";

/**
 * main.ts falls back to this key when the app names no tutor. Both top shapes start with the
 * points -24,-84 and -12,-115; move these in both, or the parting gapes. The flower's five petals
 * are one ellipse turned by 0, 72, 144, 216 and 288 degrees around -74,-40, and the circle drawn
 * last covers where they meet. MOODS.thinking lifts no arm, so arm: 1 stands here beside the hand.
 */
export const jasmine: Tutor = {
  name: "Jasmine",
  tone: "#C9EBE1",
  skin: "#F4C29C",
  shade: "#E2A179",
  hair,
  brow: "#54291B",
  face: { w: 67, jaw: 55, chin: 24, low: 88 },
  eye: { x: 31, y: 6, w: 17, h: 16, slant: 1, iris: 10.5, lash: true },
  browShape: { y: -21, w: 17, arch: 5, width: 6.5 },
  nose: "1,25 5,33 -3,34",
  mouth: { y: 58, size: 1, smile: 0.5, skew: 0 },
  neck: 24,
  noEars: true,
  back: shape(
    "0,-106 56,-92 80,-46 88,20 98,84 92,140 84,176 50,186 0,180 -70,194 -126,182! -108,140 -113,84 -101,10 -76,-46 -44,-86",
    hair,
  ),
  top:
    shape(
      "-24,-84! -12,-115! 36,-112 78,-84 95,-20 92,40 106,96 98,150 110,186! 72,176 58,130 66,78 71,30 66,-4 40,-36 4,-56",
      hair,
    ) +
    shape(
      "-24,-84! -12,-115! -56,-103 -85,-64 -88,0 -95,66 -92,126! -80,84 -71,40 -66,0 -58,-32 -42,-58",
      hair,
    ) +
    stroke("20,-88 56,-66 76,-20", "#A9694B") +
    stroke("84,70 82,108 88,142", "#A9694B") +
    [0, 1, 2, 3, 4]
      .map(
        (i) =>
          `<ellipse cx="0" cy="-10" rx="7.5" ry="10" transform="translate(-74 -40) rotate(${i * 72})" fill="${WHITE}" stroke-width="4"/>`,
      )
      .join("") +
    `<circle cx="-74" cy="-40" r="5.5" fill="#F5A83B" stroke="none"/>`,
  body:
    shape("-56,316! -30,354 0,364 30,354 56,316! 50,470! -50,470!", "#FFF3E0") +
    shape(
      "-34,302! -76,328 -108,358 -119,420 -128,530! 128,530! 119,420 108,358 76,328 34,302! 32,376 0,448! -32,376",
      "#F0806C",
    ) +
    stroke("0,448 0,530", INK) +
    stroke("-88,418 -93,470 -91,530", INK) +
    stroke("88,418 93,470 91,530", INK) +
    `<circle cx="14" cy="480" r="5" fill="#FFF3E0" stroke-width="4"/>`,
  elbow: 130,
  sleeve: "#F0806C",
  cuff: "#F9B09F",
  move: {
    hands: 0.35,
    lean: -1.5,
    calm: 1,
    stiff: 0.8,
    bounce: 0.85,
    blink: 3.6,
    tilt: 6,
    nod: 0.9,
    talk: 1,
    lid: 0.95,
  },
  moods: {
    greet: { tilt: 8, grin: 0.7 },
    listening: { tilt: 7 },
    correcting: { tilt: 6, hand: "talk", smile: 0.4, knit: 0.25, browL: 0.4 },
    thinking: { arm: 1, hand: "chin", smile: 0 },
  },
};
