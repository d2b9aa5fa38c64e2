import {
  pcm16RmsToVisualLevel,
  pcm16ToWaveformBuckets,
  resampleWaveformLevels,
  smoothWaveformLevels,
  VOICE_WAVEFORM_BUCKET_COUNT,
} from "./level";
import {
  getVoiceInputVolumeSnapshot,
  getVoiceInputWaveformSnapshot,
  publishVoiceInputVolume,
  publishVoiceInputWaveform,
  resetVoiceInputVolume,
  resetVoiceInputWaveform,
  subscribeVoiceInputVolume,
  subscribeVoiceInputWaveform,
} from "./levelStore";

const pcm = (samples: number[]) => new Uint8Array(Int16Array.from(samples).buffer);
const silence = new Array(VOICE_WAVEFORM_BUCKET_COUNT).fill(0);

test.each([
  [0, 0],
  [-5, 0],
  [Number.NaN, 0],
  [82, 0],
  [327.68, 0.4935],
  [3276.8, 1],
  [32_768, 1],
])("a loudness of %p looks like %p", (rms, level) => {
  expect(pcm16RmsToVisualLevel(rms)).toBeCloseTo(level, 4);
});

test("a piece of sound becomes 72 buckets, shaped below its loudest one", () => {
  expect(pcm16ToWaveformBuckets(new Uint8Array(0))).toEqual(silence);
  expect(pcm16ToWaveformBuckets(new Uint8Array(1))).toEqual(silence);
  expect(pcm16ToWaveformBuckets(pcm(new Array(500).fill(0)))).toEqual(silence);
  // One click in a quiet second is no voice.
  expect(pcm16ToWaveformBuckets(pcm([5000, ...new Array(16_000).fill(0)]))).toEqual(silence);
  expect(pcm16ToWaveformBuckets(pcm(new Array(720).fill(-32_768)))).toEqual(silence.map(() => 1));

  const halfAsLoud = pcm16ToWaveformBuckets(
    pcm([...new Array(100).fill(2000), ...new Array(100).fill(1000)]),
    2,
  );
  const level = pcm16RmsToVisualLevel(Math.sqrt((2000 ** 2 + 1000 ** 2) / 2));
  expect(halfAsLoud[0]).toBeCloseTo(level);
  expect(halfAsLoud[1]).toBeCloseTo(level * 0.5 ** 1.35);
});

test("waveforms rise at once, fall slowly and fit any number of buckets", () => {
  const risen = smoothWaveformLevels([], [1, 5]);
  expect(risen).toEqual([0.62, 0.62]);
  expect(smoothWaveformLevels(risen, [1, 1])[0]).toBeCloseTo(0.8556);
  expect(smoothWaveformLevels([1, 1, 1], [0])).toEqual([0.72]);

  expect(resampleWaveformLevels([0, 1], 3)).toEqual([0, 0.5, 1]);
  expect(resampleWaveformLevels([2, 0.5], 2)).toEqual([1, 0.5]);
  expect(resampleWaveformLevels([0.5], 3)).toEqual([0.5, 0.5, 0.5]);
  expect(resampleWaveformLevels([], 2)).toEqual([0, 0]);
  expect(resampleWaveformLevels([0.25, 1], 0)).toEqual([0.25]);
});

test("views hear of a level when it changes, and of every waveform", () => {
  const [onLevel, onWaveform] = [jest.fn(), jest.fn()];
  const unsubscribe = [subscribeVoiceInputVolume(onLevel), subscribeVoiceInputWaveform(onWaveform)];
  publishVoiceInputVolume(0.4);
  publishVoiceInputVolume(0.4);
  expect(getVoiceInputVolumeSnapshot()).toBe(0.4);
  resetVoiceInputVolume();
  expect(onLevel).toHaveBeenCalledTimes(2);

  const levels = [0.1];
  publishVoiceInputWaveform(levels);
  publishVoiceInputWaveform(levels);
  expect(getVoiceInputWaveformSnapshot()).toBe(levels);
  expect(onWaveform).toHaveBeenCalledTimes(2);
  resetVoiceInputWaveform();
  expect(getVoiceInputWaveformSnapshot()).toEqual(silence);

  for (const stop of unsubscribe) stop();
  publishVoiceInputVolume(0.9);
  expect(onLevel).toHaveBeenCalledTimes(2);
  resetVoiceInputVolume();
});
