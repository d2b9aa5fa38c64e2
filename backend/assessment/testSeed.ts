import { LEVELS } from "../library";
import { type Moment, pastOf, readPast } from "../past";
import { wordsOf } from "../talks/spokenWords";
import type { Account, World } from "../world";
import { currentClips, startListeningTest, submitClips } from "./listeningTest";
import { currentPart, type Parts, startReadingTest, submitPart } from "./readingTest";
import { chance } from "./scoring";
import { scoreSpeaking } from "./speakingScore";
import { pickTask } from "./speakingTest";
import { beginTest, completeTest, type OpenTest, openTest, testsOf } from "./tests";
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

/** The same for listening: so many questions, or words of a dictation. */
export function takeListeningTest(
  world: World,
  account: Account,
  rightOf: (clip: { difficulty: number; total: number; luck: number }) => number,
) {
  const test = startListeningTest(world, account);
  for (let isOver = false; !isOver; ) {
    const clips = currentClips(test.state);
    const choiceAnswers = clips.flatMap(({ difficulty, answers = [] }) => {
      const right = rightOf({ difficulty, total: answers.length, luck: 0.25 });
      return answers.map((answer, place) => (place < right ? answer : -1));
    });
    const dictationTexts = clips.map(({ difficulty, lines }) => {
      const words = lines
        .map(({ text }) => text)
        .join(" ")
        .split(" ");
      return words.slice(0, rightOf({ difficulty, total: words.length, luck: 0 })).join(" ");
    });
    isOver = submitClips(world, account, test, { choiceAnswers, dictationTexts }) !== undefined;
  }
}

/** Says what somebody at a level would say. */
function takeSpeakingTest(world: World, account: Account, level: number) {
  const task = pickTask(account);
  const { example: transcript = "" } = task.levels[LEVELS[Math.floor(level)] ?? "a1"] ?? {};
  const words = wordsOf(transcript);
  const spoken = { transcript, words, minutes: words.length / (70 + 15 * level) };
  const { band, ...result } = scoreSpeaking(task, spoken, true);
  completeTest(world, beginTest(world, account, "speaking", {}), band, { band, ...result });
}

const takes = {
  vocab: (world: World, account: Account, level: number) =>
    takeVocabTest(world, account, ({ difficulty, isPseudo }) => {
      const known = !isPseudo && difficulty < level;
      return { known, initialKnown: known };
    }),
  listening: (world: World, account: Account, level: number) =>
    takeListeningTest(world, account, ({ difficulty, total }) =>
      Math.round(chance(level, difficulty) * total),
    ),
  speaking: takeSpeakingTest,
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
