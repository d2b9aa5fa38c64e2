/*
 * Describes one tutor as plain data, with a flat cap over tufts of white hair and a buttoned vest
 * over a shirt. SVG strings are joined from back to front, so the cap covers the tufts, and vest
 * and collar cover the shirt. Tufts and the fine lines beside the eyes are written once and
 * mirrored through s.
 */
import { bothSides, curls, INK, path, ring, shape, stroke, WHITE } from "../drawing";
import type { Tutor } from "./tutor";

/**
 * Shared by the hair field and the two tufts, the only hair that top draws.
 */
const hair = "#EEF1EE";

/**
 * The cap's group opens and closes in separate strings, so its parts must stay between them; it
 * lifts them by 9, from -40 to -49 at the brim, and leaves the tufts where they are. The vest's
 * neck ends at 0,420, where the seam begins, with buttons at x 12 beside it. Sleeve and cuff
 * repeat the colours of shirt and collar. With a nod of 1.5 the first dip in createListener
 * reaches 2.1.
 */
export const leo: Tutor = {
  name: "Leo",
  tone: "#EFE2CC",
  skin: "#F0C2A0",
  shade: "#DDA27D",
  hair,
  brow: "#A3AFAA",
  lips: "#E8A98C",
  face: { w: 70, jaw: 62, chin: 31, low: 90 },
  eye: { x: 30, y: 4, w: 15.5, h: 14, slant: -2, iris: 9.5 },
  browShape: { y: -19, w: 18, arch: 5, width: 10 },
  nose: "-10,28 0,36 11,28",
  mouth: { y: 63, size: 0.88, smile: 0.5, skew: 0 },
  neck: 30,
  beard: true,
  top:
    bothSides((s) => path(curls(ring(s * 77, -12, 17, 24, 6)), hair)) +
    `<g transform="translate(0 -9)">` +
    shape("-72,-38! -104,-58 -96,-92 -50,-116 10,-122 70,-112 108,-82 100,-52 72,-38! 0,-62", "#7D9168") +
    stroke("6,-120 -30,-98 -50,-66", "#5F7350", 5) +
    stroke("6,-120 44,-100 62,-68", "#5F7350", 5) +
    `<ellipse cx="6" cy="-122" rx="10" ry="6" fill="#7D9168"/>` +
    shape("-72,-40! -44,-64 0,-70 44,-64 72,-40! 46,-32 0,-27 -46,-32", "#96AB80") +
    "</g>",
  marks: bothSides(
    (s) =>
      stroke(
        [
          [s * 52, 0],
          [s * 59, -4],
        ],
        "#C98B66",
        3.5,
      ) +
      stroke(
        [
          [s * 53, 6],
          [s * 60, 7],
        ],
        "#C98B66",
        3.5,
      ),
  ),
  body:
    shape("-40,304! -92,324 -130,356 -144,420 -152,530! 152,530! 144,420 130,356 92,324 40,304!", "#CFE0EE") +
    shape("-66,316! 0,420! 66,316! 98,330! 92,400 104,530! -104,530! -92,400 -98,330!", "#B8623F") +
    shape("-34,292! -62,312! -36,356! 0,334! 36,356! 62,312! 34,292! 0,324", WHITE) +
    stroke("0,420 0,530", INK) +
    [446, 484].map((y) => `<circle cx="12" cy="${y}" r="5" fill="#F3D9A4" stroke-width="4"/>`).join("") +
    stroke("-118,430 -122,530", INK) +
    stroke("118,430 122,530", INK),
  elbow: 142,
  sleeve: "#CFE0EE",
  cuff: WHITE,
  move: {
    hands: 0.35,
    lean: -1,
    calm: 0.7,
    stiff: 0.55,
    bounce: 1,
    blink: 4.4,
    tilt: 3,
    nod: 1.5,
    talk: 0.85,
    lid: 0.9,
  },
  moods: {
    greet: { hand: "open", tilt: 5 },
    listening: { tilt: 5, smile: 0.2 },
    correcting: { hand: "talk", tilt: 4, smile: 0.35, knit: 0.3 },
  },
};
