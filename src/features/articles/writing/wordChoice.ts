import { getHomeFallbackWords } from "@/features/articles/api";
import { getHomeGenerationCandidates } from "@/features/words/api";
import { selectArticleWords } from "@/features/words/articleWords";
import type { HomeGenerationCandidate } from "@/features/words/types";

/** The words that an article may be written around. */
export interface WordPool {
  /** the learner's own */
  own: string[];
  fallback: string[];
}

/** From so many own words on, the latest are proposed instead of any. */
const ENOUGH_OWN_WORDS = 5;
const MOST_WORDS_PER_DRAW = 20;

export async function loadWordPool(): Promise<WordPool & { selected: string[] }> {
  const [candidates, fallback] = await Promise.all([
    getHomeGenerationCandidates(100),
    getHomeFallbackWords(),
  ]);
  const first = new Map<string, HomeGenerationCandidate>();
  for (const candidate of candidates) {
    const key = candidate.word.toLowerCase();
    if (!first.has(key)) first.set(key, candidate);
  }
  const entries = [...first.values()];
  const own = entries.map(({ word }) => word);
  const selected =
    own.length >= ENOUGH_OWN_WORDS
      ? pickLatestLearningWords(entries, ENOUGH_OWN_WORDS)
      : selectArticleWords(own, fallback);
  return { own, fallback, selected };
}

/** An entry whose time cannot be read keeps its place. */
export const pickLatestLearningWords = (entries: HomeGenerationCandidate[], count: number): string[] =>
  [...entries]
    .sort((one, other) => Date.parse(other.created_at) - Date.parse(one.created_at) || 0)
    .slice(0, count)
    .map(({ word }) => word);

export const isSelected = (selected: string[], word: string): boolean =>
  selected.some((one) => one.toLowerCase() === word.toLowerCase());

export function mostWordsPerDraw({ own, fallback }: WordPool): number {
  const others = fallback.filter((word) => !isSelected(own, word));
  return Math.max(1, Math.min(MOST_WORDS_PER_DRAW, own.length + others.length));
}
