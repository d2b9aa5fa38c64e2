import { frontSpeechText, shouldAutoPlayReviewDefinition } from "@/features/words/review/card/cardSpeech";
import {
  getReviewExampleSourceText,
  hasShowableExample,
  splitSourceLabel,
} from "@/features/words/review/card/cardView";
import { type ReviewExample, readReviewWord } from "@/features/words/reviewWord";
import { readWordEncounter } from "@/features/words/types";
import { mergeReviewWords } from "./mergeReviewWords";
import { computeReviewProgress, predictReviewOutcome, type ReviewOutcomes } from "./reviewProgress";

const card = (fields: object) => readReviewWord({ id: 1, word: "ship", ...fields });
const sentence = "A ship.";

test.each<[string, object, string | undefined, string]>([
  ["a record", { example: { sentence, source: "ai" } }, sentence, sentence],
  ["a plain sentence", { example: sentence }, sentence, "ship"],
  ["flat on the card", { sentence }, sentence, "ship"],
  ["one that only stands in", { example: { sentence, source: "fallback" } }, undefined, sentence],
  ["none", {}, undefined, "ship"],
  ["something else", { example: 7 }, undefined, "ship"],
])("an example that comes as %s", (_, fields, shown, spoken) => {
  const one = card(fields);
  expect(hasShowableExample(one.example) ? one.example.sentence : undefined).toBe(shown);
  expect(frontSpeechText(one, "example")).toBe(spoken);
  expect(frontSpeechText(one, "word")).toBe("ship");
});

test("a meaning that was stored with the header of its look-up shows without it", () => {
  const context_meaning = "===In this sentence===\na large boat";
  const met = { context: sentence, context_meaning };
  const one = card({ context_meaning, personal_contexts: [met], example: { sentence, context_meaning } });
  const meanings = [one, one.personal_contexts[0], one.example, readWordEncounter(met)].map(
    (place) => place?.context_meaning,
  );
  expect(meanings).toEqual(Array(4).fill("a large boat"));
});

test("the fields of an example have several names, and the first text counts", () => {
  const flat = { sentence, sentenceTranslation: "船", example_source: 3, exampleSource: "platform" };
  expect(card(flat).example).toMatchObject({ sentence_translation: "船", source: "platform" });
  const own = { sentence, source_name: "", sourceName: "The Last Ferry", exampleSourceName: "Stories" };
  expect(card({ example: own }).example).toMatchObject({ source_name: "" });
});

test("a word was met in sentences; a look-up in the dictionary is none", () => {
  const met = { context: sentence, title: "The Last Ferry" };
  expect(card({ personal_contexts: [{ context: "" }, met, {}] }).personal_contexts).toMatchObject([met]);
});

test.each<[Partial<ReviewExample>, string]>([
  [{ source: "ai" }, ""],
  [{ source: "platform" }, "System"],
  [{ source: "ai", source_name: "Stories" }, "Stories"],
  [{ source_name: "Stories", provenance_label: "The Last Ferry" }, "The Last Ferry"],
])("the source of %j reads “%s”", (example, text) => {
  expect(getReviewExampleSourceText({ ...example } as ReviewExample, "System")).toBe(text);
});

test.each([
  ["The Last Ferry — Stories", "The Last Ferry"],
  ["One - two – three", "One"],
  ["Well-known", null],
  ["— Stories", null],
  ["", null],
])("“%s” is cut after “%s”", (label, head) => {
  expect(splitSourceLabel(label)).toEqual({ head: head ?? label, full: label, hasMore: head !== null });
});

test("the word is heard on the back of the card that was answered", () => {
  const back = {
    autoPlayEnabled: true,
    reviewStep: "definition",
    word: "ship",
    currentWordId: "57",
  } as const;
  const plays = (change: object) =>
    shouldAutoPlayReviewDefinition({ ...back, currentIndex: 2, answeredCardKey: "2:57", ...change });
  expect(plays({})).toBe(true);
  for (const change of [{ currentIndex: 3 }, { reviewStep: "sentence" }, { autoPlayEnabled: false }]) {
    expect(plays(change)).toBe(false);
  }
});

test.each([
  [undefined, true, "green"],
  [-1, true, "green"],
  [-2, true, "yellow"],
  [5, false, "yellow"],
])("a streak of %s, known %s: %s", (streak, known, outcome) => {
  expect(predictReviewOutcome({ streak }, known)).toBe(outcome);
});

const colours = (green: number, yellow: number) =>
  Object.fromEntries(
    [..."g".repeat(green), ..."y".repeat(yellow)].map((one, id) => [id, one === "g" ? "green" : "yellow"]),
  ) as ReviewOutcomes;
test.each([
  [colours(6, 3), 20, 10, [6, 3, 53.333, 10]],
  [colours(0, 0), 0, 0, [0, 0, 0, 0]],
  [colours(0, 0), 0, 4, [0, 0, 100, 0]],
  [colours(9, 4), 5, -3, [5, 0, 100, 0]],
  [colours(1, 1), -5, 0, [0, 0, 0, 0]],
])("the progress of %j in a session of %i after %i", (outcomes, total, base, expected) => {
  const { doneCount, pendingCount, greenPercent, yellowPercent } = computeReviewProgress(
    outcomes,
    total,
    base,
  );
  [doneCount, pendingCount, greenPercent, yellowPercent].forEach((value, place) => {
    expect(value).toBeCloseTo(expected[place] ?? Number.NaN, 2);
  });
});

test("a later version may bring no more than the translation", () => {
  const before = card({
    example: { sentence, source: "ai", context_meaning: "船", render_status: "pending" },
  });
  const update = card({ example: { sentence_translation: "一艘船。", render_status: "ready" } });
  const [merged] = mergeReviewWords([before], [update]);
  expect(merged?.example).toEqual({
    sentence,
    source: "ai",
    context_meaning: "船",
    sentence_translation: "一艘船。",
    render_status: "ready",
    isSpoken: true,
  });
  expect(hasShowableExample(update.example)).toBe(false);
});

test("a later version completes an example and replaces the meaning", () => {
  const before = card({
    context_meaning: "船",
    example: { sentence, source: "ai", render_status: "pending" },
  });
  const update = card({ example: { sentence, sentence_translation: "一艘船。" } });
  const unknown = readReviewWord({ id: 2, word: "sail" });
  const [merged, ...others] = mergeReviewWords([before], [update, unknown]);
  expect(others).toEqual([]);
  expect(merged?.context_meaning).toBeUndefined();
  expect(merged?.example).toMatchObject({ source: "ai", sentence_translation: "一艘船。" });
  expect(mergeReviewWords([before, before], [unknown], { append: true })).toHaveLength(3);
});
