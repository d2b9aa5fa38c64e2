import type { HandName } from "./hands";

/** What moves, each on a spring of its own. */
export interface Pull {
  /** of the head */
  tilt: number;
  yaw: number;
  pitch: number;
  browL: number;
  browR: number;
  /** the inner ends of the brows: up, or down */
  knit: number;
  lid: number;
  squint: number;
  lookX: number;
  lookY: number;
  smile: number;
  grin: number;
  /** of the mouth, in thought */
  mouthX: number;
  arm: number;
  /** of the body */
  lift: number;
}

/** Where the springs are drawn to; what is not named rests at 0. */
export type Mood = Partial<Pull> & {
  hand?: HandName;
  /** how often the gaze wanders off */
  wander?: number;
};

export type MoodName = keyof typeof MOODS;

export const MOODS = {
  idle: { wander: 0.6 },
  listening: { wander: 0.18, yaw: 0.2, tilt: 3, browL: 0.25, browR: 0.25, lid: 0.08, smile: 0.15 },
  thinking: {
    yaw: -0.5,
    pitch: -0.35,
    tilt: -3,
    lookX: -0.8,
    lookY: -0.75,
    browL: 0.5,
    browR: -0.1,
    smile: -0.25,
    mouthX: 5,
  },
  speaking: { wander: 0.45 },
  greet: { tilt: 5, browL: 0.7, browR: 0.7, smile: 0.75, squint: 0.25, pitch: -0.15, arm: 1, hand: "open" },
  happy: { tilt: 4, browL: 0.6, browR: 0.6, smile: 1, squint: 0.7, pitch: -0.2, grin: 1, lift: 5 },
  comforting: {
    tilt: 8,
    pitch: 0.25,
    knit: 0.8,
    browL: 0.15,
    browR: 0.15,
    smile: 0.25,
    lid: -0.1,
    arm: 1,
    hand: "heart",
  },
  correcting: {
    yaw: 0.3,
    pitch: 0.15,
    browL: 0.1,
    browR: 0.55,
    knit: -0.2,
    smile: 0.05,
    arm: 1,
    hand: "point",
  },
} satisfies Record<string, Mood>;
