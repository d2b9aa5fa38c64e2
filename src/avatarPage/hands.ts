import { flat, INK, outline, parse, shape, tube } from "./drawing";

/** A left hand with its fingers up: those behind the palm, then those folded over it. */
interface Hand {
  behind: string[];
  over?: string[];
  /** where the elbow is, from the side of the body, and how far the forearm and the hand are turned */
  elbow: [x: number, y: number];
  turn: number;
  wrist: number;
  /** It comes up close to the body. */
  isClose?: true;
}

export type HandName = keyof typeof HANDS;

export const HANDS = {
  open: {
    behind: ["-17,-14 -28,-54", "-6,-18 -10,-68", "7,-18 10,-65", "18,-12 29,-49", "-16,8 -46,-12"],
    elbow: [-22, 528],
    turn: 3,
    wrist: 3,
  },
  talk: {
    behind: ["-16,-12 -22,-44", "-5,-17 -7,-55", "7,-17 9,-53", "18,-10 23,-40", "-16,10 -42,-4"],
    elbow: [-58, 554],
    turn: 5,
    wrist: 26,
  },
  point: {
    behind: ["-14,-14 -16,-66"],
    over: ["18,-15 17,3", "5,-19 5,3", "-18,14 0,8"],
    elbow: [-8, 532],
    turn: 2,
    wrist: -6,
  },
  chin: {
    behind: ["-16,-12 -15,-42"],
    over: ["18,-13 17,4", "6,-18 6,4", "-6,-17 -5,3", "-20,15 2,13"],
    elbow: [-14, 454],
    turn: -36,
    wrist: 10,
    isClose: true,
  },
  heart: {
    behind: ["18,10 42,-14", "-19,-10 -21,-46", "-7,-14 -8,-57", "6,-14 6,-58", "18,-10 19,-48"],
    elbow: [4, 518],
    turn: -50,
    wrist: -16,
    isClose: true,
  },
} satisfies Record<string, Hand>;

const PALM = parse("-24,-14 0,-22 24,-14 23,12 14,34 -14,34 -24,12");

export function drawHand(name: HandName, skin: string): string {
  const { behind, over = [] }: Hand = HANDS[name];
  const finger = (points: string) => tube(points, 16, skin);
  return [
    shape(PALM, INK, outline(0)),
    ...behind.map(finger),
    shape(PALM, skin, flat),
    ...over.map(finger),
  ].join("");
}
