/*
 * Checks the draw for given random numbers, then takes one egg through pull, release, celebration
 * and tally. The steps of the long test build on each other, so their order matters.
 */
import { scriptedClock, settled } from "@/platform/scriptedClock";
import { keyValueStore } from "@/platform/storage/keyValueStore";
import { createPullEgg, drawCreature, type PullEggState } from "./pullEgg";

const TALLY = "selvano:pull-egg-dex";

// The chances add up to 0.02, 0.07 and 0.15, and each limit belongs to its creature; 0.16 is past
// them all and falls to the last one.
test.each([
  [0.02, "whale"],
  [0.07, "octopus"],
  [0.15, "turtle"],
  [0.16, "orvo"],
])("a draw of %s is the %s", (random, key) => {
  expect(drawCreature(random).key).toBe(key);
});

test("a deep pull reveals a creature, and letting go there makes it jump once", async () => {
  const clock = scriptedClock();
  const haptic = jest.fn();
  let state: PullEggState | undefined;
  const onChange = (next: PullEggState) => {
    state = next;
  };
  const egg = createPullEgg({ clock, haptic, draw: () => drawCreature(0.01), onChange });
  egg.onPull(-109, true);
  expect(state).toBeUndefined();
  egg.onPull(-110, true);
  // Above -95 the creature hides again, so the next deep pull is a second reveal with a second
  // "threshold".
  egg.onPull(-94, true);
  expect(state?.isRevealed).toBe(false);
  egg.onPull(-120, true);
  egg.onRelease(-95);
  // Ignored, as is the pull after it, because the celebration is running: one count, one
  // "success".
  egg.onRelease(-95);
  egg.onPull(0, false);
  expect(state).toMatchObject({ isRevealed: true, isCelebrating: true });
  await clock.pass(1400);
  expect(state).toMatchObject({ isRevealed: false, isCelebrating: false });
  expect(haptic.mock.calls.flat()).toEqual(["threshold", "threshold", "success"]);
  expect(await keyValueStore.getItem(TALLY)).toBe('{"whale":1}');

  // Parsing this throws before anything is written, so the stored text survives.
  await keyValueStore.setItem(TALLY, "no tally");
  egg.onPull(-120, true);
  egg.onRelease(-100);
  await settled();
  expect(await keyValueStore.getItem(TALLY)).toBe("no tally");
});
