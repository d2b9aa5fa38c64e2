import { bothSides, INK, lock, parse, shape, stroke } from "../drawing";
import type { Tutor } from "./tutor";

const hair = "#3B2F3F";

export const noah: Tutor = {
  name: "Noah",
  tone: "#DADFF4",
  skin: "#8F5B3C",
  shade: "#784A31",
  hair,
  brow: "#221823",
  blush: "none",
  face: { w: 69, jaw: 63, chin: 34, low: 94 },
  eye: { x: 31, y: 4, w: 16.5, h: 13, slant: 0, iris: 10 },
  browShape: { y: -18, w: 19, arch: 3, width: 9 },
  nose: "-9,28 0,33 9,28",
  mouth: { y: 61, size: 1.02, smile: 0.4, skew: 0 },
  neck: 34,
  lips: "#C48468",
  back: ["-44,-70 -96,-20 -104,34", "-40,-70 -88,0 -88,66", "-30,-70 -72,20 -68,92"]
    .map((points) =>
      bothSides((s) =>
        lock(
          parse(points).map(([x, y]) => [-s * x, y]),
          20,
          hair,
        ),
      ),
    )
    .join(""),
  top:
    shape(
      "-70,4! -82,-34 -74,-78 -40,-106 0,-112 40,-106 74,-78 82,-34 70,4! 64,-28! 44,-52 0,-60 -44,-52 -64,-28!",
      hair,
    ) +
    ["-46,-54 -50,-80 -30,-100", "-16,-60 -18,-84 -8,-104", "16,-60 18,-84 8,-104", "46,-54 50,-80 30,-100"]
      .map((points) => stroke(points, "#6F5C76", 5))
      .join(""),
  body:
    shape(
      "-44,304! -104,322 -150,350 -160,420 -166,530! 166,530! 160,420 150,350 104,322 44,304! 0,380",
      "#4A5AA0",
    ) +
    shape("-40,298! -46,330 -40,420 0,490! 40,420 46,330 40,298! 0,326", "#F2EBDC") +
    stroke("0,330 0,476", INK) +
    [366, 404].map((y) => `<circle cx="11" cy="${y}" r="4" fill="${INK}" stroke="none"/>`).join("") +
    shape("-42,298! -78,316! -74,400 0,500! -44,400", "#6F80C8") +
    shape("42,298! 78,316! 74,400 0,500! 44,400", "#6F80C8") +
    stroke("0,500 0,530", INK) +
    stroke("-120,420 -124,530", INK) +
    stroke("120,420 124,530", INK),
  elbow: 146,
  sleeve: "#4A5AA0",
  cuff: "#F2EBDC",
  move: {
    hands: 0.25,
    lean: 0,
    calm: 0.45,
    stiff: 0.75,
    bounce: 1,
    blink: 5.5,
    tilt: 1,
    nod: 1.1,
    talk: 0.92,
    lid: 0.86,
  },
  moods: {
    greet: { tilt: 2, pitch: 0.3, smile: 0.5, arm: 0 },
    happy: { tilt: 2, smile: 0.9, grin: 0.8, squint: 0.5 },
    listening: { tilt: 2 },
    comforting: { hand: "heart", tilt: 4, knit: 0.5 },
  },
};
