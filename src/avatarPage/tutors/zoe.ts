import { bothSides, curls, curve, path, ring, shape, stroke, WHITE } from "../drawing";
import type { Tutor } from "./tutor";

const hair = "#40293A";
const edge = curve(
  "-30,292! -68,312 -94,340 -104,400 -112,530! 112,530! 104,400 94,340 68,312 30,292! 0,324",
);

export const zoe: Tutor = {
  name: "Zoe",
  tone: "#D8E8FF",
  skin: "#AD6E47",
  shade: "#8E5533",
  hair,
  brow: "#2B1926",
  face: { w: 67, jaw: 59, chin: 26, low: 80 },
  low: 34,
  eye: { x: 32, y: 11, w: 18, h: 18.5, slant: 0, iris: 12.5, lash: true },
  browShape: { y: -20, w: 14, arch: 5, width: 6.5 },
  nose: "-5,33 0,36 5,33",
  mouth: { y: 56, size: 1, smile: 0.85, skew: 2 },
  neck: 20,
  back: bothSides((s) => path(curls(ring(s * 84, -82, 40, 39, 9, 0.3)), hair)),
  top:
    shape("0,-60! 0,-106! 44,-98 76,-62 80,-24 69,8! 62,-18 44,-44", hair) +
    shape("0,-60! 0,-106! -44,-98 -76,-62 -80,-24 -69,8! -62,-18 -44,-44", hair) +
    bothSides(
      (s) =>
        `<ellipse rx="9" ry="17" transform="translate(${s * 62} -84) rotate(${s * 42})" fill="#FFC53D"/>`,
    ) +
    stroke("22,-84 48,-66 60,-38", "#7A566F") +
    stroke("-22,-84 -48,-66 -60,-38", "#7A566F"),
  body:
    path(edge, WHITE) +
    [0, 38, 76, 114]
      .map((y) =>
        stroke(
          [
            [-90 - y * 0.1, 360 + y],
            [0, 368 + y],
            [90 + y * 0.1, 360 + y],
          ],
          "#FF8FA0",
          13,
        ),
      )
      .join("") +
    path(edge) +
    shape("-50,396! 50,396! 56,440 92,466! 96,530! -96,530! -92,466! -56,440", "#4B86DB") +
    bothSides(
      (s) =>
        `${shape(
          [
            [s * 62, 310, 1],
            [s * 44, 304, 1],
            [s * 32, 408, 1],
            [s * 50, 410, 1],
          ],
          "#4B86DB",
        )}<circle cx="${s * 41}" cy="410" r="7" fill="#FFC53D" stroke-width="4"/>`,
    ) +
    shape("-22,434! 22,434! 20,466 0,474 -20,466", "#6FA3EC"),
  elbow: 108,
  sleeve: WHITE,
  cuff: "#FF8FA0",
  move: {
    hands: 0.6,
    lean: -2,
    calm: 1.6,
    stiff: 1.35,
    bounce: 0.5,
    blink: 2.8,
    tilt: 5,
    nod: 1.3,
    talk: 1.1,
    lid: 1.04,
  },
  moods: {
    greet: { tilt: 9, grin: 1, lift: 6 },
    happy: { tilt: 8, lift: 9 },
    thinking: { tilt: 9, smile: 0.1, arm: 1, hand: "chin" },
    comforting: { knit: 1 },
  },
};
