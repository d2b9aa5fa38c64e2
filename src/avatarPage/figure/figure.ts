/*
 * Runs the tutor's behaviour and draws it. `advance` settles the mood, then moves time on in short
 * steps; each step gathers fresh targets from mood, gaze, listening and speech and lets the
 * springs follow them. `draw` only reads the springs and the clock, so it shows the state of the
 * last `advance`. Mood, hand, blink time and clock are shared by the inner functions.
 */
import { gestureAt } from "../gestures";
import type { HandName } from "../hands";
import { mouthAt } from "../lipSync/mouthMotion";
import { REST } from "../lipSync/mouthShapes";
import type { TurnSpeech } from "../lipSync/turnSpeech";
import { createListener } from "../listener";
import { clamp, createChance, ease, hump, noise } from "../maths";
import { MOODS, type Mood, type MoodName } from "../moods";
import { atRest, createSprings, type Targets } from "../springs";
import type { Tutor } from "../tutors/tutor";
import { createArm, drawBody, drawFace } from "./body";
import { drawEye } from "./eyes";
import { createParts } from "./markup";
import { drawMouth } from "./mouth";

/** What the tutor knows of the call at one moment. */
export interface Moment {
  mood: MoodName;
  /** how loud the learner is */
  level: number;
  /** ms of the turn that have been heard, and whether it goes on */
  soundMs: number;
  isSpeaking: boolean;
}

/**
 * Springs are moved in steps no longer than this, so motion hardly depends on the frame rate: a
 * frame of 1/60 s takes two.
 */
const STEP_S = 1 / 120;

/** A tutor who breathes, blinks, looks around, listens and speaks. Times are in seconds, those of the speech in ms. */
export function createFigure(host: Element, tutor: Tutor, speech: TurnSpeech, isStill: boolean) {
  const { move } = tutor;
  const parts = createParts(host);
  const springs = createSprings(move);
  // Gives each name its own rhythm, the same on each run: "abc" makes 3 * 7 + 97 = 118, and its
  // first blink comes at 1 + 8 / 9 s. The name must not be empty, or the seed is NaN.
  const seed = tutor.name.length * 7 + tutor.name.toLowerCase().charCodeAt(0);
  const chance = createChance(seed);
  const listen = createListener(move.nod, move.tilt < 0 ? -1 : 1, chance);
  const drawArm = createArm(parts.set, parts.get("hand"), tutor);
  const calm = move.calm * (isStill ? 0.2 : 1);
  let time = 0;
  let blinkAt = 1 + (seed % 10) / 9;
  let mood: MoodName = "idle";
  let since = 0;
  let hand: HandName = "open";
  let wanted: HandName = "open";

  // The tutor's own values win over the common ones of the same mood.
  const moodOf = (name: MoodName): Mood => ({ ...MOODS[name], ...tutor.moods[name] });

  /** The gaze wanders off for a moment and returns; the head follows it a little. */
  function look(a: Targets, wander: number) {
    // With a `blink` of 4 a span lasts 3.2 s. The number of the span is what `chance` is asked
    // with, so one glance keeps its direction until it ends.
    const span = 2 + move.blink * 0.3;
    const turn = Math.floor(time / span);
    const part = time / span - turn;
    if (chance(turn) < wander && part > 0.2 && part < 0.42 + chance(turn + 20) * 0.25) {
      const side = chance(turn + 50) - 0.5;
      a.lookX += side + Math.sign(side) * 0.35;
      a.lookY += chance(turn + 90) * 0.7 - 0.45;
    } else a.lookX += (chance(Math.floor(time * 1.4) + 70) - 0.5) * 0.12;
    a.yaw += a.lookX * 0.2;
  }

  /** Some talk with a hand, a phrase at a time; head and brows fall in with what is stressed. */
  function emphasize(a: Targets, ms: number) {
    // Decided anew for each 2.4 s of sound, not for each step, or the arm would flicker.
    const isExplaining = mood === "speaking" && chance(Math.floor(ms / 2400) + 11) < move.hands;
    if (isExplaining && ms < speech.end - 600) {
      a.arm = 1;
      wanted = "talk";
    }
    for (const { t, force, side } of speech.beats) {
      // The argument goes from 0 to 1 between 100 ms before the beat and 240 ms after it, so the
      // move starts ahead of the sound.
      const hit = hump((ms - t + 100) / 340) ** 2 * force;
      a.pitch += hit * move.nod;
      a.browR += hit * 0.5;
      a.browL += hit * 0.3;
      a.lift -= hit * 2;
      a.beat += hit;
      a.tilt += hit * side * 2.8 * calm;
    }
    a.yaw += noise((ms / 1000) * 1.5, seed + 9) * 0.3 * calm;
  }

  function aim({ level, soundMs, isSpeaking }: Moment): Targets {
    const { hand: _, wander = 0, ...pull } = moodOf(mood);
    const a: Targets = { ...atRest(), ...pull };
    const { at } = springs;
    const isTalking = isSpeaking && soundMs < speech.end + 100;
    // These targets are where the head is now, not where it is going, which makes hair and torso
    // come after it. `talk` blends the mouth from felt to spoken.
    Object.assign(a, { sway: at.tilt, swing: at.yaw * 6 + at.tilt, turn: at.yaw, talk: isTalking ? 1 : 0 });
    if (mood === "idle" || mood === "speaking") a.tilt += move.tilt;
    a.tilt += noise(time * 0.8, seed) * 2.4 * calm;
    a.yaw += noise(time * 0.6, seed + 3) * 0.3 * calm;
    a.pitch += noise(time * 0.7, seed + 5) * 0.14 * calm;
    a.shift = (chance(Math.floor(time / 6.5) + 30) - 0.5) * 3 * calm;
    look(a, wander);
    if (mood === "listening") listen(a, time, level);
    if (mood === "greet" || mood === "happy") a.pitch += hump((time - since) * 0.7) * 0.5 * move.nod;
    if (isTalking) emphasize(a, soundMs);
    // A breath before each sentence.
    for (const { t } of speech.sentences) a.lift += hump((soundMs - t + 500) / 600) * 5;
    // A new gesture waits until the arm is down.
    if (wanted !== hand) {
      if (at.arm < 0.04) hand = wanted;
      else a.arm = -0.1;
    }
    return a;
  }

  // `since` restarts only on a real change, so calling this each frame doesn't restart a greeting.
  // A mood without a hand keeps the one wanted before.
  function feel(next: MoodName) {
    if (next === mood) return;
    mood = next;
    since = time;
    wanted = moodOf(next).hand ?? wanted;
  }

  function step(dt: number, moment: Moment) {
    time += dt;
    springs.follow(aim(moment), dt);
    // Eyes often blink on their way.
    const isDarting = Math.abs(springs.speed.lookX) > 4;
    if (time > blinkAt + 0.6 && isDarting && chance(Math.floor(time * 2)) < 0.4) blinkAt = time;
    // A blink lasts 0.24 s, so the next one is set only after this one has ended.
    if (time <= blinkAt + 0.3) return;
    const isTwice = chance(time) < (move.twice ?? 0);
    // With a `blink` of 4 and a chance of 0.5 the wait is 4 s, or 0.32 s when the blink is a
    // double one.
    blinkAt = time + move.blink * (0.45 + chance(Math.floor(time * 10)) * 1.1) * (isTwice ? 0.08 : 1);
  }

  // Shuts within 0.07 s and is open again after 0.24 s. Before `blinkAt` the difference is
  // negative and the eye stays open.
  function blink() {
    const s = time - blinkAt;
    if (s < 0 || s > 0.24) return 0;
    return s < 0.1 ? ease(s / 0.07) : 1 - ease((s - 0.1) / 0.14);
  }

  function breath(at: number) {
    const phase = at * 1.55 + seed;
    return Math.sin(phase + 0.45 * Math.sin(phase)) * (0.8 + move.calm * 0.5);
  }

  return {
    advance(seconds: number, moment: Moment) {
      const gesture = moment.isSpeaking ? gestureAt(speech.sentences, moment.soundMs) : undefined;
      feel(gesture ?? moment.mood);
      // The last step takes what is left; the small limit keeps rounding errors from adding an
      // empty one.
      for (let left = seconds; left > 1e-6; left -= STEP_S) step(Math.min(left, STEP_S), moment);
    },
    draw({ soundMs }: Moment) {
      const { at: s, speed } = springs;
      const { set } = parts;
      const yaw = clamp(s.yaw, -1, 1);
      // Once `talk` has faded the visemes no longer matter, and the mouth rests.
      const spoken = s.talk > 0.01 ? mouthAt(speech.visemes, soundMs) : REST;
      const chin = drawMouth(set, tutor, s, spoken, yaw);
      drawBody(set, tutor, s, breath(time), breath(time - 0.25));
      drawFace(set, tutor, yaw, chin);
      drawEye(set, tutor, s, -1, yaw, blink());
      drawEye(set, tutor, s, 1, yaw, blink());
      const greeted = time - since;
      // Starts 0.3 s into the greeting, is full at 0.8 s, and fades out between 1.6 s and 2.6 s.
      const waving =
        hand === "open" && mood === "greet" ? clamp(greeted * 2 - 0.6) * clamp(2.6 - greeted) : 0;
      drawArm(s, { hand, waving, since: greeted, time, armSpeed: speed.arm });
    },
  };
}
