/*
 * Adds small signs of attention to the targets of a frame. The smoothed voice level lifts brows,
 * lids and body, while a pause or a long answer starts one reaction of 0.95 s. The state lives in
 * the closure, so a listener has to be called frame after frame with a time that only grows.
 */
import { hump, lerp } from "./maths";
import type { Targets } from "./springs";

const AUDIBLE = 0.12;

/** Nods, lifts the brows or smiles when the learner pauses, and now and then in a long answer. Times are in seconds. */
export function createListener(nod: number, smilesTo: -1 | 1, chance: (number: number) => number) {
  let heard = 0;
  let voiceFrom: number | undefined;
  let voiceLast = 0;
  // Long past, so that at time 0 share is already 1 and nothing moves.
  let reactedAt = -9;
  let reaction = 0;

  return (a: Targets, time: number, level: number) => {
    heard = lerp(heard, level, 0.03);
    a.browL += heard * 0.4;
    a.browR += heard * 0.4;
    a.lid += heard * 0.1;
    a.lift += heard * 2;
    if (level > AUDIBLE) {
      voiceLast = time;
      voiceFrom ??= time;
    }
    if (voiceFrom !== undefined) {
      const isPause = time - voiceLast > 0.3;
      const hasSaidEnough = isPause && voiceLast - voiceFrom > 0.6;
      const isLong = time - Math.max(voiceFrom, reactedAt) > 3;
      if (time - reactedAt > 1.4 && (hasSaidEnough || isLong)) {
        reactedAt = time;
        reaction = chance(time);
      }
      // Cleared after the reaction is chosen, so one pause is answered once.
      if (isPause) voiceFrom = undefined;
    }
    const share = Math.min(1, (time - reactedAt) / 0.95);
    const hit = hump(share);
    // Two dips, the second weaker: with nod 1 they reach 1.4 at share 0.25 and 1.0 at 0.75.
    if (reaction < 0.6) a.pitch += Math.sin(share * Math.PI * 2) ** 2 * (1 - share * 0.5) * 1.6 * nod;
    else if (reaction < 0.8) {
      a.browL += hit * 0.5;
      a.browR += hit * 0.7;
      a.pitch -= hit * 0.2;
    } else {
      a.smile += hit * 0.5;
      a.squint += hit * 0.25;
      a.tilt += hit * 4 * smilesTo;
    }
  };
}
