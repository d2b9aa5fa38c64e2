import { selectUnmarkedFamiliarWords } from "./familiarWords";

const allWords = ["The", "the", "Cat", "a", "x1", "Walked", "walked", "it's", "mr", "harbour", "2027"];
const input = { allWords, markedWords: new Set(["walked"]), learningWordSet: new Set(["harbour"]) };

test("words that were left alone are familiar, but for the smallest and the most common ones", () => {
  expect(selectUnmarkedFamiliarWords({ ...input, learningLanguage: "en" })).toEqual(["cat", "it's"]);
  expect(selectUnmarkedFamiliarWords({ ...input, learningLanguage: "fr" })).toEqual(["the", "cat", "it's"]);
});
