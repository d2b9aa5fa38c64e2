import { getEnglishVariants, getRomanceStem, IRREGULAR_VERB_FORMS } from "@/features/words/review/wordForms";
import { splitSentenceForHighlight } from "./highlight";

test.each([
  "be am is are was were been being bes bed bing beer beest bely",
  "study studies studied studying studyer studyest studyly",
  "stop stops stoped stoping stoper stopest stoply stopping stopped",
  "box boxs boxes boxed boxing boxer boxest boxly",
  "bus buses bused busing buser busest busly bussing bussed",
  "knife knives knifeer knifeest knifely",
  "leaf leaves leafs leafer leafest leafly leaffing leaffed",
  "tie tying ties tieer tieest tiely",
  "basic basics basiced basicing basicer basicest basicly basically basiccing basicced",
])("%s", (forms) => {
  const [word = ""] = forms.split(" ");
  expect(getEnglishVariants(word).join(" ")).toBe(forms);
});

test("the table of verbs is whole", () => {
  const rows = [...IRREGULAR_VERB_FORMS.values()];
  expect(rows).toHaveLength(129);
  expect(rows.filter((forms) => forms.length === 2)).toHaveLength(14);
  for (const [verb, forms] of IRREGULAR_VERB_FORMS)
    expect(new Set([verb, ...forms]).size).toBe(forms.length + 1);
});

test.each([
  ["hablar", "es", "habl"],
  ["casa", "es", null],
  ["falar", "pt", null],
  ["falando", "pt-BR", null],
])("the stem of %s in %s is %s", (word, language, stem) => {
  expect(getRomanceStem(word, language)).toBe(stem);
});

/** Found forms stand in brackets. */
function mark(sentence: string, word: string, language = "en") {
  const split = splitSentenceForHighlight(sentence, word, language);
  if (!split) return null;
  expect(split.parts.join("")).toBe(sentence);
  return split.parts.map((part) => (split.matches(part) ? `[${part}]` : part)).join("");
}

test.each([
  ["go", "Go where she went.", "[Go] where she went."],
  ["go", "She went long ago, going home.", "She [went] long ago, [going] home."],
  ["go", "Long ago.", null],
  ["don", "I don't.", "I [don]'t."],
  ["caf", "A café.", null],
  ["English", "ENGLISH, english", "[ENGLISH], [english]"],
  ["look after", "Look after her.", "[Look after] her."],
  ["look after", "She looked after her.", null],
  ["a.b", "a.b axb", "[a.b] axb"],
  ["ship", "", null],
])("%s in “%s”", (word, sentence, marked) => {
  expect(mark(sentence, word)).toBe(marked);
});

test("other languages are found by their stem", () => {
  expect(mark("Hablaba y habló.", "hablar", "es")).toBe("[Hablaba] y [habló].");
  expect(mark("Las casas.", "casa", "es")).toBeNull();
  expect(mark("The ships.", "ship", "de")).toBeNull();
});
