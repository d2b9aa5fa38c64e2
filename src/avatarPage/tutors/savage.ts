import { flat, INK, shape, stroke, tube } from "../drawing";
import type { Tutor } from "./tutor";

const hair = "#C9532F";
const skin = "#F8CDAE";

export const savage: Tutor = {
  name: "Savage",
  tone: "#DDEFC0",
  skin,
  shade: "#EDB796",
  hair,
  brow: "#8F3217",
  blush: "none",
  face: { w: 70, jaw: 61, chin: 32, low: 94 },
  eye: { x: 32, y: 4, w: 17, h: 14, slant: -1, iris: 9.5 },
  browShape: { y: -20, w: 21, arch: 3, width: 9, slit: "25 12.5 40" },
  nose: "2,8 9,29 -3,31",
  mouth: { y: 61, size: 0.95, smile: 0.02, skew: 3 },
  neck: 32,
  stubble: true,
  top:
    shape(
      "-71,10! -77,-30 -70,-72 -40,-92 0,-92 60,-80 77,-30 71,10! 64,-22 58,-50! 0,-62 -58,-50! -64,-22",
      "#A8432A",
    ) +
    shape(
      "-72,-46! -86,-84 -68,-120 -24,-136 34,-138 92,-150! 86,-128 110,-124! 98,-100 106,-84! 78,-68 62,-48! 28,-62 -14,-52 -44,-58",
      hair,
    ) +
    stroke("-54,-82 -22,-106 30,-110", "#E98A5B") +
    stroke("-8,-80 28,-88 58,-102", "#E98A5B"),
  body:
    shape("-60,312! 0,346 60,312! 60,530! -60,530!", "#B5E655") +
    shape(
      "-44,302! -100,326 -137,358 -148,420 -154,530! 154,530! 148,420 137,358 100,326 44,302! 58,390 50,530! -50,530! -58,390",
      "#44594F",
    ) +
    shape("-36,288! -66,282! -98,330 -94,350! -70,354! -60,400! -40,340", "#5F7B6E") +
    shape("36,288! 66,282! 98,330 94,350! 70,354! 60,400! 40,340", "#5F7B6E") +
    stroke("-106,404 -110,424 -108,440", INK) +
    stroke("106,404 110,424 108,440", INK),
  // arms folded, the right hand on the other arm; they go down before he lifts a hand
  folded:
    tube("-128,474 -60,480 70,466", 50, "#44594F") +
    tube("128,474 60,480 -44,462", 50, "#44594F") +
    shape("-70,436 -56,434! -60,486! -78,482 -92,458", skin) +
    ["-76,478 -104,472", "-78,465 -116,457", "-76,452 -114,442", "-72,441 -100,430"]
      .map((points) => tube(points, 13, skin))
      .join("") +
    shape("-72,440 -56,440! -60,480! -74,476", skin, flat) +
    shape("-60,432! -46,431! -50,490! -64,488!", "#B5E655"),
  elbow: 140,
  sleeve: "#3F544B",
  cuff: "#B5E655",
  move: {
    hands: 0.2,
    lean: -1.5,
    calm: 0.5,
    stiff: 0.85,
    bounce: 1,
    blink: 7.5,
    tilt: -2,
    nod: 0.6,
    talk: 0.9,
    lid: 0.72,
  },
  moods: {
    idle: { browR: 0.6, browL: -0.3, knit: -0.25 },
    speaking: { browR: 0.5, browL: -0.3, knit: -0.25 },
    listening: { tilt: -4, browR: 0.7, browL: -0.2, smile: -0.05 },
    greet: { tilt: -4, pitch: -0.5, browR: 0.9, browL: -0.1, smile: 0.3, squint: 0.1, arm: 0 },
    happy: { tilt: -4, smile: 0.8, grin: 0.75, browR: 0.7, browL: 0, squint: 0.4 },
    comforting: { tilt: -5, knit: 0.4, arm: 0, smile: 0.12 },
    correcting: { tilt: -5, browR: 0.95, browL: -0.4, knit: -0.4, smile: -0.2, hand: "talk" },
  },
};
