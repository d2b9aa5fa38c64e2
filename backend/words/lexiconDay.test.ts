import { openBackend } from "../testClient";

/** A learner in Shanghai, on the first of March at noon. */
async function openDay() {
  const { world, ask, signIn } = openBackend();
  const setTime = (time: string) => world.setClock(Date.parse(`${time}+08:00`));
  setTime("2027-03-01T12:00:00");
  const token = await signIn("new@selvano.test");
  const headers = { "x-user-timezone": "Asia/Shanghai" };
  const get = async (url: string) => (await ask("GET", url, { token, headers })).body;
  const post = async (url: string, body = {}) => (await ask("POST", url, { token, headers, body })).body;
  const add = (word: string) => post("/compat/api/word/add", { words: [word], status: "learning" });
  const remember = async (word: string) =>
    (await post("/compat/api/word/review/finish", { result: { list: [{ word, result: "remembered" }] } }))
      .data;
  const today = async () => {
    const { tasks, streakDays } = await get("/api/front/gamification/v1/today");
    const task = tasks.find(({ type }: { type: string }) => type === "lexicon");
    const calendar = (await get("/compat/api/v1/user/gamification/checkin-calendar")).data;
    const { lexicons } = (await get("/compat/api/lexicons/review-options")).data;
    const sum = (count: string) => lexicons.reduce((all: number, one: never) => all + one[count], 0);
    return {
      home: task && [task.progress, task.target, task.lexiconId],
      calendar: [calendar.completed_for_checkin, calendar.required_for_checkin],
      wordbooks: [sum("total_completed"), sum("total_required")],
      streakDays,
    };
  };
  return { get, post, add, remember, today, setTime };
}

test("the chosen wordbook comes first, every screen has one number, and the last answer checks in", async () => {
  const { post, add, remember, today, setTime } = await openDay();
  await add("kite");
  await post("/api/front/assessment/v1/guide/confirm", { lexiconId: 102, dailyGoal: 2, voiceMode: "skip" });
  const state = (done: number, lexiconId: number, streakDays: number) => ({
    home: [done, 3, lexiconId],
    calendar: [done, 3],
    wordbooks: [done, 3],
    streakDays,
  });
  expect(await today()).toEqual(state(0, 102, 0));
  const { words } = await post("/api/front/lexicon/v1/release-new-words", { lexiconId: 102 });
  for (const { word } of words) expect(await remember(word)).not.toHaveProperty("auto_checkin");
  expect(await today()).toEqual(state(2, 1, 0));
  expect((await remember("kite")).auto_checkin).toMatchObject({ checked_in: true, total_xp_awarded: 10 });
  expect(await today()).toEqual(state(3, 102, 1));

  // What is added now comes tomorrow, and so do the others: from its beginning.
  await add("mend");
  expect(await today()).toEqual(state(3, 102, 1));
  setTime("2027-03-02T00:10:00");
  expect((await today()).wordbooks).toEqual([0, 2 + 2 + 2]);
});

test("a word of two wordbooks counts once, and what is switched on or off counts at once, on every screen", async () => {
  const { post, add, today } = await openDay();
  const learn = (isLearned: boolean) =>
    post("/compat/api/user/lexicons/update", {
      list: [{ lexicon_id: 102, enabled: true, review_enabled: isLearned, daily_new_word_limit: 2 }],
    });
  const state = (required: number, lexiconId: number) => ({
    home: [0, required, lexiconId],
    calendar: [0, required],
    wordbooks: [0, required],
    streakDays: 0,
  });
  await add("kite");
  await add("journey");
  await learn(true);
  expect(await today()).toEqual(state(2 + 2, 1));
  await learn(false);
  expect(await today()).toEqual(state(2, 1));
  // Who knows them all has others to collect.
  await post("/compat/api/word/add", { words: ["kite", "journey"], status: "mastered" });
  expect(await today()).toMatchObject({ home: undefined, calendar: [0, 0] });
});

test("words that were learned in the evening are there in the morning", async () => {
  const { get, add, remember, setTime } = await openDay();
  setTime("2027-03-01T21:00:00");
  await add("kite");
  await remember("kite");
  const due = async () => (await get("/compat/api/vocabulary/review-content")).data.total_words;
  expect(await due()).toBe(0);
  setTime("2027-03-02T07:30:00");
  expect(await due()).toBe(1);
});
