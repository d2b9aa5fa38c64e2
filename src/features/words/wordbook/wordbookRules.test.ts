/*
 * Checks the wordbook's rules without a screen or a server. Raw objects first go through the
 * readers, `readLexiconWord`, `readUserWord` and `readUserLexiconConfig`, so that rows may leave
 * out fields, and what they return is handed to the rule under test. The words are turned into
 * entries and those are asked about deleting and progress, while sorting and the choice of a
 * lexicon are tried on their own. Nothing is changed between tests, so their order does not
 * matter.
 */
import { readLexiconWord, readUserLexiconConfig } from "@/features/words/lexiconTypes";
import { readUserWord, type WordStatus } from "@/features/words/types";
import { findPreferredLexicon } from "./activeLexiconChoice";
import { canDeleteEntry, mapLexiconWordToEntry, mapUserWordToEntry, progressTarget } from "./wordbookEntry";
import { effectiveSort, sortsFor } from "./wordbookSort";

/**
 * Marked as a platform lexicon on purpose: an own word mapped with it must still come out with
 * `isPlatformLexicon` false.
 */
const CONTEXT = {
  lexiconId: 7,
  lexiconCode: "travel",
  lexiconName: "On the Road",
  lexiconColor: "#F59E0B",
  isPlatformLexicon: true,
  isUserCustomLexicon: false,
};

// An empty status falls back to the tab, a known one wins over it, but the tab "not_started" wins
// over whatever was sent, here "mastered". An override replaces the definition.
test.each([
  [{ status: "" }, "learning", { status: "learning" }],
  [{ status: "familiar" }, "learning", { status: "familiar" }],
  [{ status: "mastered" }, "not_started", { status: "not_started" }],
  [{ definition: " n. 雾 " }, "learning", { definition: "n. 雾" }],
  [{ definition: "n. 雾", meaning_override: "n. 海雾" }, "learning", { definition: "n. 海雾" }],
  [{ memory_difficulty: 3 }, "learning", { memoryDifficulty: 3, contextMeaning: "" }],
] satisfies [object, WordStatus, object][])(
  "the word %j of a lexicon, listed as %s",
  (sent, tab, expected) => {
    // `sent` is spread last, so a row can replace the defaults.
    const word = readLexiconWord({ word_id: 4, word: "fog", ...sent });
    expect(mapLexiconWordToEntry(word, tab, CONTEXT)).toMatchObject(expected);
  },
);

test("a word of the learner's own brings what it meant where it was met", () => {
  // The padded meaning shows that the first encounter is read and trimmed.
  const entry = mapUserWordToEntry(
    readUserWord({ id: 3, word: "fog", memory_difficulty: 3, encounters: [{ context_meaning: " 浓雾 " }] }),
    CONTEXT,
  );
  // The key joins the id and the text, 3 and "fog".
  expect(entry).toMatchObject({ key: "my-3-fog", contextMeaning: "浓雾", isPlatformLexicon: false });
  expect(entry.wordId).toBeUndefined();
  // 5 and the difficulty of 3 make 8.
  expect(progressTarget(entry)).toBe(8);
});

test.each([
  ["the learner's own", { usesLexiconWordList: false }, true],
  ["of a lexicon for all", {}, false],
  ["of a lexicon of one's own", { isUserCustomLexicon: true }, true],
  ["without a number", { isUserCustomLexicon: true, wordId: undefined }, false],
])("a word %s may be deleted or not", (_, more, expected) => {
  // The base is word 4 of lexicon 7, not a custom one. Each row lays its own fields over it, and
  // an explicit `wordId: undefined` takes the 4 away again.
  const entry = mapLexiconWordToEntry(readLexiconWord({ word_id: 4, word: "fog" }), "learning", CONTEXT);
  expect(canDeleteEntry({ ...entry, ...more })).toBe(expected);
});

test("words that are not being learned are not sorted by difficulty", () => {
  expect(effectiveSort("hardest", "learning")).toBe("hardest");
  // "hardest" needs a word that is being learned, so it gives way to "newest". A tab that offers
  // no sorts gives "newest" too, even for "az".
  expect(effectiveSort("hardest", "mastered")).toBe("newest");
  expect(effectiveSort("az", "familiar")).toBe("az");
  expect(effectiveSort("az", "not_started")).toBe("newest");
  expect(sortsFor("mastered")).toEqual(["newest", "oldest", "az", "za"]);
});

const config = (lexicon_id: number, code: string, enabled = true) =>
  readUserLexiconConfig({ lexicon_id, code, enabled });

// The rows go down the order of preference: the id, then the code, then "my-default", then the
// first that is enabled. A disabled one is passed over even when its id or code matches, which is
// why the last row finds nothing.
test.each([
  ["the one that was chosen", [config(1, "my-default"), config(7, "travel")], 7, "travel", 7],
  ["one with its code", [config(1, "my-default"), config(8, "travel")], 7, "travel", 8],
  ["the learner's own words", [config(9, "office"), config(1, "my-default")], 7, "travel", 1],
  ["the first", [config(1, "my-default", false), config(9, "office")], null, "my-default", 9],
  ["none", [config(1, "my-default", false)], 1, "my-default", undefined],
])("the wordbook opens with %s", (_, configs, id, code, expected) => {
  expect(findPreferredLexicon(configs, id, code)?.lexicon_id).toBe(expected);
});
