/*
 * Keeps the running counts of one recording and decides which chunks reach the log. The recorder
 * makes a new set for each start, so nothing here is ever reset.
 */
import type { Clock } from "@/platform/clock";

const LOG_INTERVAL_MS = 1200;

export interface RecorderChunkStats {
  totalChunks: number;
  nonEmptyChunks: number;
  emptyChunks: number;
  totalBytes: number;
}

/** Counts what the microphone gave in one recording; the log gets the first few chunks and then one now and again. */
export function createRecorderStats(clock: Clock, log: (event: string, data: object) => void) {
  const counts: RecorderChunkStats = { totalChunks: 0, nonEmptyChunks: 0, emptyChunks: 0, totalBytes: 0 };
  let lastRms = 0;
  let loggedAt = 0;

  // Counts 1 to 3 pass at once, later ones only 1200 ms after the last entry. Empty and filled
  // chunks have separate counts but share `loggedAt`, so an entry for one kind delays the other.
  function isWorthLogging(count: number): boolean {
    const now = clock.now();
    if (count > 3 && now - loggedAt < LOG_INTERVAL_MS) return false;
    loggedAt = now;
    return true;
  }

  return {
    // A copy, so a caller keeps a snapshot and cannot change the running counts.
    counts: (): RecorderChunkStats => ({ ...counts }),
    lastRms: () => Math.round(lastRms),
    hasSound: () => counts.nonEmptyChunks > 0,
    addUnreadable() {
      counts.emptyChunks += 1;
    },
    addEmpty() {
      counts.totalChunks += 1;
      counts.emptyChunks += 1;
      if (isWorthLogging(counts.emptyChunks)) log("recorder_empty_chunk", { ...counts });
    },
    add(pcm: Uint8Array, rms: number, sampleRate: number, elapsedMs: number) {
      counts.totalChunks += 1;
      counts.nonEmptyChunks += 1;
      counts.totalBytes += pcm.length;
      lastRms = rms;
      if (!isWorthLogging(counts.nonEmptyChunks)) return;
      const { nonEmptyChunks, totalChunks, totalBytes } = counts;
      log("recorder_pcm_chunk", {
        elapsedMs,
        nonEmptyChunks,
        totalChunks,
        nativeBytes: pcm.length,
        nativeSampleRate: sampleRate,
        totalBytes,
        rms: Math.round(rms),
      });
    },
  };
}
