/*
 * Pins down, in tables of examples, which intent a typed text yields and how queries are cleaned
 * and cut into words.
 */
import { candidateWords, detectSearchIntent, normalizeWordQuery } from "./intent";

// The edges count here: six CJK characters are still a word and seven a sentence, and "word "
// forty times trims to exactly 40 words, the least that makes a passage.
test.each([
  [null, ["", "  ", "\n"]],
  ["native_word", ["苹果", "一二三四五六", "苹果apple", "apple 苹果"]],
  ["native_sentence", ["一二三四五六七", "我 爱", "我　爱", "苹果。", "苹果,好"]],
  ["word", ["hello", "Hello!!", "e-mail", "rock'n'roll", "don’t", "café", "Straße"]],
  ["phrase", ["hello2", "--", "...", "a--b", "ice cream", "on the other hand", "note: this", "привет"]],
  ["sentence", ["a b c d e", "well, yes", "I like it."]],
  ["passage", ["word ".repeat(40), "two\nwords"]],
])("%s is read from %j", (intent, queries) => {
  expect(queries.map(detectSearchIntent)).toEqual(queries.map(() => intent));
});

test("marks around words do not count", () => {
  expect(normalizeWordQuery(" Hello?! ")).toBe("hello");
  expect(["o'clock.", "--a--b", "naïve café", "123", "你好world"].map(candidateWords)).toEqual([
    ["o'clock"],
    ["a", "b"],
    ["naïve", "café"],
    [],
    ["你好world"],
  ]);
});
