/*
 * Checks which words of a text stand out and which chips are offered. Both come from pure
 * functions that are fed the same sample, in which wordbooks overlap, spellings differ in case,
 * one book has no colour and one has no words. The cases vary mainly in what is switched on.
 */
import type { ArticleLearningWords } from "@/features/words/types";
import { wordbookChips, wordLooks } from "./wordbooks";

const wordbook = (code: string, priority: number, color: string, ...words: string[]) => ({
  code,
  name: code,
  color,
  priority,
  hits: words.map((word) => ({ word })),
});
/**
 * The wordbooks are not in order of priority here, so the results depend on the sorting. "tide" is
 * in travel (2) and exam (1); with both switched on, exam is painted last and its #111111 remains.
 */
const learningWords: ArticleLearningWords = {
  words: [
    { word: "Ferry", forms: ["ferries"], definition: "" },
    { word: "harbour", definition: "", status: "mastered" },
    { word: "calm", definition: "", status: "familiar" },
  ],
  total: 3,
  wordbooks: [
    wordbook("travel", 2, "#222222", "Harbour", "ferry", "tide"),
    wordbook("exam", 1, "#111111", "tide", "calm"),
    wordbook("plain", 3, "", "quay"),
    wordbook("empty", 4, "#444444"),
  ],
};

// In the last row "ferry" is in travel too, but the learner's own words are painted over the
// wordbooks. "harbour" is mastered and mastered words are off, so it keeps the travel colour.
// "quay" belongs to a book without a colour and stands out only because it was added.
test.each([
  [["__my__"], false, [], { ferry: "learning", ferries: "learning" }],
  [["__my__"], true, [], { ferry: "learning", ferries: "learning", harbour: "mastered" }],
  [[], true, ["tide"], { tide: "learning" }],
  [["travel"], true, [], { harbour: "#222222", ferry: "#222222", tide: "#222222" }],
  [
    ["__my__", "exam", "travel", "plain"],
    false,
    ["quay"],
    {
      ferry: "learning",
      ferries: "learning",
      harbour: "#222222",
      tide: "#111111",
      calm: "#111111",
      quay: "learning",
    },
  ],
])("with %j switched on, mastered words %s and %j added", (visible, showsMastered, added, expected) => {
  const looks = wordLooks({
    learningWords,
    markedWords: added,
    visibleWordbooks: new Set(visible),
    showsMastered,
  });
  expect(Object.fromEntries(looks)).toEqual(expected);
});

test("without other wordbooks one's own words always stand out", () => {
  // No key is switched on, yet the lack of wordbooks is enough to show the own words. "harbour"
  // (mastered) and "calm" (familiar) still stay out.
  const looks = wordLooks({
    learningWords: { ...learningWords, wordbooks: [] },
    markedWords: [],
    visibleWordbooks: new Set(),
    showsMastered: false,
  });
  expect([...looks]).toEqual([
    ["ferry", "learning"],
    ["ferries", "learning"],
  ]);
});

test("a chip for each wordbook with words in the text, one's own first", () => {
  const chips = wordbookChips(learningWords, "My words", "#999999");
  // The book without hits gets no chip, and "plain" takes the default colour.
  expect(chips.map(({ name, color, count }) => `${name} ${color} ${count}`)).toEqual([
    "My words #0F9B5E 3",
    "exam #111111 2",
    "travel #222222 3",
    "plain #999999 1",
  ]);
  expect(wordbookChips(undefined, "My words", "")).toEqual([]);
});
