import { type ScriptedAnswer, scriptServer } from "@/data/scriptedServer";
import { getXpLedger } from "./api";
import { getCheckinCalendar, repairCheckin } from "./checkinApi";
import { getLeaderboardData } from "./leaderboardApi";
import { resolveEnglishText } from "./localisedText";
import { getProfileGamificationData } from "./profileApi";
import { getToday } from "./todayApi";
import { getWeeklySummary } from "./weeklyApi";

beforeEach(() => {
  for (const method of ["log", "warn"] as const) jest.spyOn(console, method).mockImplementation(() => {});
});

const answer = (data: unknown) => scriptServer(() => ({ data }));
const inEnvelope = (data: unknown): ScriptedAnswer => ({ data: { code: 0, message: "", data } });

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
  answer({ todayXp: { total: 5 }, tasks: [null, { taskId: "a", type: "reading", xp: "10" }] });
  const { todayXp, tasks } = await getToday();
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
  expect(vocabularyTotal).toBe(7);
  expect(level).toMatchObject({ currentLevel: 1, currentTitleName: "Level 1", nextLevel: 0, tasks: [] });
  expect(badgeLines).toMatchObject([{ zone: "hidden", clueRevealLevel: 12 }, { zone: "growth" }]);
  expect(badgeLines[0]?.metric).toBeUndefined();
  expect(badgeCategories).toMatchObject([
    { categoryName: "Current Streak", status: "UNLOCKED" },
    { categoryName: "Badge", status: "IN_PROGRESS" },
  ]);
  expect(newlyUnlockedBadge).toBeUndefined();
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
  jest.useFakeTimers({ now: new Date(2025, 4, 12), doNotFake: ["setTimeout", "queueMicrotask"] });
  const sent = scriptServer(() => inEnvelope({ lexicons: null }));
  expect((await getCheckinCalendar()).lexicons).toBeUndefined();
  await getCheckinCalendar(2024, 0);
  await repairCheckin(" 2025-05-10 ");
  await getLeaderboardData("Weekly_XP");
  await expect(getLeaderboardData("tea")).rejects.toThrow("Invalid leaderboard category");
  await getWeeklySummary(-1);
  await getWeeklySummary(1);
  await getXpLedger({ page: 2 });
  expect(sent.map(({ query, body }) => query ?? body)).toEqual([
    { year: 2025, month: 5 },
    { year: 2024, month: 5 },
    { date: "2025-05-10" },
    { category: "weekly_xp" },
    undefined,
    { weekOffset: 1 },
    { page: 2, pageSize: 20 },
  ]);
});

test("of a field with two names in a month of check-ins, the first one counts that is there", async () => {
  const lexicons = [{ lexicon_id: 3, can_release_now: false, canReleaseNow: true }];
  scriptServer(() =>
    inEnvelope({
      repair_cards: 0,
      repairCards: 2,
      perfect_dates: null,
      perfectDates: ["2027-03-01"],
      lexicons,
    }),
  );
  expect(await getCheckinCalendar()).toMatchObject({
    repairCards: 0,
    perfectDates: ["2027-03-01"],
    lexicons: [{ lexiconId: 3, canReleaseNow: true }],
  });
});

test("a board shows everybody with a name and a title", async () => {
  scriptServer(() =>
    inEnvelope({ entries: [{ user_id: 1, current_level: 7 }, null], invite_chase: { inviter: null } }),
  );
  const { entries, inviteChase } = await getLeaderboardData();
  expect(entries).toMatchObject([{ userId: "1", name: "User", currentTitleName: "Level 7", rank: 0 }]);
  expect(inviteChase).toEqual({});
  scriptServer(() => ({ data: { code: 0, message: "", data: [] } }));
  await expect(getLeaderboardData()).rejects.toThrow("Invalid leaderboard response");
});
