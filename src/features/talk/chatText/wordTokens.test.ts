/*
 * Checks which stretches of a text count as words, and that the tokens, none of them empty, join
 * up to the same text again.
 */
import { splitWordTokens } from "./wordTokens";

test.each([
  ["don't rock’n’roll, well-known café", ["don't", "rock’n’roll", "well-known", "café"]],
  ["mp3 2×3", ["mp"]],
  ["well--known", ["well", "known"]],
  ["你好", []],
])("%s", (text, words) => {
  const tokens = splitWordTokens(text);
  expect(tokens.filter(({ isWord }) => isWord).map((token) => token.text)).toEqual(words);
  expect(tokens.map((token) => token.text).join("")).toBe(text);
  expect(tokens.every((token) => token.text !== "")).toBe(true);
});
