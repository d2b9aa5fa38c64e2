import type { AudioLease } from "@/audio/audioLease";
import type { Clock } from "@/platform/clock";
import type { KnownTtsIdentity, TtsPlaybackIdentity } from "./ttsFiles";

export interface SpokenText {
  text: string;
  language: string;
  source: string;
  lease: AudioLease;
  generation: number;
}

export interface SpeechFinder {
  findLocalFile(text: string, language: string): Promise<string | null>;
  fetchLocalFile(text: string, language: string, source: string, known?: KnownTtsIdentity): Promise<string>;
  resolveIdentity(text: string, language: string, source: string): Promise<TtsPlaybackIdentity>;
  record(event: string, data: object, level?: "info" | "warn"): void;
  clock: Clock;
}

export interface FoundSpeech {
  uri: string;
  /** It was on the device already. */
  localHit: boolean;
  /** The same speech on its way to the device. */
  download?: Promise<string>;
}

/**
 * Where a text can be heard: in a file on the device, else at the server, while the file is fetched beside it. Null
 * when it is no longer wanted; fails when there is neither.
 */
export async function findSpeech(
  { findLocalFile, fetchLocalFile, resolveIdentity, record, clock }: SpeechFinder,
  { text, language, source, lease, generation }: SpokenText,
  times: { peekMs: number; resolveMs: number },
  isWanted: () => boolean,
): Promise<FoundSpeech | null> {
  const start = clock.now();
  const local = await findLocalFile(text, language);
  times.peekMs = clock.now() - start;
  if (!isWanted()) return null;
  if (local) return { uri: local, localHit: true };

  const resolveStart = clock.now();
  const stopTiming = () => {
    times.resolveMs = clock.now() - resolveStart;
  };
  const identity = await resolveIdentity(text, language, source)
    .catch(() => null)
    .finally(stopTiming);
  if (!isWanted()) return null;
  if (!identity) {
    const uri = await fetchLocalFile(text, language, source).finally(stopTiming);
    return isWanted() ? { uri, localHit: false } : null;
  }
  const { url, requestId, cacheKey, visibility } = identity;
  const { resolveMs } = times;
  const ids = { leaseId: lease.id, generation, source };
  record("playback_identity", { ...ids, requestId, cacheKey, visibility, resolveMs });
  const download = fetchLocalFile(text, language, source, identity);
  download.catch(() => {});
  return { uri: url, localHit: false, download };
}
