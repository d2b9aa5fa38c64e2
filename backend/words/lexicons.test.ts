import { openBackend } from "../testClient";

const { ask, signIn, world } = openBackend();
const DAY = 24 * 60 * 60 * 1000;
let token = "";

const get = async (path: string) => (await ask("GET", `/compat/api${path}`, { token })).body.data;
const set = (list: object[]) => ask("POST", "/compat/api/user/lexicons/update", { token, body: { list } });
const release = async (lexiconId: number, count?: number) =>
  (await ask("POST", "/api/front/lexicon/v1/release-new-words", { token, body: { lexiconId, count } })).body;
const count = async (id: number, status: string) =>
  (await get(`/lexicons/${id}/words?status=${status}&limit=0`)).total;

interface Listed {
  id: number;
  word: string;
  word_count: number;
}

let everyday = 0;
let travel = 0;

beforeEach(async () => {
  token = await signIn(`learner${world.nextId()}@selvano.test`);
  const { list } = await get("/lexicons");
  [everyday = 0, travel = 0] = list.slice(1).map(({ id }: Listed) => id);
  expect(list.some(({ word_count }: Listed) => word_count > 100)).toBe(true);
});

test("new words come day by day, up to the limit", async () => {
  await set([{ lexicon_id: everyday, enabled: true, review_enabled: true, daily_new_word_limit: 5 }]);
  const option = async () =>
    (await get("/lexicons/review-options")).lexicons.find(
      ({ lexicon_id }: { lexicon_id: number }) => lexicon_id === everyday,
    );
  expect(await option()).toMatchObject({
    today_due_count: 0,
    remaining_cap: 5,
    task_status: "waiting_new_words",
  });
  expect(await release(everyday, 3)).toMatchObject({ releasedCount: 3, remainingCap: 2, capReached: false });
  expect(await release(everyday)).toMatchObject({
    releasedCount: 2,
    todayReleasedTotal: 5,
    capReached: true,
  });
  expect(await release(everyday)).toMatchObject({ releasedCount: 0, capReached: true });
  expect(await option()).toMatchObject({ today_due_count: 5, remaining_cap: 0, task_status: "in_progress" });
  expect(await count(everyday, "learning")).toBe(5);

  world.setClock(world.now() + DAY);
  expect(await release(everyday)).toMatchObject({ releasedCount: 5, todayReleasedTotal: 5 });
  world.setClock(null);
});

test("a word that was forgotten is still to be reviewed today, and counts once", async () => {
  await set([{ lexicon_id: everyday, enabled: true, review_enabled: true, daily_new_word_limit: 2 }]);
  const { words } = await release(everyday, 2);
  const review = async (result: string) => {
    const body = { result: { list: [{ word: words[0].word, result }] } };
    await ask("POST", "/compat/api/word/review/finish", { token, body });
    const { lexicons } = await get("/lexicons/review-options");
    const { total_required, total_completed } = lexicons.find(
      ({ lexicon_id }: { lexicon_id: number }) => lexicon_id === everyday,
    );
    return [total_completed, total_required];
  };
  expect(await review("forgot")).toEqual([0, 2]);
  // A text that was read through brings none of them into the learner's own wordbook.
  const read = { words: [words[0].word], status: "familiar" };
  await ask("POST", "/compat/api/word/add", { token, body: read });
  expect(await get("/word/list?status=learning")).toMatchObject({ total: 0 });
  expect(await review("remembered")).toEqual([1, 2]);

  // Texts tell the learner that it is one of theirs.
  const body = { content: `Here it is: ${words[0].word}.` };
  const { data } = (await ask("POST", "/compat/api/vocabulary/article-learning-words", { token, body })).body;
  expect(data.words).toMatchObject([{ word: words[0].word, status: "learning" }]);
});

test("the day counts what is repeated and what is new, and the growth shows on its day", async () => {
  await set([{ lexicon_id: everyday, enabled: true, review_enabled: true, daily_new_word_limit: 3 }]);
  const remember = (words: { word: string }[]) => {
    const list = words.map(({ word }) => ({ word, result: "remembered" }));
    return ask("POST", "/compat/api/word/review/finish", { token, body: { result: { list } } });
  };
  const state = async () =>
    (await get("/lexicons/review-options")).lexicons.find(
      ({ lexicon_id }: { lexicon_id: number }) => lexicon_id === everyday,
    );
  await remember((await release(everyday)).words);
  expect(await state()).toMatchObject({ total_required: 3, total_completed: 3, task_status: "completed" });

  world.setClock(world.now() + DAY);
  expect(await state()).toMatchObject({
    today_due_count: 3,
    today_required_count: 3,
    completed_count: 0,
    new_words_goal: 3,
    new_words_completed: 0,
    total_required: 6,
    total_completed: 0,
    task_status: "in_progress",
  });
  const due = await get(`/lexicons/${everyday}/words?status=learning&limit=50`);
  await remember(due.list);
  expect(await state()).toMatchObject({
    today_due_count: 3,
    completed_count: 3,
    total_completed: 3,
    task_status: "waiting_new_words",
  });
  await release(everyday, 1);
  const path = `/api/front/gamification/v1/lexicon-growth-trend?lexiconId=${everyday}`;
  const { points, hasEnoughData } = (await ask("GET", path, { token })).body;
  expect(points.map(({ knownGain }: { knownGain: number }) => knownGain)).toEqual([0, 0, 0, 0, 0, 3, 1]);
  expect(hasEnoughData).toBe(true);
  world.setClock(null);
});

test("a wordbook keeps its own sources of examples", async () => {
  const path = "/api/front/review/v1/example-sources";
  const read = async (lexiconId: number) =>
    (await ask("GET", `${path}?lexiconId=${lexiconId}`, { token })).body;
  const names = ({ sources }: { sources: { sourceName: string }[] }) =>
    sources.map(({ sourceName }) => sourceName);
  const before = await read(everyday);
  const order = names(before).toReversed();
  await ask("PUT", path, { token, body: { lexiconId: everyday, order } });
  await ask("PUT", path, { token, body: { lexiconId: everyday, mode: "corpus_first" } });
  const after = await read(everyday);
  expect(after).toMatchObject({ mode: "corpus_first", showDedicatedExamples: true });
  expect(names(after)).toEqual(order);
  expect(await read(travel)).toMatchObject({ mode: "ai_first", sources: before.sources });
});

test("the words of a wordbook come in pages and in every order", async () => {
  const page = async (sort: string, offset = 0) =>
    (
      await get(`/lexicons/${everyday}/words?status=not_started&offset=${offset}&limit=50&sort=${sort}`)
    ).list.map(({ word }: Listed) => word);
  const [ascending, descending] = [await page("alpha_asc"), await page("alpha_desc")];
  expect(ascending).toHaveLength(50);
  expect(ascending).toEqual(ascending.toSorted((a: string, b: string) => a.localeCompare(b)));
  expect(descending[0] > ascending[0]).toBe(true);
  expect(await page("alpha_asc", 50)).not.toEqual(expect.arrayContaining([ascending[49]]));
});

test("where wordbooks overlap, both are named, the more important first", async () => {
  const chosen = { enabled: true, highlight_enabled: true };
  await set([
    { lexicon_id: everyday, priority: 3, ...chosen },
    { lexicon_id: travel, priority: 2, ...chosen, color_override: "#ABCDEF" },
  ]);
  const body = { content: "Two suitcases are in the kitchen." };
  const answer = await ask("POST", "/compat/api/vocabulary/article-learning-words", { token, body });
  expect(answer.body.data.wordbooks).toMatchObject([
    { color: "#ABCDEF", hits: [{ word: "suitcases" }] },
    { hits: [{ word: "kitchen" }, { word: "suitcases" }] },
  ]);
});
