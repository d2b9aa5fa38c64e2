/** How fast tutors are taken to speak, in characters a second. */
export const AUDIO_SYNC_CPS = 12;
/** How much faster than speech a caption may catch up, and how fast at most. */
export const CATCHUP_COEFF = 1.8;
export const MAX_CPS = 25;
export const PRE_AUDIO_CPS = 3;
/** After a pause of the screen the caption goes on from where it was. */
export const MAX_REVEAL_DT_SECONDS = 0.05;

const UNTIMED_AUDIO_MS = 280;
const LATE_AUDIO_MS = 450;

export interface RevealProgressInput {
  /** characters that are shown so far, with the fraction */
  current: number;
  textLength: number;
  /** since the step before */
  dtSeconds: number;
  hasAudioDriver: boolean;
  hasBoundaryDriver: boolean;
  /** characters that have been spoken */
  boundaryCeil?: number;
  audioSyncCps?: number;
  audioMs: number;
  /** since the text began */
  elapsedMs?: number;
}

export const clampProgress = (value: number, textLength: number): number =>
  Number.isFinite(value) ? Math.min(Math.max(value, 0), Math.max(textLength, 0)) : 0;

/** One step of a caption that keeps pace with the voice and never goes back. */
export function advanceRevealProgress(input: RevealProgressInput): number {
  const { textLength, dtSeconds, hasAudioDriver, hasBoundaryDriver, audioSyncCps = 0, audioMs } = input;
  const current = clampProgress(input.current, textLength);
  const dt = clampProgress(dtSeconds, MAX_REVEAL_DT_SECONDS);
  const cps = audioSyncCps > 0 ? audioSyncCps : AUDIO_SYNC_CPS;
  const towards = (target: number, rate: number) =>
    Math.max(current, Math.min(current + dt * rate, clampProgress(target, textLength)));
  const catchUp = Math.min(cps * CATCHUP_COEFF, MAX_CPS);

  if (hasAudioDriver && hasBoundaryDriver) return towards(input.boundaryCeil ?? 0, catchUp);
  if (!hasAudioDriver || audioMs <= 0) return towards(textLength, PRE_AUDIO_CPS);
  return towards((audioMs / 1000) * cps, catchUp);
}

/** Goes by the time alone while the words of a reply have no times yet. */
export function advanceLiveRevealProgress(input: RevealProgressInput): number {
  const { hasBoundaryDriver, boundaryCeil = 0, audioMs, elapsedMs = 0 } = input;
  const isUntimed =
    boundaryCeil <= 0 && (audioMs > UNTIMED_AUDIO_MS || (audioMs <= 0 && elapsedMs > LATE_AUDIO_MS));
  return advanceRevealProgress({ ...input, hasBoundaryDriver: hasBoundaryDriver && !isUntimed });
}
