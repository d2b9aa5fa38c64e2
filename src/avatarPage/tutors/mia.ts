import { INK, n1, shape, stroke } from "../drawing";
import type { Tutor } from "./tutor";

const hair = "#4A3F58";

export const mia: Tutor = {
  name: "Mia",
  tone: "#FADFE6",
  skin: "#F8D2B4",
  shade: "#E7B291",
  hair,
  brow: "#2C2536",
  face: { w: 66, jaw: 56, chin: 24, low: 87 },
  eye: { x: 30, y: 6, w: 16, h: 14.5, slant: 1.5, iris: 10.5, lash: true },
  browShape: { y: -20, w: 15, arch: 4, width: 6 },
  nose: "-4,30 0,33 5,30",
  mouth: { y: 57, size: 0.9, smile: 0.6, skew: 0 },
  neck: 23,
  top:
    shape("0,-66! 0,-100! 50,-90 76,-54 77,-16 68,16! 62,-10 46,-40", hair) +
    shape("0,-66! 0,-100! -50,-90 -76,-54 -77,-16 -68,16! -62,-10 -46,-40", hair) +
    // a braid laid around the head, from ear to ear
    [0, 10, 1, 9, 2, 8, 3, 7, 4, 6, 5]
      .map((i) => {
        const a = Math.PI * (1.03 + i * 0.094);
        return `<ellipse rx="20" ry="14" transform="translate(${n1(Math.cos(a) * 82)} ${n1(-22 + Math.sin(a) * 88)}) rotate(${n1((a * 180) / Math.PI + 90 + (i < 5 ? -32 : i > 5 ? 32 : 0))})" fill="${hair}"/>`;
      })
      .join("") +
    stroke("-20,-70 -42,-54 -56,-28", "#8577A0", 5) +
    stroke("20,-70 42,-54 56,-28", "#8577A0", 5),
  body:
    shape("-40,312! -84,326 -114,356 -126,420 -136,530! 136,530! 126,420 114,356 84,326 40,312!", "#E58FA6") +
    [-76, -38, 0, 38, 76]
      .map((x) =>
        stroke(
          [
            [x, 392],
            [x * 1.06, 530],
          ],
          "#CF7490",
          5,
        ),
      )
      .join("") +
    shape("-30,290! -62,300 -70,332 -44,360 0,370 44,360 70,332 62,300 30,290! 0,312", "#F3B4C4") +
    stroke("-50,326 -10,344 34,334", "#CF7490", 5) +
    stroke("-94,420 -100,470 -98,530", INK) +
    stroke("94,420 100,470 98,530", INK),
  elbow: 132,
  sleeve: "#E58FA6",
  cuff: "#F3B4C4",
  move: {
    hands: 0.3,
    lean: -1,
    calm: 0.8,
    stiff: 0.7,
    bounce: 0.95,
    blink: 4,
    tilt: -5,
    nod: 1.1,
    talk: 0.9,
    lid: 0.95,
  },
  moods: {
    greet: { tilt: -7, grin: 0.4 },
    listening: { tilt: -7, smile: 0.3 },
    happy: { tilt: -6 },
    comforting: { tilt: -9 },
    correcting: { tilt: -5, hand: "talk", smile: 0.4, knit: 0.25, browL: 0.4 },
  },
};
