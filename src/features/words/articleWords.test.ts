import {
  dedupeWords,
  isFallbackWord,
  pickRandomWords,
  pickWordsFromPool,
  selectArticleWords,
} from "./articleWords";

const many = (name: string, count: number) => Array.from({ length: count }, (_, index) => `${name}${index}`);
const own = (words: string[]) => words.filter((word) => word.startsWith("own"));

test("a word counts once, as it was written first", () => {
  expect(dedupeWords([" Ship", "ship ", "", "  ", "fog"])).toEqual(["Ship", "fog"]);
});

test.each([
  { learning: 9, fallback: 5, counts: [3, 4, 5], ofOwn: [3, 4, 5] },
  { learning: 4, fallback: 5, counts: [3, 4], ofOwn: [3, 4] },
  { learning: 2, fallback: 10, counts: [3], ofOwn: [2] },
  { learning: 0, fallback: 10, counts: [3, 4, 5], ofOwn: [0] },
  { learning: 0, fallback: 2, counts: [2], ofOwn: [0] },
  { learning: 1, fallback: 1, counts: [2], ofOwn: [1] },
  { learning: 0, fallback: 0, counts: [0], ofOwn: [0] },
])("of $learning own words and $fallback others, $counts are chosen", (example) => {
  const runs = Array.from({ length: 200 }, () =>
    selectArticleWords(many("own", example.learning), many("other", example.fallback)),
  );
  const seen = (lengths: number[]) => [...new Set(lengths)].sort();
  expect(seen(runs.map(({ length }) => length))).toEqual(example.counts);
  expect(seen(runs.map((words) => own(words).length))).toEqual(example.ofOwn);
  expect(runs.every((words) => dedupeWords(words).length === words.length)).toBe(true);
});

test("few own words come first and in order, and none comes again from the others", () => {
  const words = selectArticleWords(["fog", "ship"], ["Ship", "FOG", "rope"]);
  expect(words).toEqual(["fog", "ship", "rope"]);
});

test("a pool is filled up from the others", () => {
  const words = pickWordsFromPool(many("own", 3), ["Own1", ...many("other", 9)], 5);
  expect(own(words.slice(0, 3))).toHaveLength(3);
  expect(own(words.slice(3))).toEqual([]);
  expect(words).toHaveLength(5);
  expect(pickWordsFromPool(many("own", 3), many("other", 9), 0)).toEqual([]);
});

test("every word may come first", () => {
  const first = new Set(Array.from({ length: 200 }, () => pickRandomWords(["a", "b", "c"], 1)[0]));
  expect([...first].sort()).toEqual(["a", "b", "c"]);
});

test.each([
  ["", false],
  ["fog", false],
  [" ROPE ", true],
  ["tree", false],
])("%j is a fallback word: %s", (word, isFallback) => {
  expect(isFallbackWord(word, ["Fog"], ["fog", "rope"])).toBe(isFallback);
});
