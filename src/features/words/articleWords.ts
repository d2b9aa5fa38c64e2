/** How many words an article is written around when nobody says so. */
export const ARTICLE_WORDS_MIN = 3;
export const ARTICLE_WORDS_MAX = 5;

const keyOf = (word: string) => word.trim().toLowerCase();

/** Each word once, trimmed, as it was written first. */
export function dedupeWords(words: string[]): string[] {
  const first = new Map<string, string>();
  for (const word of words) {
    if (word.trim() && !first.has(keyOf(word))) first.set(keyOf(word), word.trim());
  }
  return [...first.values()];
}

export function pickRandomWords(words: string[], count: number): string[] {
  if (count <= 0) return [];
  return dedupeWords(words)
    .map((word) => ({ word, place: Math.random() }))
    .sort((a, b) => a.place - b.place)
    .slice(0, count)
    .map(({ word }) => word);
}

/** A whole number from `min` to `max`. */
export const pickRandomCount = (min: number, max: number): number =>
  max > min ? min + Math.floor(Math.random() * (max - min + 1)) : min;

const without = (words: string[], taken: string[]) => {
  const keys = new Set(taken.map(keyOf));
  return dedupeWords(words).filter((word) => !keys.has(keyOf(word)));
};

/** The learner's own words where they suffice; the others fill up. */
export function selectArticleWords(learningWords: string[], fallbackWords: string[]): string[] {
  const own = dedupeWords(learningWords);
  const others = without(fallbackWords, own);
  const some = (words: string[]) =>
    pickRandomWords(words, pickRandomCount(ARTICLE_WORDS_MIN, Math.min(ARTICLE_WORDS_MAX, words.length)));
  if (own.length >= ARTICLE_WORDS_MIN) return some(own);
  if (own.length === 0) return some(others);
  return [...own, ...pickRandomWords(others, ARTICLE_WORDS_MIN - own.length)];
}

/** `count` words, the learner's own first. */
export function pickWordsFromPool(learningWords: string[], fallbackWords: string[], count: number): string[] {
  const own = pickRandomWords(learningWords, count);
  return [...own, ...pickRandomWords(without(fallbackWords, own), count - own.length)];
}

/** The word is offered, but it is none of the learner's own. */
export function isFallbackWord(word: string, learningWords: string[], fallbackWords: string[]): boolean {
  const isIn = (words: string[]) => words.some((one) => keyOf(one) === keyOf(word));
  return keyOf(word) !== "" && !isIn(learningWords) && isIn(fallbackWords);
}
