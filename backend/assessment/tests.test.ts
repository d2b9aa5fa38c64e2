import { openBackend } from "../testClient";
import type { Account, World } from "../world";
import { currentPart, type Parts } from "./readingTest";
import { chance } from "./scoring";
import { takeListeningTest, takeReadingTest, takeVocabTest } from "./testSeed";
import { beginTest, completeTest, latestTest, openTest } from "./tests";

const BANDS = ["a1", "a2", "b1", "b2", "c1", "c2"];
const LEARNERS = 20;

/** The same luck in every run. */
function dice(seed: number) {
  let state = seed;
  return () => {
    state = (state * 48_271) % 2_147_483_647;
    return state / 2_147_483_647;
  };
}

type Take = (world: World, account: Account, level: number, roll: () => number) => void;

/** `bluffs` is how often somebody says "Know" without knowing. */
const vocab =
  (bluffs: number): Take =>
  (world, account, level, roll) =>
    takeVocabTest(world, account, ({ difficulty, isPseudo }) => {
      const knows = !isPseudo && roll() < chance(level, difficulty);
      const known = knows || roll() < bluffs;
      return { known, initialKnown: known };
    });

const questions =
  (takeTest: typeof takeReadingTest): Take =>
  (world, account, level, roll) =>
    takeTest(world, account, ({ difficulty, total, luck }) => {
      const hit = luck + (1 - luck) * chance(level, difficulty);
      return Array.from({ length: total }, roll).filter((one) => one < hit).length;
    });
const reading = questions(takeReadingTest);
const listening = questions(takeListeningTest);

describe("a level test finds the level of", () => {
  test.each([
    { who: "honest people, by their words", kind: "vocab", take: vocab(0), rightAtLeast: 0.75, highest: 1 },
    { who: "people who read", kind: "reading", take: reading, rightAtLeast: 0.75, highest: 1 },
    { who: "people who bluff now and then", kind: "vocab", take: vocab(0.4), rightAtLeast: 0.5, highest: 1 },
    { who: "nobody who knows everything", kind: "vocab", take: vocab(1), rightAtLeast: 0, highest: 0 },
  ] as const)("$who", ({ kind, take, rightAtLeast, highest }) => {
    const { world } = openBackend();
    const roll = dice(11);
    const off = BANDS.flatMap((band, place) =>
      Array.from({ length: LEARNERS }, (_, number) => {
        const account = world.addAccount(`email:${band}${number}@selvano.test`, "");
        // A band reaches half a step to both sides of its middle.
        take(world, account, place + 0.75 + roll() * 0.5, roll);
        return BANDS.indexOf(latestTest(account, kind)?.band ?? "") - place;
      }),
    );
    expect(off.filter((steps) => steps === 0).length / off.length).toBeGreaterThanOrEqual(rightAtLeast);
    // One in sixty may be lucky.
    const tooHigh = off.filter((steps) => steps > highest);
    expect(tooHigh.length / off.length).toBeLessThanOrEqual(1 / 60);
  });
});

test.each([
  { skill: "listening", level: "a2", other: "reading", known: "c1", take: listening },
  { skill: "listening", level: "b2", other: "reading", known: "a1", take: listening },
  { skill: "reading", level: "b2", other: "vocab", known: "a1", take: reading },
] as const)("$skill at $level is found where $other is at $known", ({ skill, level, other, known, take }) => {
  const { world } = openBackend();
  const roll = dice(11);
  const found = Array.from({ length: LEARNERS }, (_, number) => {
    const account = world.addAccount(`email:${number}@selvano.test`, "");
    completeTest(world, beginTest(world, account, other, {}), known, {});
    take(world, account, BANDS.indexOf(level) + 0.75 + roll() * 0.5, roll);
    return latestTest(account, skill)?.band;
  });
  expect(found.filter((band) => band === level).length / LEARNERS).toBeGreaterThanOrEqual(0.75);
});

const PATH = "/api/front/assessment/v1";

test("a second test asks other things, and an answer that was lost comes again", async () => {
  const { ask, signIn } = openBackend();
  const token = await signIn("ren@selvano.test");
  const post = async (path: string, body: object, key?: string) =>
    (await ask("POST", `${PATH}/${path}`, { body, token, headers: key ? { "idempotency-key": key } : {} }))
      .body;

  const asked = new Set<string>();
  for (const attempt of ["first", "second"]) {
    let round = await post("vocab/start", {});
    while (round) {
      const { sessionId, stage, items } = round;
      for (const { itemId } of items) {
        expect(asked).not.toContain(itemId);
        asked.add(itemId);
      }
      const answers = items.map(({ itemId }: { itemId: string }) => ({
        itemId,
        known: false,
        initialKnown: false,
      }));
      const key = `${attempt} ${stage}`;
      const answer = await post("vocab/submit", { sessionId, answers }, key);
      expect(await post("vocab/submit", { sessionId, answers }, key)).toEqual(answer);
      round = answer.next;
    }
  }
  const history = await ask("GET", `${PATH}/history?kind=vocab`, { token });
  expect(history.body.items).toMatchObject([
    { status: "completed", band: "a1" },
    { status: "completed", band: "a1" },
  ]);
});

test("a report changes just what the learner takes over", async () => {
  // The task of collecting words is not offered every day.
  const { ask, signIn } = openBackend("2026-12-24T12:00:00Z");
  const token = await signIn("mei@selvano.test");
  const { items } = (await ask("GET", `${PATH}/history?kind=vocab`, { token })).body;
  const { sessionId } = items[0];
  const { result } = (await ask("GET", `${PATH}/sessions/${sessionId}`, { token })).body;
  const level = async () =>
    (await ask("GET", "/compat/api/v1/user/settings", { token })).body.data.settings.proficiency_level;
  const before = await level();
  const [word] = result.learningWords;
  const confirm = async (choice: object) =>
    (
      await ask("POST", `${PATH}/vocab/confirm`, {
        token,
        body: { sessionId, applyBand: false, familiarWords: [], learningWords: [], ...choice },
      })
    ).body;

  const added = async () =>
    (await ask("GET", "/api/front/gamification/v1/today", { token })).body.tasks.find(
      ({ type }: { type: string }) => type === "word_mark",
    )?.progress;
  const addedBefore = await added();
  expect(await confirm({ learningWords: [word] })).toEqual({
    addedFamiliar: 0,
    addedLearning: 1,
    appliedBand: "",
  });
  expect(await confirm({ learningWords: [word] })).toMatchObject({ addedLearning: 0 });
  expect(await added()).toBe(addedBefore + 1);
  expect(await level()).toBe(before);
  expect(await confirm({ applyBand: true })).toMatchObject({ appliedBand: result.band });
  expect(await level()).toBe(result.band);
});

test("a reading test that nobody took says nothing, and whoever comes back can still take its last part", async () => {
  const { ask, signIn, world } = openBackend();
  const token = await signIn("ren@selvano.test");
  const level = async () =>
    (await ask("GET", "/compat/api/v1/user/settings", { token })).body.data.settings.preferred_article_level;
  const before = await level();
  let { body: part } = await ask("POST", `${PATH}/reading/start`, { token, body: { selfBand: "b2" } });
  const submit = (answers: object) =>
    ask("POST", `${PATH}/reading/submit`, { token, body: { sessionId: part.sessionId, ...answers } });
  while (part.kind === "ctest")
    part = (await submit({ gapAnswers: Array(part.gapCount).fill("") })).body.next;
  const choose = (choiceAnswers: unknown[]) => submit({ choiceAnswers, readingMs: 160_000 });
  expect((await choose(part.questions.map(() => -1))).status).toBe(409);
  expect((await ask("GET", `${PATH}/history?kind=reading`, { token })).body.items).toEqual([]);
  expect(await level()).toBe(before);
  const ren = world.findAccount("email:ren@selvano.test") as Account;
  const { answers } = currentPart(openTest<Parts>(ren, "reading", part.sessionId).state);
  expect((await choose(answers)).body.report).toMatchObject({ band: "b1", ctest: [] });
});
