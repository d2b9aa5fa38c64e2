import type { WordSnapAnswer, WordSnapItem } from "./packs";

/** How long the learner can answer. */
export const WORDSNAP_QUESTION_MS = 3000;
/** How long the recogniser may think about it afterwards. */
export const WORDSNAP_FINAL_WATCHDOG_MS = 3500;
export const WORDSNAP_FEEDBACK_WATCHDOG_MS = 3000;
export const WORDSNAP_PREPARATION_WATCHDOG_MS = 8000;
export const WORDSNAP_COUNTDOWN_SECONDS = 3;
/** Counted from the moment the learner can answer. */
export const WORDSNAP_COUNTDOWN_CUES = [
  { seconds: 3, atMs: 0 },
  { seconds: 2, atMs: 1000 },
  { seconds: 1, atMs: 2000 },
];

export type WordSnapVerdict = "correct" | "wrong" | "no_answer";

export interface WordSnapTurnResult {
  itemId: string;
  /** after any correction */
  transcript: string;
  /** as it was heard */
  rawText: string;
  resolvedText: string;
  correctionApplied: boolean;
  /** "clear", or something to practise */
  pronunciationBand?: string;
  matchedAnswerKey?: string;
  verdict: WordSnapVerdict;
  reason: "final" | "context_correction" | "no_speech" | "watchdog" | "technical_error";
  startedAt: number;
  releasedAt?: number;
  partialHitAt?: number;
  finalAt?: number;
  durationMs: number;
}

export interface WordSnapSession {
  phase: "intro" | "quiz" | "result";
  currentIndex: number;
  /** one for each item of the round, in its order */
  results: WordSnapTurnResult[];
  startedAt?: number;
  completedAt?: number;
}

export const WORDSNAP_INTRO: WordSnapSession = { phase: "intro", currentIndex: 0, results: [] };

export const startWordSnapSession = (now: number): WordSnapSession => ({
  phase: "quiz",
  currentIndex: 0,
  results: [],
  startedAt: now,
});

/** A result that is late, or comes twice, changes nothing. */
export function commitWordSnapResult(
  session: WordSnapSession,
  result: WordSnapTurnResult,
  itemIds: string[],
  now: number,
): WordSnapSession {
  const isExpected = session.phase === "quiz" && itemIds[session.currentIndex] === result.itemId;
  if (!isExpected || session.results.some(({ itemId }) => itemId === result.itemId)) return session;
  const results = [...session.results, result];
  return results.length >= itemIds.length
    ? { ...session, results, phase: "result", completedAt: now }
    : { ...session, results, currentIndex: session.currentIndex + 1, completedAt: undefined };
}

export function summarizeWordSnapSession({ results, startedAt, completedAt }: WordSnapSession) {
  const count = (verdict: WordSnapVerdict) => results.filter((result) => result.verdict === verdict).length;
  const correct = count("correct");
  return {
    correct,
    wrong: count("wrong"),
    missed: count("no_answer"),
    /** in whole percent */
    accuracy: results.length > 0 ? Math.round((correct / results.length) * 100) : 0,
    durationMs: startedAt === undefined ? 0 : Math.max(0, (completedAt ?? startedAt) - startedAt),
  };
}

export type WordSnapSummary = ReturnType<typeof summarizeWordSnapSession>;

/** Draws the items of a round. */
export function sampleRound(items: WordSnapItem[], roundSize: number, random = Math.random): WordSnapItem[] {
  const drawn = [...items];
  for (let last = drawn.length - 1; last > 0; last -= 1) {
    const other = Math.floor(random() * (last + 1));
    [drawn[last], drawn[other]] = [drawn[other] as WordSnapItem, drawn[last] as WordSnapItem];
  }
  return drawn.slice(0, Math.max(1, roundSize));
}

/** The answer that was given, else the one to learn. */
export const answerForResult = (
  { answers }: Pick<WordSnapItem, "answers">,
  result?: Pick<WordSnapTurnResult, "matchedAnswerKey">,
): WordSnapAnswer | undefined =>
  answers.find(({ answerKey }) => answerKey === result?.matchedAnswerKey) ??
  answers.find(({ isPrimary }) => isPrimary) ??
  answers[0];
