import type { FastifyInstance, FastifyRequest } from "fastify";
import { fields, Refusal } from "../replies";
import { wordsOf } from "../talks/spokenWords";
import type { Account, World } from "../world";
import { clipUrl, createClips, type ListeningItem, listeningItems } from "./clips";
import { type Answers, type Band, estimate, learn, readBand, start } from "./scoring";
import {
  beginTest,
  completeTest,
  type EarlierLevel,
  earlierLevel,
  handIn,
  type OpenTest,
  pickNear,
} from "./tests";

export interface Listening {
  /** What was known of the learner before. */
  from?: EarlierLevel;
  /** the ids of the clips of this part */
  current: string[];
  done: (Answers & { band: Band; kind: ListeningItem["kind"] })[];
}

/** So far from the learner's level are the clips of each part. */
const PARTS: { kind: ListeningItem["kind"]; distances: number[] }[] = [
  { kind: "sentence", distances: [-0.8, 0, 0.8] },
  { kind: "dialogue", distances: [-0.3, 0.3] },
  { kind: "dictation", distances: [-0.3, 0.3] },
];
const LUCK = 0.25;
/** The words of a sentence help each other. */
const DICTATION_WEIGHT = 0.35;
const estimateOf = ({ from, done }: Listening) =>
  estimate(done.reduce(learn, from ? start(from.band, from.spread) : start()));

export const currentClips = ({ current }: Listening) =>
  current.flatMap((id) => listeningItems().find((item) => item.id === id) ?? []);

function draw(account: Account, state: Listening, part: number) {
  const { kind, distances } = PARTS[part] ?? { kind: "dictation", distances: [] };
  const { level } = estimateOf(state);
  const items = listeningItems().filter((item) => item.kind === kind);
  state.current = distances.map((distance) => pickNear(account, items, level + distance).id);
}

export function startListeningTest(world: World, account: Account, selfBand?: Band) {
  const from = earlierLevel(account, "listening", "reading", selfBand);
  const state: Listening = { from, current: [], done: [] };
  draw(account, state, 0);
  return beginTest(world, account, "listening", state);
}

/** How many words were written down in the right order. One wrong letter in a longer word is forgiven. */
export function wordsHeard(said: string, typed: string): number {
  const heard = wordsOf(typed);
  let row = Array.from({ length: heard.length + 1 }, () => 0);
  for (const word of wordsOf(said)) {
    const next = [0];
    for (const [place, other] of heard.entries()) {
      const isSame = word === other || (word.length > 4 && isOneLetterOff(word, other));
      next.push(Math.max(next[place] ?? 0, row[place + 1] ?? 0, (row[place] ?? 0) + Number(isSame)));
    }
    row = next;
  }
  return row.at(-1) ?? 0;
}

function isOneLetterOff(word: string, other: string): boolean {
  const [long, short] = word.length >= other.length ? [word, other] : [other, word];
  if (long.length - short.length > 1) return false;
  const at = [...long].findIndex((letter, place) => letter !== short[place]);
  return long.slice(at + 1) === short.slice(long.length === short.length ? at + 1 : at);
}

/** Gives the report after the last part. */
export function submitClips(
  world: World,
  account: Account,
  test: OpenTest<Listening>,
  { choiceAnswers, dictationTexts }: Record<string, unknown>,
): object | undefined {
  const { state } = test;
  const clips = currentClips(state);
  const part = PARTS.findIndex(({ kind }) => kind === clips[0]?.kind);
  const isDictation = clips[0]?.kind === "dictation";
  const given = isDictation ? dictationTexts : choiceAnswers;
  if (!Array.isArray(given)) {
    throw new Refusal("These are not the answers to this part.", "这不是本部分的答案。", { status: 409 });
  }
  let place = 0;
  for (const { band, kind, difficulty, lines, answers = [] } of clips) {
    const said = lines.map(({ text }) => text).join(" ");
    const mine = isDictation ? [given[place]] : given.slice(place, place + answers.length);
    place += mine.length;
    const result = isDictation
      ? {
          right: wordsHeard(said, String(mine[0] ?? "")),
          total: wordsOf(said).length,
          weight: DICTATION_WEIGHT,
        }
      : {
          right: answers.filter((answer, at) => answer === mine[at]).length,
          total: answers.length,
          luck: LUCK,
        };
    state.done.push({ band, kind, difficulty, ...result });
  }
  if (part < PARTS.length - 1) {
    draw(account, state, part + 1);
    return undefined;
  }

  const { band } = estimateOf(state);
  const ladder = state.done.map(({ right, total, ...step }) => ({
    band: step.band,
    kind: step.kind,
    correct: right,
    total,
  }));
  const sections = PARTS.map(({ kind }) => {
    const steps = ladder.filter((step) => step.kind === kind);
    const sum = (name: "correct" | "total") => steps.reduce((all, step) => all + step[name], 0);
    return { kind, correct: sum("correct"), total: sum("total") };
  });
  return completeTest(world, test, band, { band, ladder, sections });
}

/** Messages, dialogues and dictations, harder or easier by what was understood. */
export function listeningTestArea(app: FastifyInstance, world: World) {
  const { prepare } = createClips(app, world);

  function partAnswer(request: FastifyRequest, { id: sessionId, state }: OpenTest<Listening>) {
    const clips = currentClips(state);
    prepare(clips);
    const kind = clips[0]?.kind;
    return {
      sessionId,
      kind,
      stage: PARTS.findIndex((part) => part.kind === kind) + 1,
      totalStages: PARTS.length,
      questionCount: clips.reduce((sum, { questions = [] }) => sum + questions.length, 0),
      tasks: clips.map((clip) => ({
        kind: clip.kind,
        audioUrl: clipUrl(request, clip),
        questions: clip.questions ?? [],
      })),
    };
  }

  app.post("/api/front/assessment/v1/listening/start", (request) =>
    partAnswer(
      request,
      startListeningTest(world, world.signedIn(request), readBand(fields(request).selfBand)),
    ),
  );

  app.post("/api/front/assessment/v1/listening/submit", (request) =>
    handIn<Listening>(world, request, "listening", (account, test, body) => {
      const report = submitClips(world, account, test, body);
      return report ? { done: true, report } : { done: false, next: partAnswer(request, test) };
    }),
  );
}
