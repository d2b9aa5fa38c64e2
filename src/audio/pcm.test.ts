/*
 * Checks the sample arithmetic of `pcm.ts` on small sounds whose results can be worked out by
 * hand. `pcmOf` and `samplesOf` turn numbers into bytes and back, relying on a little-endian
 * machine.
 */
import { decodeBase64, encodeBase64 } from "@/platform/storage/base64";
import { applyPcm16leEdgeFade, buildWavBase64, mergeBase64Chunks, pcmRms } from "./pcm";

const pcmOf = (...samples: number[]) => new Uint8Array(Int16Array.from(samples).buffer);
const samplesOf = (pcm: Uint8Array) => [...new Int16Array(pcm.slice().buffer)];

test("loudness is that of whole samples", () => {
  expect(pcmRms(pcmOf(3, -4))).toBeCloseTo(Math.sqrt(12.5));
  // The odd last byte is dropped: (9 + 16) / 2 is 12.5 with or without it.
  expect(pcmRms(Uint8Array.of(...pcmOf(3, -4), 99))).toBeCloseTo(Math.sqrt(12.5));
  expect(pcmRms(Uint8Array.of(7))).toBe(0);
});

test("both ends fade, a short sound from end to end", () => {
  const long = pcmOf(...Array(10).fill(1000));
  applyPcm16leEdgeFade(long, 1000, 4);
  // 4 ms at 1000 Hz is 4 samples. The end fades by 4/4, 3/4, 2/4 and 1/4, so it stops at 250, not
  // 0.
  expect(samplesOf(long)).toEqual([0, 250, 500, 750, 1000, 1000, 1000, 750, 500, 250]);
  const short = pcmOf(1000, 1000, 1000, 1000);
  applyPcm16leEdgeFade(short, 24_000, 4);
  // The 96 samples of fade are cut to 4, so both fades cover the same samples: the second becomes
  // 1000 × 1/4 × 3/4, rounded to 188.
  expect(samplesOf(short)).toEqual([0, 188, 250, 188]);
});

test("bare samples become a sound file", () => {
  const file = decodeBase64(buildWavBase64(encodeBase64(pcmOf(...Array(500).fill(1000))), 24_000));
  const header = new DataView(file.buffer);
  expect(String.fromCharCode(...file.subarray(0, 4), ...file.subarray(8, 16), ...file.subarray(36, 40))).toBe(
    "RIFFWAVEfmt data",
  );
  expect([4, 16, 24, 28, 40].map((at) => header.getUint32(at, true))).toEqual([
    1036, 16, 24_000, 48_000, 1000,
  ]);
  expect([20, 22, 32, 34].map((at) => header.getUint16(at, true))).toEqual([1, 1, 2, 16]);
  // Sample 250 lies outside both fades of 96 samples.
  expect(header.getInt16(44 + 500, true)).toBe(1000);
  expect(decodeBase64(buildWavBase64("", 24_000))).toHaveLength(44);
});

test("chunks that were encoded one by one are joined as bytes, not as text", () => {
  expect(mergeBase64Chunks([encodeBase64(Uint8Array.of(1)), encodeBase64(Uint8Array.of(2, 3))])).toBe("AQID");
  expect(mergeBase64Chunks([])).toBeUndefined();
});
