/*
 * Plays Home scenarios against the app's query client on fake timers, with navigation stubbed, and
 * reads the cached day at chosen moments of the script. The other tests check the sums of a
 * made-up day and the order of scenarios within their group.
 */
import { dehydrate } from "@tanstack/react-query";
import { persistOptions, queryClient } from "@/data/queryClient";
import { queryKeys } from "@/data/queryKeys";
import { runSignOutCleanUps } from "@/data/signOut";
import type { GamificationToday } from "@/features/progress/todayApi";
import { navigationRef } from "@/routes";
import {
  runCelebrationHomeScenario,
  stopCelebrationHomeScenario,
  useCelebrationDebugRunStore,
} from "./homeRun";
import { celebrationHomeScenarioPosition, siblingCelebrationHomeScenario } from "./homeScenarios";
import { buildToday } from "./madeUpToday";

const KEY = queryKeys.user.today();
/**
 * The odd day key serves as a tracer: a made-up day takes its key from the real one, so finding
 * "real" in it shows which day it was built around.
 */
const real = {
  ...buildToday({ done: [false, false, false], streak: 2, checked: false }, undefined),
  dayKey: "real",
};
const today = () => queryClient.getQueryData<GamificationToday>(KEY);
const kept = () => dehydrate(queryClient, persistOptions.dehydrateOptions).queries;
/**
 * The async variant also lets promises settle. A script starts only once the records are cleared,
 * so even a pass of 0 ms is needed before the first state is there.
 */
const pass = (ms: number) => jest.advanceTimersByTimeAsync(ms);

beforeEach(() => {
  jest.useFakeTimers();
  jest.spyOn(navigationRef, "isReady").mockReturnValue(true);
  jest.spyOn(navigationRef, "navigate").mockReturnValue(undefined);
  queryClient.setQueryData(KEY, real);
});

afterEach(() => {
  // Stopping can put the real day back into the cache, so clearing comes after it. Both happen
  // before the real timers return.
  stopCelebrationHomeScenario();
  queryClient.clear();
  jest.useRealTimers();
});

test("a made-up day covers the server's answers for ten seconds, is never kept, and leaves the real one", async () => {
  runCelebrationHomeScenario("celebration.today.first");
  await pass(0);
  expect(today()).toMatchObject({ streakDays: 5, perfectDone: 0 });
  // Started anew, it forgets what the first run had still before it.
  await pass(700);
  runCelebrationHomeScenario("celebration.today.first");
  // This is 900 ms after the first start, whose second state was due at 800 ms. Still seeing 5
  // days proves that the restart called that step off.
  await pass(200);
  expect(today()).toMatchObject({ streakDays: 5 });
  // A fetched answer counts as a success that was not set by hand, which is what makes the pin
  // write its own day over it.
  await queryClient.fetchQuery({ queryKey: KEY, queryFn: async () => real });
  expect(today()).toMatchObject({ streakDays: 5 });
  // Now 200 + 700 = 900 ms into the second run, past its step at 800 ms.
  await pass(700);
  expect(today()).toMatchObject({ streakDays: 6, perfectDone: 1, dayKey: "real" });
  expect(kept()).toEqual([]);

  await pass(10_000);
  expect(today()).toEqual(real);
  expect(kept()).toHaveLength(1);
  expect(useCelebrationDebugRunStore.getState().active).toMatchObject({ restored: true });
});

test("the next account finds nothing of a run", async () => {
  runCelebrationHomeScenario("celebration.today.perfect");
  await pass(0);
  queryClient.clear();
  runSignOutCleanUps();
  // Longer than the whole script, so a step left over would have written a day into the emptied
  // cache by then.
  await pass(20_000);
  expect(today()).toBeUndefined();
  expect(useCelebrationDebugRunStore.getState().active).toBeNull();
});

test("a perfect day adds up", () => {
  const day = buildToday({ done: [true, true, true], streak: 6, checked: true }, undefined);
  // The tasks give 15 + 20 + 10 = 45, and 5 + 3 + 45 + 20 = 73.
  expect(day.todayXp).toEqual({ checkinBase: 5, checkinBonus: 3, tasks: 45, perfect: 20, total: 73 });
});

test("scenarios follow each other in a ring", () => {
  // The group has eight scenarios: from the last, (7 + 1 + 8) % 8 = 0, and back from the first, (0
  // - 1 + 8) % 8 = 7.
  expect(siblingCelebrationHomeScenario("celebration.today.repair", 1)?.id).toBe("celebration.today.first");
  expect(siblingCelebrationHomeScenario("celebration.today.first", -1)?.id).toBe("celebration.today.repair");
  expect(siblingCelebrationHomeScenario("unknown", 1)).toBeUndefined();
  expect(celebrationHomeScenarioPosition("celebration.weekly.queue")).toEqual({ index: 6, total: 7 });
});
