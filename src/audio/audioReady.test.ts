import { scriptedClock } from "@/platform/scriptedClock";
import { visualEndDelayMs, waitUntilAudioReady } from "./audioReady";

test.each([
  ["a clip that plays", {}, 1400],
  ["its last moments", { currentTime: 2.9 }, 0],
  ["a clip too short for it", { duration: 0.79, currentTime: 0 }, null],
  ["a clip of unknown length", { duration: Number.POSITIVE_INFINITY }, null],
  ["a paused clip", { playing: false }, null],
])("the speaking indicator of %s", (_name, change, delay) => {
  const status = {
    isLoaded: true,
    playing: true,
    isBuffering: false,
    didJustFinish: false,
    currentTime: 1,
    duration: 3,
    playbackState: "",
  };
  expect(visualEndDelayMs({ ...status, ...change })).toBe(delay);
});

test("a sound is waited for until it is there or the time is over", async () => {
  const clock = scriptedClock();
  const results: boolean[] = [];
  const player = { isLoaded: false, hasFailed: false };
  const wait = () => void waitUntilAudioReady(player, 1000, clock).then((isReady) => results.push(isReady));
  wait();
  await clock.pass(999);
  expect(results).toEqual([]);
  await clock.pass(51);
  wait();
  player.isLoaded = true;
  await clock.pass(5);
  expect(results).toEqual([false, true]);
  player.isLoaded = false;
  wait();
  player.hasFailed = true;
  await clock.pass(5);
  expect(results).toEqual([false, true, false]);
});
