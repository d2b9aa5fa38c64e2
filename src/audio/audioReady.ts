import { type Clock, sleep, systemClock } from "@/platform/clock";
import type { SoundStatus } from "@/platform/types";

export const DEFAULT_AUDIO_READY_TIMEOUT_MS = 8000;
const FIRST_LOOK_MS = 5;
const LONGEST_PAUSE_MS = 50;
/** The indicator stops this long before the sound does: the end of a recording is silent. */
export const TTS_VISUAL_TAIL_MS = 600;
export const TTS_VISUAL_TAIL_MIN_DURATION_MS = 800;

interface Loadable {
  readonly isLoaded: boolean;
  /** There is nothing to wait for. */
  readonly hasFailed: boolean;
}

/** Looks again and again, ever more seldom, until there is an answer or the time is over. */
async function poll<T>(look: () => T | undefined, timeoutMs: number, clock: Clock): Promise<T | undefined> {
  const end = clock.now() + timeoutMs;
  for (let pause = FIRST_LOOK_MS; ; pause = Math.min(pause * 2, LONGEST_PAUSE_MS)) {
    await sleep(clock, pause);
    const answer = look();
    if (answer !== undefined || clock.now() >= end) return answer;
  }
}

export async function waitUntilAudioReady(
  player: Loadable,
  timeoutMs = DEFAULT_AUDIO_READY_TIMEOUT_MS,
  clock = systemClock,
): Promise<boolean> {
  const look = () => player.isLoaded || (player.hasFailed ? false : undefined);
  return look() ?? (await poll(look, timeoutMs, clock)) ?? false;
}

export type TtsAudioSource =
  { kind: "ready" } | { kind: "local"; uri: string } | { kind: "cancelled" } | { kind: "timeout" };

/**
 * Waits for a player, or for the file that is being downloaded beside it, whichever is there first; no longer than
 * either may still come.
 */
export async function waitForTtsAudioSource(
  player: Loadable,
  localFile: Promise<string> | undefined,
  isWanted: () => boolean,
  timeoutMs = DEFAULT_AUDIO_READY_TIMEOUT_MS,
  clock = systemClock,
): Promise<TtsAudioSource> {
  let localUri: string | undefined;
  let isFilePending = localFile !== undefined;
  localFile?.then(
    (uri) => {
      localUri = uri;
    },
    () => {
      isFilePending = false;
    },
  );
  const look = (): TtsAudioSource | undefined => {
    if (!isWanted()) return { kind: "cancelled" };
    if (player.isLoaded) return { kind: "ready" };
    if (localUri) return { kind: "local", uri: localUri };
    return player.hasFailed && !isFilePending ? { kind: "timeout" } : undefined;
  };
  return look() ?? (await poll(look, timeoutMs, clock)) ?? { kind: "timeout" };
}

/** When the speaking indicator should stop; null when it should wait for the end of the sound. */
export function visualEndDelayMs(
  { playing, duration, currentTime }: SoundStatus,
  tailMs = TTS_VISUAL_TAIL_MS,
): number | null {
  const durationMs = duration * 1000;
  const positionMs = currentTime * 1000;
  const isKnown = Number.isFinite(durationMs) && Number.isFinite(positionMs) && positionMs >= 0;
  if (!playing || !isKnown || durationMs < TTS_VISUAL_TAIL_MIN_DURATION_MS) return null;
  return Math.max(0, Math.round(durationMs - positionMs - tailMs));
}

/** The system has paused the sound: headphones were pulled out, or another app wants to be heard. */
export const wasInterrupted = ({ playbackState }: Pick<SoundStatus, "playbackState">): boolean =>
  playbackState === "interrupted";

/** What a player says of a sound that breaks off while it is heard. */
export const hasBrokenOff = ({ playbackState }: Pick<SoundStatus, "playbackState">): boolean =>
  ["failed", "error"].includes(playbackState);
