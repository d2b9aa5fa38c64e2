/*
 * Checks the resampler and the chunker on computed sine tones and a few chosen samples. A
 * resampled tone is compared with the same tone computed at the target rate, and chunks are read
 * back as floats.
 */
import { createChunker, createResampler, toFloats } from "./pcmAudioSamples";

const tone = (hertz: number, rate: number, seconds = 1) =>
  Float32Array.from({ length: rate * seconds }, (_, at) => 0.5 * Math.sin((2 * Math.PI * hertz * at) / rate));

/** Through the resampler in uneven pieces, as a microphone gives them. */
function resampled(input: Float32Array, from: number, to: number): number[] {
  const resample = createResampler(from, to);
  const output: number[] = [];
  // Sizes run 128, 224, 496, 400 and round again, so the seams fall at changing places.
  for (let at = 0, size = 128; at < input.length; at += size, size = 128 + ((size * 7) % 400)) {
    output.push(...resample(input.subarray(at, at + size)));
  }
  return output;
}

test.each([
  [48_000, 16_000],
  [44_100, 16_000],
  [48_000, 24_000],
])("from %d to %d samples a second, speech stays as it was and nothing is lost", (from, to) => {
  const output = resampled(tone(1000, from), from, to);
  const missing = to - output.length;
  expect(missing).toBeGreaterThanOrEqual(0);
  // The filter needs samples beyond each place, so the last outputs stay due: 17 of them from
  // 48000 to 16000.
  expect(missing).toBeLessThan(0.002 * to);
  const expected = tone(1000, to);
  // The very first samples have no past.
  const faults = output.map((sample, at) => (at < 50 ? 0 : Math.abs(sample - (expected[at] ?? 0))));
  expect(Math.max(...faults)).toBeLessThan(0.002);
});

test("tones that the lower rate cannot hold do not come back as others", () => {
  // At 16000 samples a second, an unfiltered 9500 Hz would fold back to 6500.
  const output = resampled(tone(9500, 48_000), 48_000, 16_000);
  expect(Math.max(...output.slice(50).map(Math.abs))).toBeLessThan(0.005);
});

test("samples are cut into chunks of one size, and loud ones do not turn over", () => {
  const chunks: number[][] = [];
  const cut = createChunker(2, (pcm) => chunks.push([...toFloats(pcm)]));
  cut(Float32Array.of(0.5));
  // Unclamped, 1.7 would wrap to a negative 16-bit value. The 0.25 waits in a chunk that is not
  // yet full.
  cut(Float32Array.of(1.7, -3, 0, 0.25));
  expect(chunks.map((chunk) => chunk.map((sample) => Math.round(sample * 100) / 100))).toEqual([
    [0.5, 1],
    [-1, 0],
  ]);
});
