/*
 * Checks the language lookup with a region, stray spaces, capitals and unknown codes, and that
 * each sample comes out with exactly three highlighted words.
 */
import { SAMPLE_ARTICLES, sampleFor, wordsOf } from "./sampleArticles";

test.each([
  ["es-MX", "es"],
  [" PT ", "pt"],
  ["de", "en"],
  ["", "en"],
])("who learns %p sees the sample in %p", (language, shown) => {
  expect(sampleFor(language)).toBe(SAMPLE_ARTICLES[shown]);
});

test("every sample shows three words, as its card says", () => {
  for (const sample of Object.values(SAMPLE_ARTICLES)) {
    expect(wordsOf(sample).filter(({ isHighlighted }) => isHighlighted)).toHaveLength(3);
  }
});
