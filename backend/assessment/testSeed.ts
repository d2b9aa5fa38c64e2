import { type Moment, pastOf, readPast } from "../past";
import type { Account, World } from "../world";
import { currentPart, type Parts, startReadingTest, submitPart } from "./readingTest";
import { chance } from "./scoring";
import { type OpenTest, openTest, testsOf } from "./tests";
import { type Answer, type Round, startVocabTest, submitWords, wordCalled } from "./vocabTest";

/** Somebody goes through the whole vocabulary test. */
export function takeVocabTest(
  world: World,
  account: Account,
  reply: (word: { difficulty: number; isPseudo: boolean }) => Omit<Answer, "itemId">,
) {
  let round: ReturnType<typeof startVocabTest> | undefined = startVocabTest(world, account);
  while (round) {
    const answers: Answer[] = round.items.map(({ itemId }) => ({ itemId, ...reply(wordCalled(itemId)) }));
    const test: OpenTest<Round> = openTest<Round>(account, "vocab", round.sessionId);
    round = submitWords(world, account, test, answers).next;
  }
}

/** The same for reading; of each part the learner has so many right. */
export function takeReadingTest(
  world: World,
  account: Account,
  rightOf: (part: { difficulty: number; total: number; luck: number }) => number,
) {
  let shown: ReturnType<typeof startReadingTest> | undefined = startReadingTest(world, account);
  while (shown) {
    const test: OpenTest<Parts> = openTest<Parts>(account, "reading", shown.sessionId);
    const part = currentPart(test.state);
    const isGapText = part.kind === "ctest";
    const right = rightOf({
      difficulty: part.difficulty,
      total: part.answers.length,
      luck: isGapText ? 0 : 0.25,
    });
    const answers = part.answers.map((answer, place) =>
      place < right ? [answer].flat()[0] : isGapText ? "" : (Number(answer) + 1) % 4,
    );
    const body = isGapText ? { gapAnswers: answers } : { choiceAnswers: answers, readingMs: 95_000 };
    shown = submitPart(world, account, test, body).next;
  }
}

const takes = {
  vocab: (world: World, account: Account, level: number) =>
    takeVocabTest(world, account, ({ difficulty, isPseudo }) => {
      const known = !isPseudo && difficulty < level;
      return { known, initialKnown: known };
    }),
  reading: (world: World, account: Account, level: number) =>
    takeReadingTest(world, account, ({ difficulty, total }) => Math.round(chance(level, difficulty) * total)),
};

/** What came out when the demo learner was tested before. */
export function seedTests(world: World, account: Account) {
  const { at } = pastOf(world, account);
  for (const { kind, level, ...when } of readPast("tests") as (Moment & {
    kind: keyof typeof takes;
    level: number;
  })[]) {
    takes[kind](world, account, level);
    const test = testsOf(account).tests.at(-1);
    const completedAt = at(when);
    Object.assign(test ?? {}, { createdAt: completedAt, completedAt });
    Object.assign(test?.result ?? {}, { completedAt });
  }
}
