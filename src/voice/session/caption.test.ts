import { BoundaryTracker } from "./boundaryTracker";
import { advanceLiveRevealProgress, advanceRevealProgress, type RevealProgressInput } from "./captionReveal";

const input: RevealProgressInput = {
  current: 0,
  textLength: 100,
  dtSeconds: 0.05,
  hasAudioDriver: true,
  hasBoundaryDriver: true,
  boundaryCeil: 50,
  audioMs: 1500,
};

test.each<[string, Partial<RevealProgressInput>, number]>([
  ["catches up with the voice", {}, 1.08],
  ["goes on after a pause from where it was", { dtSeconds: 1 }, 1.08],
  ["waits for the voice", { current: 10, boundaryCeil: 10.5 }, 10.5],
  ["never goes back", { current: 60 }, 60],
  ["ends with the text", { current: 120, boundaryCeil: 200 }, 100],
  ["begins anew after nonsense", { current: Number.NaN, boundaryCeil: 0.5 }, 0.5],
  ["is no faster than can be read", { audioSyncCps: 20 }, 1.25],
  ["goes by the time where words have none", { hasBoundaryDriver: false, current: 17.5 }, 18],
  ["creeps before the voice is there", { hasBoundaryDriver: false, audioMs: 0 }, 0.15],
])("a caption %s", (_name, change, shown) => {
  expect(advanceRevealProgress({ ...input, ...change })).toBeCloseTo(shown);
});

test.each([
  { audioMs: 300, shown: 1.08 },
  { audioMs: 280, shown: 0 },
  { audioMs: 0, elapsedMs: 500, shown: 0.15 },
  { audioMs: 0, elapsedMs: 400, shown: 0 },
  { audioMs: 0, shown: 0 },
])("without timed words yet, $audioMs ms of sound after $elapsedMs ms show $shown", ({ shown, ...time }) => {
  expect(advanceLiveRevealProgress({ ...input, boundaryCeil: 0, ...time })).toBeCloseTo(shown);
});

test("words are found in their order, whatever their case; one that is spelt otherwise holds up none", () => {
  const tracker = new BoundaryTracker();
  expect(tracker.add("well", 0, 100)).toBe(false);
  tracker.setText("Well, well");
  expect(tracker.add("well", 0, 100)).toBe(true);
  tracker.setText("Well, well. It is 9 o'clock.");
  expect(tracker.add("well", 200, 100)).toBe(true);
  expect(tracker.add("nine", 400, 100)).toBe(false);
  expect(tracker.add("o'clock", 600, 100)).toBe(true);
  const spoken = [0, 50, 100, 200, 250, 300, 600, 700].map((ms) => tracker.ceilCharsAt(ms));
  expect(spoken).toEqual([0, 2, 4, 4, 8, 10, 10, 27]);
  expect(tracker.count).toBe(3);
});

test("a sentence that has not begun holds its words back", () => {
  const tracker = new BoundaryTracker();
  tracker.setText("One two. Three four. Five");
  for (const [index, word] of ["One", "two", "Three", "four", "Five"].entries()) {
    tracker.add(word, index * 100, 100);
  }
  tracker.addSentence("One two.", 100);
  tracker.addSentence("Three for.", 350);
  tracker.addSentence("Five", 500);
  // Before the first sentence the words alone count; one that is written otherwise is guessed.
  expect([50, 300, 350, 450, 500].map((ms) => tracker.ceilCharsAt(ms))).toEqual([2, 9, 17, 21, 25]);
});
