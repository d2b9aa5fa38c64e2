import type { Pull } from "./moods";

/** Besides what a mood names, some parts follow others: hair and shoulders the head, a hand the voice. */
export interface Targets extends Pull {
  /** hair, after the tilt and the turn of the head */
  sway: number;
  swing: number;
  /** shoulders */
  turn: number;
  /** the weight, from one foot to the other */
  shift: number;
  /** a stressed word */
  beat: number;
  /** whether the mouth speaks */
  talk: number;
}

/** How quick each is: heads are slow and eyes are fast, so that the parts follow each other. */
const PACE: Targets = {
  tilt: 1.5,
  yaw: 1.9,
  pitch: 2.1,
  browL: 4,
  browR: 3.6,
  knit: 3,
  lid: 5,
  squint: 3.4,
  lookX: 9,
  lookY: 9,
  smile: 2.6,
  mouthX: 3,
  arm: 1.7,
  lift: 2,
  grin: 3,
  sway: 1.1,
  swing: 1.25,
  turn: 1.2,
  shift: 0.45,
  beat: 2.6,
  talk: 9,
};
const CHANNELS = Object.keys(PACE) as (keyof Targets)[];

/** Eyes and lips are as quick in everybody. */
const ALIKE = new Set<keyof Targets>(["lookX", "lookY", "lid", "talk"]);
const WITHOUT_BOUNCE = new Set<keyof Targets>(["lookX", "lookY", "talk"]);

export const atRest = (): Targets => ({ ...PACE, ...Object.fromEntries(CHANNELS.map((name) => [name, 0])) });

export function createSprings({ stiff, bounce }: { stiff: number; bounce: number }) {
  const at = atRest();
  const speed = atRest();
  const paceOf = (name: keyof Targets) => {
    const own = ALIKE.has(name) ? 1 : name === "arm" ? Math.min(1.15, stiff) : stiff;
    return PACE[name] * own * Math.PI * 2 * 0.62;
  };
  const dampingOf = (name: keyof Targets) => {
    if (name === "swing") return 0.35;
    if (name === "sway") return 0.5;
    return WITHOUT_BOUNCE.has(name) ? 1 : Math.min(1, bounce * 0.95);
  };
  const springs = CHANNELS.map((name) => ({ name, pace: paceOf(name), damping: dampingOf(name) }));
  return {
    at,
    speed,
    follow(targets: Targets, dt: number) {
      for (const { name, pace, damping } of springs) {
        const pull = pace * pace * (targets[name] - at[name]) - 2 * damping * pace * speed[name];
        speed[name] += pull * dt;
        at[name] += speed[name] * dt;
      }
    },
  };
}
