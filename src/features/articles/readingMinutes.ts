const WORDS_A_MINUTE = 180;

/** How long a learner reads; zero when nobody counted the words. */
export const readingMinutes = (wordCount: number): number =>
  wordCount > 0 ? Math.max(1, Math.round(wordCount / WORDS_A_MINUTE)) : 0;
