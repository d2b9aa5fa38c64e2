/*
 * Describes one tutor as plain data, with a striped top and hair that hangs to one side only.
 * Clothes and hair are strings of SVG joined from back to front, so their order decides what
 * covers what. What comes in pairs, like the earrings, is drawn by one function that multiplies x
 * by s and leaves y alone.
 */
import { bothSides, CORAL, curve, flat, INK, path, shape, stroke, WHITE } from "../drawing";
import type { Tutor } from "./tutor";

const hair = "#EDB64A";
/**
 * Drawn twice in body: first filled, then again over the two bands. The bands reach x 134 and 142,
 * a little past this edge at 132 and 140, so the second pass has to come after them.
 */
const edge = curve("-36,300! -86,326 -120,356 -132,420 -140,530! 140,530! 132,420 120,356 86,326 36,300!");

/**
 * Sleeve and cuff take the colours of the bands, CORAL and WHITE. In createSprings a higher bounce
 * means more damping: 0.5 gives 0.475, which swings well past its target. A stiff of 1.25 quickens
 * the head, but the arm is held to 1.15.
 */
export const emma: Tutor = {
  name: "Emma",
  tone: "#CFF0EE",
  skin: "#FBD5BC",
  shade: "#EBB393",
  hair,
  brow: "#A66B22",
  face: { w: 67, jaw: 57, chin: 25, low: 88 },
  eye: { x: 31, y: 5, w: 17, h: 17, slant: 0.5, iris: 11, lash: true },
  browShape: { y: -25, w: 17, arch: 6, width: 7 },
  nose: "1,24 6,31 -2,33",
  mouth: { y: 56, size: 1.12, smile: 0.85, skew: 1 },
  neck: 25,
  back:
    shape("20,-96 40,-130 80,-144 114,-122 126,-76 114,-22 124,26! 90,8 80,-36 68,-74", hair) +
    stroke("74,-118 98,-98 103,-54", "#C98A2B"),
  top:
    shape(
      "-68,12! -80,-30 -70,-78 -36,-106 10,-114 54,-100 78,-62 80,-28 68,12! 62,-20 44,-52 10,-70! -14,-40 -50,-26 -62,-8",
      hair,
    ) +
    shape("34,-114 50,-130 70,-118 72,-98 56,-88 38,-96", CORAL) +
    stroke("-58,-46 -40,-78 -6,-94", "#F8DC98") +
    stroke("52,-50 44,-74 30,-90", "#F8DC98") +
    bothSides(
      (s) => `<circle class="cut" cx="${s * 73}" cy="38" r="9" stroke="#F5A83B" stroke-width="4.5"/>`,
    ),
  body:
    path(edge, "#2FB5AE") +
    shape("-124,372! 0,428! 124,372! 134,430! 0,480! -134,430!", WHITE, flat) +
    shape("-134,430! 0,480! 134,430! 142,532! -142,532!", CORAL, flat) +
    path(edge) +
    shape("-30,284! -58,292! -62,330! 0,372! 62,330! 58,292! 30,284! 0,318", "#7FD8D2") +
    stroke("0,324 0,530", INK) +
    `<path d="M0 392V410" stroke-width="10"/>` +
    stroke("-98,426 -104,530", INK) +
    stroke("98,426 104,530", INK),
  elbow: 134,
  sleeve: CORAL,
  cuff: WHITE,
  move: {
    hands: 0.65,
    lean: 1.5,
    calm: 1.5,
    stiff: 1.25,
    bounce: 0.5,
    blink: 3.2,
    tilt: -5,
    nod: 1.3,
    talk: 1.15,
    lid: 1,
  },
  moods: {
    greet: { tilt: -8, grin: 1, lift: 5 },
    happy: { tilt: -8, lift: 8 },
    listening: { tilt: -5, smile: 0.35 },
    correcting: { smile: 0.5, browR: 0.9, tilt: -5 },
  },
};
