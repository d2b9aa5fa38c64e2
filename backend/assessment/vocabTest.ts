import { createHash } from "node:crypto";
import type { FastifyInstance } from "fastify";
import { actOnce } from "../actOnce";
import { definitionOf } from "../dictionary/dictionary";
import { phoneticsOf } from "../dictionary/phonetics";
import { once, readContent } from "../library";
import { earn } from "../progress/day";
import { fields, Refusal, record, text } from "../replies";
import { currentSpace } from "../settings/learningSpaces";
import { changeSettings } from "../settings/settings";
import { findKnown, keepWord, knownWords, type Status } from "../words/wordShelf";
import type { Account, World } from "../world";
import { estimate, learnWords, vocabularyAt } from "./scoring";
import { beginTest, completeTest, handIn, type OpenTest, openTest, pickNear, testsOf } from "./tests";

interface AskedWord {
  id: string;
  word: string;
  /** 0 for a made-up word */
  difficulty: number;
  isPseudo: boolean;
  /** in Chinese */
  definition: string;
}

export interface Answer {
  itemId: string;
  known: boolean;
  initialKnown: boolean;
}

export interface Round {
  stage: number;
  asked: string[];
  answers: Answer[];
}

/** The test promises to take two minutes. */
const ROUNDS = 3;
const WORDS_A_ROUND = 11;
const MADE_UP_A_ROUND = 3;
/** How far from the learner's level a round goes. The first one goes everywhere. */
const REACH = [3, 0.7, 0.6];
/** The third round is left out when the second one has made it so clear. */
const CLEAR = 0.7;
/** Somebody who says "Know" too often tells more with a "Don't know", and most with one to an easy word. */
const EASIER = 1.3;
/** The first words of a round bring their meanings along, so that it begins without a wait. */
const MEANINGS_AHEAD = 5;
/** Words further above the learner's level are no use to somebody who wants to learn. */
const WITHIN_REACH = 1.5;

const realWords = once(() =>
  JSON.parse(readContent("tests", "words.json")).map(
    ({ itemId, ...word }: AskedWord & { itemId: string }): AskedWord => ({
      ...word,
      id: itemId,
      isPseudo: false,
    }),
  ),
) as () => AskedWord[];

const madeUpWords = once(() =>
  JSON.parse(readContent("tests", "madeUpWords.json")).map(
    ({ itemId, word }: { itemId: string; word: string }): AskedWord => ({
      id: itemId,
      word,
      difficulty: 0,
      isPseudo: true,
      definition: "",
    }),
  ),
) as () => AskedWord[];

const wordsById = once(() => new Map([...realWords(), ...madeUpWords()].map((word) => [word.id, word])));

export function wordCalled(id: string): AskedWord {
  const word = wordsById().get(id);
  if (!word) throw new Refusal("This word was not asked.", "没有问过这个词。", { status: 404 });
  return word;
}

/** Words from the bottom of the reach to its top, with made-up ones among them. */
function drawRound(account: Account, stage: number, level: number): string[] {
  const reach = REACH[stage - 1] ?? 1;
  const real = Array.from({ length: WORDS_A_ROUND }, (_, place) => {
    const share = (place + 0.5) / WORDS_A_ROUND;
    return pickNear(account, realWords(), level - reach + share * 2 * reach).id;
  });
  const madeUp = Array.from({ length: MADE_UP_A_ROUND }, () => pickNear(account, madeUpWords(), 0).id);
  return [...real, ...madeUp].sort((a, b) => scattered(a).localeCompare(scattered(b)));
}

const scattered = (id: string) => createHash("md5").update(id).digest("hex");

function reveal(world: World, account: Account, { word, isPseudo, definition }: AskedWord) {
  if (isPseudo) return { isPseudo, definition };
  const { support_locale } = currentSpace(world, account);
  const meaning = support_locale.startsWith("zh") ? definition : definitionOf(word, support_locale);
  return { isPseudo, definition: meaning, phonetic: phoneticsOf(word) };
}

function roundAnswer(world: World, account: Account, { id, state: { stage, asked } }: OpenTest<Round>) {
  return {
    sessionId: id,
    stage,
    totalStages: ROUNDS,
    items: asked.map((itemId, place) => {
      const item = wordCalled(itemId);
      const meaning = place < MEANINGS_AHEAD ? reveal(world, account, item) : undefined;
      return { itemId, word: item.word, reveal: meaning };
    }),
  };
}

export function startVocabTest(world: World, account: Account) {
  const middle = 3;
  const asked = drawRound(account, 1, middle);
  return roundAnswer(world, account, beginTest(world, account, "vocab", { stage: 1, asked, answers: [] }));
}

export function submitWords(world: World, account: Account, test: OpenTest<Round>, given: Answer[]) {
  const { state } = test;
  if (given.map(({ itemId }) => itemId).join() !== state.asked.join()) {
    throw new Refusal("These are not the words of this round.", "这不是本轮的单词。", { status: 409 });
  }
  state.answers.push(...given);
  const answers = state.answers.map((answer) => ({ ...wordCalled(answer.itemId), ...answer }));
  const result = estimate(learnWords(answers));
  const bluffs = answers.some(({ isPseudo, initialKnown }) => isPseudo && initialKnown);
  const isClear = state.stage === ROUNDS - 1 && !bluffs && result.certainty >= CLEAR;
  if (state.stage < ROUNDS && !isClear) {
    state.stage += 1;
    state.asked = drawRound(account, state.stage, result.level - (bluffs ? EASIER : 0));
    return { done: false, next: roundAnswer(world, account, test) };
  }

  const real = answers.filter(
    ({ isPseudo, difficulty }) => !isPseudo && difficulty < result.level + WITHIN_REACH,
  );
  const wordsThat = (known: boolean) => real.filter((one) => one.known === known).map(({ word }) => word);
  const report = completeTest(world, test, result.band, {
    sessionId: test.id,
    band: result.band,
    ...vocabularyAt(result.level),
    pseudoFlagged: answers.filter(({ isPseudo, known }) => isPseudo && known).length,
    knownWords: wordsThat(true),
    learningWords: wordsThat(false),
  });
  return { done: true, report };
}

const readAnswer = (sent: unknown): Answer => {
  const { itemId, known, initialKnown } = record(sent);
  return { itemId: text(itemId), known: known === true, initialKnown: initialKnown === true };
};
const listOf = (sent: unknown): unknown[] => (Array.isArray(sent) ? sent : []);

/** How many words quickly said to be known are, by level, and a few that do not exist. */
export function vocabTestArea(app: FastifyInstance, world: World) {
  app.post("/api/front/assessment/v1/vocab/start", (request) =>
    startVocabTest(world, world.signedIn(request)),
  );

  app.post("/api/front/assessment/v1/vocab/reveal", (request) => {
    const account = world.signedIn(request);
    const { sessionId, itemId } = fields(request);
    const { state } = openTest<Round>(account, "vocab", sessionId);
    const item = wordCalled(state.asked.find((id) => id === itemId) ?? "");
    return { itemId, word: item.word, ...reveal(world, account, item) };
  });

  app.post("/api/front/assessment/v1/vocab/submit", (request) =>
    handIn<Round>(world, request, "vocab", (account, test, { answers }) =>
      submitWords(world, account, test, listOf(answers).map(readAnswer)),
    ),
  );

  app.post("/api/front/assessment/v1/vocab/confirm", (request) => {
    const account = world.signedIn(request);
    return actOnce(request, account, () => takeOver(world, account, fields(request)));
  });
}

/** What the learner chose from a report becomes theirs. Counts the words that were not so before. */
function takeOver(world: World, account: Account, choice: Record<string, unknown>) {
  const { sessionId, applyBand, familiarWords, learningWords } = choice;
  const test = testsOf(account).tests.find(({ id, kind }) => id === sessionId && kind === "vocab");
  if (!test?.band) throw new Refusal("There is no such test.", "没有这次测试。", { status: 404 });

  const known = knownWords(world, account);
  const keep = (words: unknown, status: Status) =>
    listOf(words)
      .map(text)
      .filter((word) => {
        const before = findKnown(known, word)?.status;
        const isNew = keepWord(world, account, word, status)?.status === status && before !== status;
        if (isNew && status === "learning") earn(world, account, "gam_word_marked", { of: word });
        return isNew;
      }).length;
  const addedFamiliar = keep(familiarWords, "familiar");
  const addedLearning = keep(learningWords, "learning");
  const appliedBand = applyBand === true ? test.band : "";
  if (appliedBand) changeSettings(world, account, { proficiencyLevel: appliedBand });
  return { addedFamiliar, addedLearning, appliedBand };
}
