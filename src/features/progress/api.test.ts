/*
 * Checks what the progress requests make of empty, partial and malformed answers, and what they
 * send. Each test scripts the server first and then calls the real functions, so the reading of
 * the answer is tested along with the request. Most answers leave fields out on purpose, to pin
 * down the defaults the screens rely on.
 */
import { scriptServer } from "@/data/scriptedServer";
import { getXpLedger } from "./api";
import { resolveEnglishText } from "./localisedText";
import { getProfileGamificationData } from "./profileApi";
import { getToday } from "./todayApi";
import { getWeeklySummary } from "./weeklyApi";

// Keeps log and warn out of the test output.
beforeEach(() => {
  for (const method of ["log", "warn"] as const) jest.spyOn(console, method).mockImplementation(() => {});
});

const answer = (data: unknown) => scriptServer(() => ({ data }));

test("a day without a body is an empty one, and one broken task takes no other along", async () => {
  answer(null);
  expect(await getToday()).toMatchObject({
    dayKey: "",
    checkedToday: false,
    tasks: [],
    todayXp: { checkinBase: 0, total: 0 },
    month: { repairCards: 0 },
    cta: null,
  });
  // The null task is dropped and its neighbour stays, with "10" read as a number and `completed`
  // filled in.
  answer({ todayXp: { total: 5 }, tasks: [null, { taskId: "a", type: "reading", xp: "10" }] });
  const { todayXp, tasks } = await getToday();
  // A `todayXp` that is there is not filled up: `checkinBase` is 0 only when the whole body is
  // missing.
  expect(todayXp).toEqual({ total: 5 });
  expect(tasks).toMatchObject([{ taskId: "a", xp: 10, completed: false }]);
});

test("the profile fills in what is missing and names things in English", async () => {
  answer({
    familiarWords: 3,
    masteredWords: 4,
    badgeLines: [{ badgeCode: "a", zone: " Hidden ", clueRevealLevel: "12", metric: " " }, { zone: "moon" }],
    badgeCategories: [{ categoryKey: "streak", categoryName: "Flames", status: "unlocked" }, {}],
    newlyUnlockedBadge: null,
  });
  const { vocabularyTotal, level, badgeLines, badgeCategories, newlyUnlockedBadge } =
    await getProfileGamificationData();
  // The server sent no total; 7 is the sum of 3 familiar and 4 mastered words.
  expect(vocabularyTotal).toBe(7);
  expect(level).toMatchObject({ currentLevel: 1, currentTitleName: "Level 1", nextLevel: 0, tasks: [] });
  // Zones are trimmed and lowered, and the unknown "moon" becomes "growth".
  expect(badgeLines).toMatchObject([{ zone: "hidden", clueRevealLevel: 12 }, { zone: "growth" }]);
  expect(badgeLines[0]?.metric).toBeUndefined();
  // The fixed name of "streak" wins over the server's "Flames"; an empty entry gets the defaults.
  expect(badgeCategories).toMatchObject([
    { categoryName: "Current Streak", status: "UNLOCKED" },
    { categoryName: "Badge", status: "IN_PROGRESS" },
  ]);
  expect(newlyUnlockedBadge).toBeUndefined();
  // Unlike a day, a profile without a body is a failure.
  answer(null);
  await expect(getProfileGamificationData()).rejects.toThrow();
});

test.each([
  [{ "zh-CN": "早鸟", en: "Early bird" }, "Early bird"],
  [{ "zh-CN": "早鸟" }, "早鸟"],
  [{ fr: "Lève-tôt" }, "Lève-tôt"],
  [{ "en-US": "  ", en: "Early bird" }, "Badge"],
  [{}, "Badge"],
  [undefined, "Badge"],
])("%j is called %s", (names, name) => expect(resolveEnglishText(names, "Badge")).toBe(name));

test("requests carry what the server wants to know, and nothing else", async () => {
  const sent = scriptServer(() => ({ data: { code: 0, message: "", data: {} } }));
  await getWeeklySummary(-1);
  await getWeeklySummary(1);
  await getXpLedger({ page: 2 });
  // The first entry is undefined because an offset of -1 is not sent at all.
  expect(sent.map(({ query, body }) => query ?? body)).toEqual([
    undefined,
    { weekOffset: 1 },
    { page: 2, pageSize: 20 },
  ]);
});
