import type { ReviewWord } from "@/features/words/reviewWord";

/** Green: done for today. Yellow: comes again. */
export type ReviewOutcome = "green" | "yellow";

/** By the id of the word, which has one outcome however often it came. */
export type ReviewOutcomes = Record<string, ReviewOutcome>;

/** How the server will most likely judge an answer. */
export const predictReviewOutcome = ({ streak = 0 }: Pick<ReviewWord, "streak">, known: boolean) =>
  known && streak >= -1 ? "green" : "yellow";

export const countOutcomes = (outcomes: ReviewOutcomes, wanted: ReviewOutcome) =>
  Object.values(outcomes).filter((one) => one === wanted).length;

export interface ReviewProgress {
  doneCount: number;
  pendingCount: number;
  /** of the day's bar, unrounded */
  greenPercent: number;
  yellowPercent: number;
}

/** The bar of the day: what was done before the session, and what the session has added. */
export function computeReviewProgress(
  outcomes: ReviewOutcomes,
  sessionTotal: number,
  dayCompletedBase: number,
): ReviewProgress {
  const total = Math.max(0, sessionTotal);
  const base = Math.max(0, dayCompletedBase);
  const doneCount = Math.min(countOutcomes(outcomes, "green"), total);
  const pendingCount = Math.min(countOutcomes(outcomes, "yellow"), total - doneCount);
  const whole = Math.max(1, base + total);
  return {
    doneCount,
    pendingCount,
    greenPercent: ((base + doneCount) / whole) * 100,
    yellowPercent: (pendingCount / whole) * 100,
  };
}

/** A word that comes again stands at another place, and is another card. */
export const getReviewCardKey = (index: number, wordId: string): string => `${index}:${wordId}`;
