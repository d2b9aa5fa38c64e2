import { curls, INK, parse, path, shape, stroke } from "../drawing";
import type { Tutor } from "./tutor";

const hair = "#5A3A33";

export const liam: Tutor = {
  name: "Liam",
  tone: "#FFE3CC",
  skin: "#E3AE80",
  shade: "#CB9060",
  hair,
  brow: "#3D2622",
  face: { w: 68, jaw: 58, chin: 27, low: 90 },
  eye: { x: 31, y: 5, w: 16.5, h: 15.5, slant: -0.5, iris: 10.5 },
  browShape: { y: -20, w: 18, arch: 5, width: 8 },
  nose: "2,8 8,28 -3,31",
  mouth: { y: 60, size: 1, smile: 0.6, skew: 1 },
  neck: 28,
  top:
    shape("-69,10! -78,-30 -60,-70 60,-70 78,-30 69,10! 62,-20 52,-48! -52,-48! -62,-20", "#45302C") +
    path(
      curls(
        "-78,-30 -98,-62 -84,-96 -50,-118 -10,-130 30,-122 64,-110 94,-82 96,-50 72,-32 44,-36 16,-46 -12,-38 -42,-46",
        0.57,
      ),
      hair,
    ) +
    parse("-66,-72 -20,-92 36,-78")
      .map(([x, y]) => path(`M${x} ${y}a16 16 0 0 1 27 -9`, "none", { stroke: "#8C6152", class: "cut" }))
      .join(""),
  body:
    shape(
      "-40,304! -96,326 -130,356 -142,420 -150,530! 150,530! 142,420 130,356 96,326 40,304! 0,340",
      "#EF9A55",
    ) +
    shape(
      "-24,272! -74,282 -92,312 -74,342 -34,356 0,372! 34,356 74,342 92,312 74,282 24,272! 24,306 0,330 -24,306",
      "#F6B67F",
    ) +
    stroke("-26,356 -30,384 -28,412", "#FFF3E0", 7) +
    stroke("26,356 30,384 27,400", "#FFF3E0", 7) +
    stroke("-106,416 -112,470 -110,530", INK) +
    stroke("106,416 112,470 110,530", INK) +
    stroke("-70,500 -40,466! 40,466! 70,500", INK),
  elbow: 140,
  sleeve: "#EF9A55",
  cuff: "#F6B67F",
  move: {
    hands: 0.45,
    lean: 0.5,
    calm: 1,
    stiff: 0.9,
    bounce: 0.8,
    blink: 3.8,
    tilt: 2.5,
    nod: 1.2,
    talk: 1,
    lid: 0.98,
  },
  moods: {
    greet: { grin: 0.9 },
    listening: { tilt: 5, smile: 0.3 },
    thinking: { arm: 1, hand: "chin", smile: 0 },
  },
};
