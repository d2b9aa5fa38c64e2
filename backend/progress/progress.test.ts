import { DAY } from "../days";
import { openBackend } from "../testClient";

const TODAY = "/api/front/gamification/v1/today";
const PROFILE = "/api/front/gamification/v1/profile";
const LEDGER = "/api/front/gamification/v1/xp-ledger";
const CALENDAR = "/compat/api/v1/user/gamification/checkin-calendar";

async function openDay(now = "2027-03-10T04:00:00Z") {
  const { world, ask, signIn } = openBackend();
  world.setClock(Date.parse(now));
  const token = await signIn("new@selvano.test");
  const headers = { "x-user-timezone": "Asia/Shanghai" };
  const get = async (url: string) => (await ask("GET", url, { token, headers })).body;
  const post = async (url: string, body = {}) => (await ask("POST", url, { token, headers, body })).body;
  const later = (milliseconds: number) => world.setClock(world.now() + milliseconds);
  const read = (articleId: number) => post("/api/front/home/v1/recommend/mark-read", { articleId });
  return { get, post, later, read, world };
}

test("an article completes its task, and its miles come a moment later", async () => {
  const { get, read, later } = await openDay();
  const reading = async () => {
    const { tasks, todayXp, perfectDone } = await get(TODAY);
    const { completed, xpAwarded } = tasks.find(({ type }: { type: string }) => type === "reading");
    return { completed, xpAwarded, tasks: todayXp.tasks, perfectDone };
  };
  expect(await reading()).toEqual({ completed: false, xpAwarded: false, tasks: 0, perfectDone: 0 });
  await read(7);
  expect(await reading()).toEqual({ completed: true, xpAwarded: false, tasks: 0, perfectDone: 1 });
  later(3000);
  expect(await reading()).toEqual({ completed: true, xpAwarded: true, tasks: 10, perfectDone: 1 });
  await read(7);
  expect((await get(PROFILE)).xpTotal).toBe(25);
});

test("a check-in shows everywhere at once", async () => {
  const { get, post, later } = await openDay("2027-03-30T17:00:00Z");
  expect((await post("/compat/api/word/checkin")).data).toMatchObject({
    checked_in: true,
    total_xp_awarded: 10,
  });
  later(DAY);
  // On the 1st where the learner is.
  expect((await post("/compat/api/word/checkin")).data).toMatchObject({ bonus_xp_awarded: 5 });
  expect(await get(TODAY)).toMatchObject({ dayKey: "2027-04-01", checkedToday: true, streakDays: 2 });
  expect((await get(`${CALENDAR}?year=2027&month=4`)).data).toMatchObject({
    checked_dates: ["2027-04-01"],
    current_streak_days: 2,
    already_checked_today: true,
    can_checkin_today: false,
  });
  expect(await get(PROFILE)).toMatchObject({ currentStreakDays: 2, xpTotal: 25 });
  expect((await post("/compat/api/word/checkin")).data).toMatchObject({
    checked_in: false,
    already_checked: true,
  });
  expect((await get(LEDGER)).items.map(({ eventType }: { eventType: string }) => eventType)).toEqual([
    "checkin_xp_bonus",
    "checkin_xp_base",
    "checkin_xp_base",
  ]);
});
