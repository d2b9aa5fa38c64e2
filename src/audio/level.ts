import { toFloats } from "@/platform/sound/pcmAudioSamples";

// How loud a voice looks. A level runs from 0, silence, to 1, loud; a waveform is a list of levels.

export const VOICE_WAVEFORM_BUCKET_COUNT = 72;

const FULL_SCALE = 32_768;
const QUIETEST_DB = -52;
const RANGE_DB = 32;
const LEVEL_CURVE = 0.72;
const SHAPE_CURVE = 1.35;
/** A bucket shows its loudness and, to some part, its highest peak. */
const PEAK_SHARE = 0.45;

const clamp = (value: number) => Math.min(1, Math.max(0, value));

/** Takes an amplitude from 0 to 1. */
function visualLevel(amplitude: number): number {
  if (!Number.isFinite(amplitude) || amplitude <= 0) return 0;
  const db = 20 * Math.log10(Math.min(1, Math.max(1e-7, amplitude)));
  return clamp((db - QUIETEST_DB) / RANGE_DB) ** LEVEL_CURVE;
}

/** Takes a loudness in sample units, as `pcmRms` gives it. */
export const pcm16RmsToVisualLevel = (rms: number): number => visualLevel(rms / FULL_SCALE);

/** The loudest bucket shows the level of the whole piece, and the others are shaped below it. */
export function pcm16ToWaveformBuckets(pcm: Uint8Array, bucketCount = VOICE_WAVEFORM_BUCKET_COUNT): number[] {
  const samples = toFloats(pcm);
  const count = Math.max(1, Math.floor(bucketCount));
  let total = 0;
  const loudness = Array.from({ length: count }, (_, bucket) => {
    const start = Math.floor((bucket * samples.length) / count);
    const end = Math.max(start + 1, Math.floor(((bucket + 1) * samples.length) / count));
    const part = samples.subarray(start, end);
    if (part.length === 0) return 0;
    let [squares, peak] = [0, 0];
    for (const sample of part) {
      const amplitude = Math.abs(sample);
      squares += amplitude ** 2;
      peak = Math.max(peak, amplitude);
    }
    total += squares;
    return Math.sqrt(squares / part.length) * (1 - PEAK_SHARE) + peak * PEAK_SHARE;
  });
  const level = visualLevel(Math.sqrt(total / samples.length));
  const loudest = Math.max(...loudness);
  if (level === 0 || loudest <= 0) return loudness.map(() => 0);
  return loudness.map((value) => level * clamp(value / loudest) ** SHAPE_CURVE);
}

/** Eases a waveform into the next one; voices show at once and fade slowly. */
export function smoothWaveformLevels(
  previous: readonly number[],
  next: readonly number[],
  attack = 0.62,
  release = 0.28,
): number[] {
  return next.map((value, index) => {
    const [from, to] = [clamp(previous[index] ?? 0), clamp(value)];
    return from + (to - from) * (to > from ? attack : release);
  });
}

/** Stretches or squeezes a waveform to another number of buckets. */
export function resampleWaveformLevels(levels: readonly number[], bucketCount: number): number[] {
  const count = Math.max(1, Math.floor(bucketCount));
  const last = levels.length - 1;
  const at = (index: number) => clamp(levels[index] ?? 0);
  return Array.from({ length: count }, (_, index) => {
    const position = count === 1 ? 0 : (index * Math.max(0, last)) / (count - 1);
    const low = Math.floor(position);
    return at(low) + (at(Math.min(last, low + 1)) - at(low)) * (position - low);
  });
}
