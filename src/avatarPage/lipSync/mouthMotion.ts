import { clamp, ease, lerp } from "../maths";
import type { VisemeEvent } from "./lipSync";
import { MOUTH_PARTS, type Mouth, type Pose, PRESSED, REST, VISEME_RIG } from "./mouthShapes";

/** Lips are seen to move before the sound, in ms. */
const LEAD_MS = 30;
const LONGEST_MS = 300;
/** A shape that nothing follows. */
const LAST_MS = 200;
/** Lips that have met open this fast. */
const OPENING_MS = 70;

const startsAfter = (visemes: readonly VisemeEvent[], ms: number) => {
  let [low, high] = [0, visemes.length];
  while (low < high) {
    const middle = (low + high) >> 1;
    if ((visemes[middle]?.t ?? 0) <= ms) low = middle + 1;
    else high = middle;
  }
  return low;
};

function poseOf(id: number, progress: number): Pose {
  const pose = VISEME_RIG.poses[id] ?? REST;
  const end = VISEME_RIG.glides[id];
  if (!end) return pose;
  const share = ease((progress - 0.35) / 0.5);
  const mixed = { ...pose };
  for (const part of MOUTH_PARTS) mixed[part] = lerp(pose[part], end[part], share);
  return mixed;
}

/**
 * The mouth at a moment of speech. Neighbours pull at each other, and lips that must meet do meet, however short the
 * sound is.
 */
export function mouthAt(visemes: readonly VisemeEvent[], soundMs: number): Mouth {
  const ms = soundMs + LEAD_MS;
  const next = startsAfter(visemes, ms);
  if (next === visemes.length && ms > (visemes.at(-1)?.t ?? 0) + LAST_MS) return { ...REST };
  const mouth: Mouth = { w: 0, up: 0, down: 0, round: 0, teeth: 0, lowTeeth: 0, tongue: 0 };
  let weights = 0;
  let opening = 1;
  for (let index = Math.max(0, next - 3); index < Math.min(visemes.length, next + 3); index += 1) {
    const { id, t: start } = visemes[index] as VisemeEvent;
    const end = visemes[index + 1]?.t ?? start + LAST_MS;
    const half = Math.min(LONGEST_MS, end - start) / 2 + 12;
    const middle = clamp(ms, start + half, Math.max(start + half, end - half));
    const distance = Math.abs(ms - middle) / (half + 28);
    const pose = poseOf(id, (ms - start) / Math.max(1, end - start));
    const weight = pose.force * Math.exp(-1.9 * distance * distance) + 1e-6;
    if (pose === PRESSED) {
      const closed = clamp(ms, Math.min(start + LEAD_MS, end), end);
      opening *= ease(Math.abs(ms - closed) / OPENING_MS);
    }
    weights += weight;
    for (const part of MOUTH_PARTS) mouth[part] += pose[part] * weight;
  }
  if (weights === 0) return { ...REST };
  for (const part of MOUTH_PARTS) mouth[part] /= weights;
  mouth.up *= opening;
  mouth.down *= opening;
  return mouth;
}
