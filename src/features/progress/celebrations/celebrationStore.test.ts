/*
 * Checks the order of the overlay queue and what signing out clears. Both tests use the one store
 * of the module with no reset in between, so the second starts with the perfect day showing and
 * two streaks waiting.
 */
import { runSignOutCleanUps } from "@/data/signOut";
import { type CelebrationOverlay, useCelebrationStore } from "./celebrationStore";

const store = useCelebrationStore.getState;
const milestone = (days: number): CelebrationOverlay => ({
  kind: "milestone",
  id: `streak-${days}`,
  payload: { days },
});
const perfectDay: CelebrationOverlay = {
  kind: "perfectDay",
  id: "perfect-2027-03-01",
  payload: {
    dayKey: "2027-03-01",
    taskCount: 3,
    taskXp: 90,
    perfectXp: 30,
    checkinXp: 10,
    totalXp: 130,
    weight: "heavy",
  },
};

test("overlays show one at a time, the perfect day first, each once", () => {
  for (const overlay of [milestone(7), milestone(14), perfectDay, milestone(7)])
    store().enqueueOverlay(overlay);
  expect(store().overlayQueue.map(({ id }) => id)).toEqual(["perfect-2027-03-01", "streak-7", "streak-14"]);
  store().activateNextOverlay();
  // Changes nothing, because an overlay already shows; that is why two still wait below.
  store().activateNextOverlay();
  store().enqueueOverlay(perfectDay);
  expect(store().activeOverlay).toBe(perfectDay);
  expect(store().overlayQueue).toHaveLength(2);
});

test("the next account finds nothing of the last one", () => {
  store().setHomeFocused(true);
  store().enqueueOverlay(perfectDay);
  store().setLastPointXp(1, 5);
  // Importing the store has registered its clean-up, which leaves homeFocused alone.
  runSignOutCleanUps();
  expect(store()).toMatchObject({
    overlayQueue: [],
    activeOverlay: null,
    lastPointXp: null,
    homeFocused: true,
  });
});
