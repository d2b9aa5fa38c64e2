/*
 * Turns the call state and two volumes into the strength of nine light layers. A pure function
 * names the group that should shine and how strongly; the motion made for one glow then moves its
 * own remembered values towards that target at each call. Strength and group weights are smoothed
 * apart, so a change of speaker crossfades while the light goes on following the voice.
 */
import { splitPersonaKey } from "@/features/tutors/splitColors";
import { SPLIT_GREEN_TONE, SPLIT_PERSONA_TONES } from "@/theme/personaTones";

export { splitGlowColors as glowGroupColors } from "@/features/tutors/splitColors";

/** Whose light it is. */
export const GLOW_GROUPS = ["ai", "user", "idle"] as const;
export type GlowGroup = (typeof GLOW_GROUPS)[number];

/** A microphone is never quite silent. */
export const GLOW_MIC_FLOOR = 0.06;

const BREATH_MS = 3200;
const DRIFT_MS = 9000;

/**
 * A persona without a tone of its own gets the green one.
 */
export const personaGlowHue = (personaKey?: string | null) =>
  (SPLIT_PERSONA_TONES[splitPersonaKey(personaKey) ?? ""] ?? SPLIT_GREEN_TONE).glow;

/**
 * Brings a value into 0 to 1; NaN and both infinities become 0.
 */
const share = (value: number) => (Number.isFinite(value) ? Math.min(1, Math.max(0, value)) : 0);

interface GlowTarget {
  group: GlowGroup;
  /** how strong the wide light and its core are */
  outer: number;
  inner: number;
}

/**
 * A state that is not listed gets the faint idle light, so a new state needs its own case to look
 * different.
 */
export function glowTarget(state: string, breath: number, mic: number, playback: number): GlowTarget {
  const b = share(breath);
  switch (state) {
    case "speaking": {
      // A power below 1 lifts quiet speech: a playback of 0.5 counts as about 0.59.
      const voice = share(playback) ** 0.75;
      return { group: "ai", outer: 0.15 + 0.14 * voice, inner: 0.19 + 0.16 * voice };
    }
    case "hearing":
    case "listening": {
      // The floor is taken off and the rest stretched to 0 to 1: a mic of 0.53 gives 0.5, and the
      // power lifts it to about 0.67. The cut at 0 must come before the power, since a negative
      // number to a broken power is NaN.
      const voice = Math.max(0, (share(mic) - GLOW_MIC_FLOOR) / (1 - GLOW_MIC_FLOOR)) ** 0.58;
      return { group: "user", outer: 0.13 + 0.18 * voice, inner: 0.16 + 0.17 * voice };
    }
    case "waiting":
    case "idle":
      return { group: "user", outer: 0.12 + 0.06 * b, inner: 0.15 + 0.07 * b };
    case "thinking":
      return { group: "ai", outer: 0.09 + 0.05 * b, inner: 0.11 + 0.05 * b };
    default:
      return { group: "idle", outer: 0.05 + 0.03 * b, inner: 0.06 + 0.03 * b };
  }
}

/**
 * Runs from 0 to 1 and back: 0 at the start, 1 after 1600 ms and 0 again after 3200 ms.
 */
export const glowBreath = (ms: number): number =>
  (Math.sin((2 * Math.PI * (ms % BREATH_MS)) / BREATH_MS - Math.PI / 2) + 1) / 2;

/** The hue goes to one side and to the other. */
export const glowHueDrift = (ms: number): number => Math.sin((2 * Math.PI * ms) / DRIFT_MS);

/** Times are in seconds. */
export const approach = (current: number, target: number, dt: number, tau: number): number =>
  tau <= 0 ? target : current + (target - current) * (1 - Math.exp(-dt / tau));

/**
 * Picks the time constant by direction, so that light can rise faster than it fades.
 */
export const approachAsym = (current: number, target: number, dt: number, tauUp: number, tauDown: number) =>
  approach(current, target, dt, target > current ? tauUp : tauDown);

interface GlowInputs {
  state: string;
  mic: number;
  playback: number;
}

/** Gives, moment by moment, how strong each layer of each group is: "a", "b" and "core". */
export function createGlowMotion(startMs: number) {
  // The weights add up to 1 and stay so, because all three move by the same fraction towards
  // targets that add up to 1.
  const weights: Record<GlowGroup, number> = { ai: 0, user: 0, idle: 1 };
  // The idle light at the bottom of its breath, so the glow begins without a jump.
  let [outer, inner] = [0.05, 0.06];
  let before = startMs;
  return (ms: number, { state, mic, playback }: GlowInputs): number[] => {
    // Kept between 1 ms and 100 ms: after a long pause the light still fades instead of jumping,
    // and a clock that goes back cannot reverse it.
    const dt = Math.min(0.1, Math.max(0.001, (ms - before) / 1000));
    before = ms;
    const target = glowTarget(state, glowBreath(ms), mic, playback);
    outer = approachAsym(outer, target.outer, dt, 0.1, 0.22);
    inner = approachAsym(inner, target.inner, dt, 0.1, 0.22);
    // From -0.5 to 0.5, so "a" and "b" share the outer strength between them: at 0.5 all of it is
    // with "a".
    const drift = 0.5 * glowHueDrift(ms);
    return GLOW_GROUPS.flatMap((group) => {
      weights[group] = approach(weights[group], group === target.group ? 1 : 0, dt, 0.4);
      const layers = [outer * (0.5 + drift), outer * (0.5 - drift), inner];
      // Three decimals let a settled light repeat the very same number, which a caller can then
      // skip.
      return layers.map((strength) => Math.round(weights[group] * strength * 1000) / 1000);
    });
  };
}
