import type { FastifyInstance } from "fastify";
import { changePreferences } from "../articles/feedPreferences";
import { countWords, once, readContent } from "../library";
import { fields, Refusal } from "../replies";
import { currentSpace } from "../settings/learningSpaces";
import type { Account, World } from "../world";
import { type Answers, type Band, estimate, learn, readBand, start } from "./scoring";
import {
  beginTest,
  completeTest,
  type EarlierLevel,
  earlierLevel,
  handIn,
  latestTest,
  type OpenTest,
  pickNear,
} from "./tests";

interface GapText {
  id: string;
  band: Band;
  difficulty: number;
  kind: "ctest";
  gapCount: number;
  segments: { text?: string; gap?: { index: number; prefix: string; blankLen: number } }[];
  /** For each gap the endings that count. */
  answers: string[][];
}

interface Passage {
  id: string;
  band: Band;
  difficulty: number;
  kind: "passage";
  passageText: string;
  questions: { q: string; options: string[] }[];
  /** the places of the right options */
  answers: number[];
  types: string[];
}

export interface Parts {
  /** What was known of the learner before. */
  from?: EarlierLevel;
  /** the id of what is being read */
  current: string;
  done: (Answers & { band: Band })[];
  /** Something was filled in or chosen. */
  isTaken?: boolean;
}

const GAP_TEXTS = 3;
/** The third text is left out when the second one has made it so clear. */
const CLEAR = 0.7;
/** The gaps of a text hang together. */
const GAP_WEIGHT = 0.6;
const LUCK = 0.25;
/** Nobody reads faster. Whoever went on at once has not read. */
const FASTEST_READER = 700;

const gapTexts = once(() => JSON.parse(readContent("tests", "gapTexts.json")) as GapText[]);
const passages = once(() => JSON.parse(readContent("tests", "passages.json")) as Passage[]);
export const currentPart = ({ current }: Parts) =>
  [...gapTexts(), ...passages()].find(({ id }) => id === current) as GapText | Passage;

const estimateOf = ({ from, done }: Parts) =>
  estimate(done.reduce(learn, from ? start(from.band, from.spread) : start()));

function partAnswer({ id: sessionId, state }: OpenTest<Parts>) {
  const part = currentPart(state);
  const { kind } = part;
  const shown =
    part.kind === "ctest"
      ? { gapCount: part.gapCount, segments: part.segments }
      : { passageText: part.passageText, questions: part.questions };
  return { sessionId, stage: state.done.length + 1, kind, ...shown };
}

export function startReadingTest(world: World, account: Account, selfBand?: Band) {
  const from = earlierLevel(account, "reading", "vocab", selfBand);
  const state: Parts = { from, current: "", done: [] };
  state.current = pickNear(account, gapTexts(), estimateOf(state).level).id;
  return partAnswer(beginTest(world, account, "reading", state));
}

/** The ending counts, and so does the whole word. */
const isFilled = (typed: unknown, prefix: string, endings: string[]) =>
  endings.some((ending) =>
    [ending, prefix + ending].includes(
      String(typed ?? "")
        .trim()
        .toLowerCase()
        .replaceAll("’", "'"),
    ),
  );

export function submitPart(
  world: World,
  account: Account,
  test: OpenTest<Parts>,
  { gapAnswers, choiceAnswers, readingMs }: Record<string, unknown>,
) {
  const { state } = test;
  const part = currentPart(state);
  const given = part.kind === "ctest" ? gapAnswers : choiceAnswers;
  if (!Array.isArray(given)) {
    throw new Refusal("These are not the answers to this part.", "这不是本部分的答案。", { status: 409 });
  }
  const { band, difficulty, answers } = part;
  const total = answers.length;
  if (part.kind === "ctest") {
    const gaps = part.segments.flatMap(({ gap }) => gap ?? []);
    const right = gaps.filter(({ index, prefix }) =>
      isFilled(given[index], prefix, part.answers[index] ?? []),
    ).length;
    state.isTaken ||= given.some((typed) => String(typed ?? "").trim());
    state.done.push({ band, difficulty, right, total, weight: GAP_WEIGHT });
    const { level, certainty } = estimateOf(state);
    const isClear = state.done.length === GAP_TEXTS - 1 && certainty >= CLEAR;
    const pool = state.done.length < GAP_TEXTS && !isClear ? gapTexts() : passages();
    state.current = pickNear<GapText | Passage>(account, pool, level).id;
    return { done: false, next: partAnswer(test) };
  }

  state.isTaken ||= given.some((choice) => Number(choice) >= 0);
  if (!state.isTaken) {
    // The clock has handed in one part after the other. Whoever comes back now is asked about this one alone.
    state.done = [];
    throw new Refusal(
      "You have not answered anything yet, so your level is still unknown. Answer the questions when you are ready.",
      "你还没有作答，所以暂时无法判断你的水平。准备好后再回答这些问题吧。",
      { status: 409 },
    );
  }

  const ctest = state.done.map(({ band, right, total }) => ({ band, correct: right, total }));
  const types = part.types.map((type, place) => ({ type, correct: given[place] === part.answers[place] }));
  const correct = types.filter((one) => one.correct).length;
  state.done.push({ band, difficulty, right: correct, total, luck: LUCK });
  const wpm = Math.round(countWords(part.passageText) / (Number(readingMs) / 60_000));
  const reached = estimateOf(state).band;
  const report = completeTest(world, test, reached, {
    band: reached,
    wpm: wpm <= FASTEST_READER ? wpm : 0,
    ctest,
    passage: { band, correct, total, types },
  });
  return { done: true, report };
}

/** Texts with gaps, harder or easier by what was filled in, and then a passage with questions. */
export function readingTestArea(app: FastifyInstance, world: World) {
  app.post("/api/front/assessment/v1/reading/start", (request) =>
    startReadingTest(world, world.signedIn(request), readBand(fields(request).selfBand)),
  );

  app.post("/api/front/assessment/v1/reading/submit", (request) =>
    handIn<Parts>(world, request, "reading", (account, test, body) => {
      const answer = submitPart(world, account, test, body);
      // Articles are picked for the level that somebody reads at.
      const level = latestTest(account, "reading")?.band;
      if (answer.done && level) {
        changePreferences(world, account, { preferredArticleLevel: level });
        currentSpace(world, account).preferred_article_level = level;
      }
      return answer;
    }),
  );
}
