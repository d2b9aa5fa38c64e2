import { breathAt, computeWaveProps, createTutorLevel } from "./waveMotion";

test("the wave breathes at rest and follows whoever speaks", () => {
  expect([0, 1800, 3600, 5400].map((ms) => Math.round(breathAt(ms)))).toEqual([0, 1, 0, 1]);
  const high = (...[state, levels]: Parameters<typeof computeWaveProps>) =>
    computeWaveProps(state, levels).amplitude;
  const silence = { breath: 0, learner: 0, tutor: 0 };
  expect(high("hearing", { ...silence, learner: 1 })).toBeCloseTo(1.375);
  expect(high("hearing", { ...silence, tutor: 1 })).toBeCloseTo(0.025);
  expect(high("speaking", { breath: 0, learner: 1, tutor: 1 })).toBeCloseTo(1.39);
  expect(high("idle", { ...silence, learner: 1 })).toBeCloseTo(0.12);
});

test("a tutor whose loudness is not told swings while the speech moves on", () => {
  const level = createTutorLevel();
  let playedMs = 0;
  const silent = { getPlaybackRms: () => 0, getAudioPlayedMs: () => playedMs };
  expect(level("speaking", 0, { getPlaybackRms: () => 0.2 })).toBeCloseTo(0.52);
  playedMs = 50;
  const first = level("speaking", 0, silent);
  playedMs = 100;
  const second = level("speaking", 0, silent);
  expect(second).toBeCloseTo(first * 2);
  for (let tick = 0; tick < 9; tick += 1) level("speaking", 0, silent);
  expect(level("speaking", 0, silent)).toBe(0);
  playedMs = 150;
  level("speaking", 0, silent);
  expect(level("waiting", 0, silent)).toBe(0);
  expect(level("speaking", 0, {})).toBe(0);
});
