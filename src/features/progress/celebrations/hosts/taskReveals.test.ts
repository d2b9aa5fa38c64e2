/*
 * Checks how two records of one day turn into reveals, and how the figures of a finished day are
 * put together. The first table passes the earlier record through buildSnapshot before diffReveals
 * compares it with the later one; the second gives perfectDayPayload a day whose last task may
 * still be unpaid. Both take their records from two small factories, whose defaults a case
 * overrides.
 */
import type { GamificationToday, TodayTask } from "@/features/progress/todayApi";
import { buildSnapshot, diffReveals, perfectDayPayload } from "./taskReveals";

const task = (taskId: string, completed: boolean, more: Partial<TodayTask> = {}): TodayTask => ({
  taskId,
  type: "reading",
  xp: 20,
  completed,
  xpAwarded: completed,
  ...more,
});

const day = (done: string, more: Partial<GamificationToday> = {}): GamificationToday => ({
  dayKey: "2027-03-01",
  streakDays: 7,
  checkedToday: false,
  paths: [],
  tasks: ["a", "b", "c"].map((id) => task(id, done.includes(id))),
  perfectDone: 0,
  perfectTotal: 3,
  perfectAchieved: false,
  perfectXp: 30,
  todayXp: {},
  month: {},
  cta: null,
  ...more,
});

const perfect = { perfectAchieved: true };
const checked = { checkedToday: true };

// "The last task" pays 20 for c and 30 for the perfect day, hence 50. In "a perfect day by itself"
// no task is new, so only the 30 is left.
test.each<[string, GamificationToday | undefined, GamificationToday, object[]]>([
  ["the first record", undefined, day("ab"), []],
  ["another day", day("", { dayKey: "2027-02-28" }), day("ab"), []],
  ["nothing new", day("a"), day("a"), []],
  ["a check-in alone", day("a"), day("a", checked), []],
  [
    "two tasks and a check-in",
    day(""),
    day("ab", checked),
    [
      { kind: "task", taskId: "a", xp: 20, remaining: 1, checkedIn: true },
      { kind: "task", taskId: "b", xp: 20, remaining: 1, checkedIn: false },
    ],
  ],
  ["the last task", day("ab"), day("abc", perfect), [{ kind: "perfect", xp: 50, remaining: 0 }]],
  ["the last but an extra", day("a"), day("ab", perfect), [{ kind: "perfect", xp: 50, remaining: 1 }]],
  ["a perfect day by itself", day("abc"), day("abc", perfect), [{ kind: "perfect", xp: 30 }]],
  ["a task done again", day("a"), day("ab"), [{ taskId: "b" }]],
])("%s", (_, before, now, reveals) => {
  const found = diffReveals(before && buildSnapshot(before), now);
  expect(found).toHaveLength(reveals.length);
  expect(found).toMatchObject(reveals);
});

test.each([
  ["all paid", true, { tasks: 60, perfect: 30, total: 100 }],
  ["the last task and the bonus not yet", false, { tasks: 40, perfect: 0, total: 50 }],
])("a perfect day adds up: %s", (_, xpAwarded, paid) => {
  // The open extra makes four tasks, but `taskCount` stays 3, as it follows `perfectTotal`.
  const extra = task("d", false);
  const tasks = [task("a", true), task("b", true), task("c", true, { xpAwarded }), extra];
  // In the unpaid case 40 + 20 gives the tasks' 60, and 50 + 20 + 30 gives the same total of 100
  // as when all is paid.
  const today = day("abc", { ...perfect, tasks, todayXp: { checkinBase: 8, checkinBonus: 2, ...paid } });
  expect(perfectDayPayload(today, "mid")).toMatchObject({
    taskCount: 3,
    taskXp: 60,
    perfectXp: 30,
    checkinXp: 10,
    totalXp: 100,
  });
});
