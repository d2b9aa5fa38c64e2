/*
 * Pins down how speech is reduced before it is compared, and that only a complete answer or alias
 * counts.
 */
import { findExactWordSnapAnswer, matchesWordSnapItem, normalizeWordSnapText } from "./answerMatching";
import { wordOf } from "./scriptedVoice";

// At most one opening phrase and then one article come off: "it is it is a cat" keeps its second
// "it is", and "the it is cat" loses only "the".
test.each([
  ["It’s a Cat!", "cat"],
  ["That is an apple.", "apple"],
  ["it is it is a cat", "it is a cat"],
  ["the it is cat", "it is cat"],
  ["the the cat", "the cat"],
  ["Ice-cream", "ice cream"],
  ["don’t", "don't"],
  ["7-Up", "up"],
  ["ＣＡＴ", "cat"],
  ["'cat'", "'cat'"],
  ["It's the", ""],
])("%s is compared as “%s”", (said, normal) => {
  expect(normalizeWordSnapText(said)).toBe(normal);
});

test("the whole answer has to be said, and nothing else; an alias stands for its answer", () => {
  const sheep = wordOf("sheep", "woolly one");
  const match = { answerKey: "sheep_key", text: "sheep" };
  expect(findExactWordSnapAnswer("A sheep.", sheep)).toEqual(match);
  expect(findExactWordSnapAnswer("the woolly one", sheep)).toEqual(match);
  expect(matchesWordSnapItem("the woolly one", sheep)).toBe(true);
  for (const said of ["", "the", "I think sheep", "woolly", "ship"]) {
    expect(matchesWordSnapItem(said, sheep)).toBe(false);
  }
  // Without a list of answers the key is "primary", and the text is the answer's own, not the
  // "lamb" that was said.
  expect(findExactWordSnapAnswer("lamb", { answer: "sheep", accepts: ["lamb"], answers: [] })).toEqual({
    answerKey: "primary",
    text: "sheep",
  });
});
