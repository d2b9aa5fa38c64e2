/*
 * Tests how the word pool is built and how many words one draw may take. Both requests are mocked,
 * so each test sets the learner's own words and leaves the ten fallback words as they are.
 */
import { getHomeFallbackWords } from "@/features/articles/api";
import { getHomeGenerationCandidates } from "@/features/words/api";
import { loadWordPool, mostWordsPerDraw } from "./wordChoice";

jest.mock("@/features/words/api", () => ({ getHomeGenerationCandidates: jest.fn() }));
jest.mock("@/features/articles/api", () => ({ getHomeFallbackWords: jest.fn() }));

const FALLBACK = ["one", "two", "three", "four", "five", "six", "seven", "eight", "nine", "ten"];

async function poolOf(...words: string[]) {
  // Each word is a day younger than the one before it, so the last is the newest. The day has one
  // digit after the zero, which allows nine words at most.
  const candidates = words.map((word, day) => ({ word, created_at: `2027-03-0${day + 1}T08:00:00Z` }));
  jest.mocked(getHomeGenerationCandidates).mockResolvedValue(candidates);
  jest.mocked(getHomeFallbackWords).mockResolvedValue(FALLBACK);
  return loadWordPool();
}

test("with enough own words the latest five are proposed, the newest first", async () => {
  const { selected } = await poolOf("kite", "tide", "moon", "sail", "reef", "gull", "cove");
  expect(selected).toEqual(["cove", "gull", "reef", "sail", "moon"]);
});

test("two own words are filled up with one of the others", async () => {
  const { selected } = await poolOf("kite", "tide");
  expect(selected).toEqual(["kite", "tide", expect.stringMatching(new RegExp(`^(${FALLBACK.join("|")})$`))]);
});

test("an own word counts once, as it was written first", async () => {
  expect((await poolOf("Apple", "apple")).own).toEqual(["Apple"]);
});

// With "One" among the own words, "one" drops out of the others: 3 + 9 = 12. Thirty and ten are
// cut to 20, and an empty pool still gives 1.
test.each([
  [[], FALLBACK, 10],
  [["kite", "tide", "One"], FALLBACK, 12],
  [Array.from({ length: 30 }, (_, number) => `word${number}`), FALLBACK, 20],
  [[], [], 1],
])("a draw takes no more words than there are, and never more than twenty", (own, fallback, most) => {
  expect(mostWordsPerDraw({ own, fallback })).toBe(most);
});
