/*
 * Runs the weekly check with a mocked server and a fixed time, and reads the result from the
 * overlay queue. Claims go through the real service, so the second call in a test shows whether
 * the first one settled the week.
 */
import { useCelebrationStore } from "@/features/progress/celebrations/celebrationStore";
import { clearCelebrationRecords } from "@/features/progress/celebrations/service";
import { getWeeklySummary, type WeeklySummary } from "@/features/progress/weeklyApi";
import { checkWeeklyCard } from "./checkWeeklyCard";

// Only this flag is replaced; keys and lifetimes are the real ones.
jest.mock("@/features/progress/celebrations/rules", () => ({
  ...jest.requireActual("@/features/progress/celebrations/rules"),
  WEEKLY_REPORT_ENABLED: true,
}));
jest.mock("@/features/progress/weeklyApi", () => ({ getWeeklySummary: jest.fn() }));

const week = (weekRange: string, checkinDays: number) =>
  ({
    weekRange,
    kpis: [
      { key: "checkinDays", value: checkinDays, delta: 0 },
      { key: "newWords", value: 4, delta: 0 },
    ],
    practice: [],
    inputSources: [],
    wordCloud: [],
  }) as unknown as WeeklySummary;

const queued = () => useCelebrationStore.getState().overlayQueue.map(({ id }) => id);

// This clears queue and claims, but not the unknown week that the module remembers. The tests stay
// independent because the one week remembered that way, 2027-03-15, is not asked for by another.
beforeEach(async () => {
  jest.clearAllMocks();
  useCelebrationStore.getState().resetForDebug();
  await clearCelebrationRecords();
});

const at = (moment: string) => jest.spyOn(Date, "now").mockReturnValue(Date.parse(moment));

// One full check makes two requests, for last week and the one before, so a count of 2 after two
// checks means that the second asked nothing. In the last case 22 March expects a week from 3/15
// but is told 3/8.
test.each([
  ["a Thursday asks nobody", "2027-03-11T12:00:00Z", week("3/1 - 3/7", 5), 0, []],
  [
    "a week with check-ins has its card",
    "2027-03-08T12:00:00Z",
    week("3/1 - 3/7", 5),
    2,
    ["weekly-2027-03-01"],
  ],
  ["one without them is done with", "2027-03-15T12:00:00Z", week("3/8 - 3/14", 0), 2, []],
  [
    "another week than asked for is not asked for again",
    "2027-03-22T12:00:00Z",
    week("3/8 - 3/14", 5),
    2,
    [],
  ],
])("%s", async (_, moment, summary, requests, ids) => {
  at(moment);
  jest.mocked(getWeeklySummary).mockResolvedValue(summary);
  await checkWeeklyCard();
  await checkWeeklyCard();
  expect(getWeeklySummary).toHaveBeenCalledTimes(requests);
  expect(queued()).toEqual(ids);
});

test("what fails is tried again", async () => {
  at("2027-03-29T12:00:00Z");
  // Only the first of the two parallel requests fails. That is enough to end the check before it
  // claims the week, so the next one can still queue the card.
  jest.mocked(getWeeklySummary).mockRejectedValueOnce(new Error("no network"));
  jest.mocked(getWeeklySummary).mockResolvedValue(week("3/22 - 3/28", 7));
  await checkWeeklyCard();
  expect(queued()).toEqual([]);
  await checkWeeklyCard();
  expect(queued()).toEqual(["weekly-2027-03-22"]);
});
