/*
 * Pins down the pure helpers of the vocabulary: how words are keyed, found on a page, described as
 * encounters, turned from answers into entries, and cut out of a text. The cases lean towards the
 * edges, such as mixed apostrophes, duplicate entries and absent shows.
 */
import type { WordTranslation } from "@/features/words/types";
import {
  addEncounter,
  lookupEncounter,
  pickPhonetic,
  splitAtWord,
  vocabEntryFromLookup,
  vocabularyOf,
  wordKeyOf,
  wordsOnPage,
} from "./vocabulary";

const place = { show: { title: "night-bus" }, episode: { id: "101", code: "S01E01" } };

// The key keeps a straight apostrophe but drops a curly one, so the two spellings of "don't" get
// different keys. Digits are dropped too, which leaves "1999" with the empty key that means no
// word.
test.each([
  ["Don’t", "dont"],
  ["don't", "don't"],
  ["well-known", "wellknown"],
  ["1999", ""],
])("the word %s is filed under %j", (token, key) => {
  expect(wordKeyOf(token)).toBe(key);
});

test("the words of a page are those that stand on it, whatever their letters", () => {
  // Both spellings of "well-known" share the key "wellknown". A Map keeps the place of the first
  // insertion and the value of the last, so the entry with zh comes out ahead of "lamp".
  const vocabulary = vocabularyOf([
    { word: "Well-known" },
    { word: "lens" },
    { word: "lamp" },
    { word: "well-known", zh: "著名的" },
  ]);
  expect(wordsOnPage(vocabulary, ["A well-known man.", "He lit the LAMP."])).toEqual([
    { word: "well-known", zh: "著名的" },
    { word: "lamp" },
  ]);
});

test("a word is met in an episode, with the line where there is one", () => {
  // The timestamp is the current time, so it is left out of the match.
  expect(lookupEncounter(place, "lens", "The lens!")).toMatchObject({
    word: "lens",
    context: "The lens!",
    title: "Night Bus · S01E01",
    articleId: 101,
    articleKind: "reading",
  });
  const examples = [{ sentence: "The lens!", contextMeaning: "透镜" }];
  expect(addEncounter(place, { word: "Lens", examples })).toMatchObject({
    word: "lens",
    context: "The lens!",
    context_meaning: "透镜",
  });
  // Number("pilot") is NaN, which becomes articleId 0. Without an example there is no sentence to
  // quote, and the entry's own context serves as the meaning instead.
  const ownText = { show: null, episode: { id: "pilot", code: "#3" } };
  expect(addEncounter(ownText, { word: "lens", context: "镜头" })).toMatchObject({
    context: "",
    context_meaning: "镜头",
    title: "#3",
    articleId: 0,
  });
});

test("a looked-up word means what the answer says, in whatever sections it comes", () => {
  // The word in the answer replaces the tapped one, so "left" becomes an entry for "leave". The
  // heading between the === marks does not reach the context.
  const answer = {
    word: "leave",
    translate: "",
    definition: "v. to go away",
    context_meaning: "===In this sentence===\nto go away",
  };
  expect(vocabEntryFromLookup("left", answer as WordTranslation)).toMatchObject({
    word: "leave",
    general: "v. to go away",
    context: "to go away",
  });
});

test("another accent stands in for a missing one", () => {
  // The accent asked for comes first, then us, then uk, then whichever is there. The single
  // phonetic is used where phonetics is absent altogether.
  expect(pickPhonetic({ word: "lens", phonetics: { uk: "a", us: "b" } }, "uk")).toBe("a");
  expect(pickPhonetic({ word: "lens", phonetics: { uk: "a" } }, "us")).toBe("a");
  expect(pickPhonetic({ word: "lens", phonetics: { au: "c" } }, "us")).toBe("c");
  expect(pickPhonetic({ word: "lens", phonetic: "d" }, "us")).toBe("d");
});

test("only the whole word stands out", () => {
  // Matches sit at the odd positions, so a text that begins with the word yields an empty first
  // piece. "Running" stays whole because a word character follows "Run".
  expect(splitAtWord("Run, run! Running.", "run")).toEqual(["", "Run", ", ", "run", "! Running."]);
  // The plus signs are escaped before they enter the pattern. A plain \b would not match between
  // "+" and "?", which is why the edges are tested with lookarounds.
  expect(splitAtWord("Is it C++?", "c++")).toEqual(["Is it ", "C++", "?"]);
  expect(splitAtWord("Run", "")).toEqual(["Run"]);
});
