import { INK, parse, shape, stroke } from "../drawing";
import type { Tutor } from "./tutor";

const hair = "#573347";

export const luna: Tutor = {
  name: "Luna",
  tone: "#DEDDF5",
  skin: "#E5B08B",
  shade: "#CB9069",
  hair,
  brow: "#3E2030",
  face: { w: 65, jaw: 54, chin: 21, low: 89 },
  eye: { x: 30, y: 7, w: 17, h: 14.5, slant: 2, iris: 10.5, lash: true },
  browShape: { y: -17, w: 16, arch: 4, width: 6 },
  nose: "1,22 5,32 -3,33",
  mouth: { y: 59, size: 0.88, smile: 0.4, skew: -1 },
  neck: 24,
  noEars: true,
  back: shape(
    "0,-80 70,-70 88,-20 84,20 104,54 92,90 102,126! 60,128 0,110 -64,130 -104,118! -90,84 -102,48 -84,14 -88,-20 -70,-70",
    hair,
  ),
  top:
    shape("8,-72! 62,-66 82,-20 78,20 96,56 84,92 92,118! 64,100 66,66 62,30 64,-4 46,-28", hair) +
    shape(
      "12,-72! -62,-66 -82,-20 -80,18 -94,50 -84,84 -92,108! -64,96 -60,62 -65,26 -62,-4 -34,-20 -6,-44",
      hair,
    ) +
    stroke("74,0 72,24 84,50", "#8A5A72") +
    stroke("-72,-8 -72,20 -82,44", "#8A5A72") +
    shape("-66,-62! -70,-104 -50,-138 -8,-130 34,-142 66,-112 68,-64!", "#5A69B8") +
    shape("-69,-84! 0,-78 69,-88! 70,-58! -68,-54!", "#FFD98A") +
    shape("-112,-40 -90,-60 -54,-64 0,-56 58,-66 100,-70 124,-54 84,-37 0,-26 -80,-27", "#5A69B8") +
    stroke("-50,-102 -42,-118 -28,-116", "#8F9BDC"),
  marks: `<circle cx="32" cy="45" r="3" fill="${INK}" stroke="none"/>`,
  body:
    shape("-40,306! -82,324 -112,354 -122,420 -130,530! 130,530! 122,420 112,354 82,324 40,306!", "#34407F") +
    shape("-29,268! -35,312! 0,328 35,312! 29,268! 0,282", "#4C5AA3") +
    parse("-62,372 44,360 74,420 -30,440 -78,470 28,486 -8,392")
      .map(
        ([x, y], i) =>
          `<path d="M${x} ${y - 8}Q${x} ${y} ${x + 8} ${y}Q${x} ${y} ${x} ${y + 8}Q${x} ${y} ${x - 8} ${y}Q${x} ${y} ${x} ${y - 8}Z" fill="#FFD98A" stroke="#FFD98A" stroke-width="${i % 2 ? 1 : 3}"/>`,
      )
      .join("") +
    stroke("-92,418 -97,530", INK) +
    stroke("92,418 97,530", INK),
  elbow: 130,
  sleeve: "#34407F",
  cuff: "#4C5AA3",
  move: {
    hands: 0.3,
    lean: -1,
    calm: 0.75,
    stiff: 0.6,
    bounce: 0.95,
    blink: 5,
    tilt: -4,
    nod: 0.7,
    talk: 0.88,
    lid: 0.82,
  },
  moods: {
    idle: { yaw: 0.25, wander: 0.8 },
    greet: { tilt: -7, smile: 0.45, squint: 0.1 },
    listening: { tilt: -7 },
    happy: { tilt: -7, smile: 0.8, grin: 0.3, squint: 0.5 },
    thinking: { arm: 1, hand: "chin" },
    comforting: { tilt: -8 },
    correcting: { hand: "talk", tilt: -5, smile: 0.25 },
  },
};
