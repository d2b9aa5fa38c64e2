/*
 * Turns PCM chunks into a volume level and a waveform and publishes them to the level store, each
 * at its own pace. Chunks that come too early are left out of the display, not averaged into the
 * next one.
 */
import {
  pcm16RmsToVisualLevel,
  pcm16ToWaveformBuckets,
  smoothWaveformLevels,
  VOICE_WAVEFORM_BUCKET_COUNT,
} from "@/audio/level";
import {
  publishVoiceInputVolume,
  publishVoiceInputWaveform,
  resetVoiceInputWaveform,
} from "@/audio/levelStore";
import type { Clock } from "@/platform/clock";

const LEVEL_INTERVAL_MS = 80;
const WAVEFORM_INTERVAL_MS = 50;

/** Shows what a recorder hears, no more often than the eye can follow. */
export function createRecorderMeter(clock: Clock) {
  let waveform: number[] = [];
  let waveformAt = 0;
  let levelAt = 0;
  return {
    resetWaveform() {
      waveform = new Array(VOICE_WAVEFORM_BUCKET_COUNT).fill(0);
      // Lets the next chunk through without waiting for the interval.
      waveformAt = 0;
      resetVoiceInputWaveform();
    },
    publishWaveform(pcm: Uint8Array) {
      const now = clock.now();
      // After a waveform at 1000, a chunk at 1030 is skipped and one at 1050 is shown.
      if (now - waveformAt < WAVEFORM_INTERVAL_MS) return;
      waveformAt = now;
      waveform = smoothWaveformLevels(waveform, pcm16ToWaveformBuckets(pcm));
      publishVoiceInputWaveform(waveform);
    },
    /** Gives the level when it is time for a new one. */
    publishLevel(rms: number): number | undefined {
      const now = clock.now();
      if (now - levelAt < LEVEL_INTERVAL_MS) return undefined;
      levelAt = now;
      const level = pcm16RmsToVisualLevel(rms);
      publishVoiceInputVolume(level);
      return level;
    },
  };
}
