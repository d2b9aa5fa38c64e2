/*
 * Checks that the cut to two comes before the filter: of three examples the first two are taken,
 * and the empty one drops out.
 */
import { readWordDetailExampleSources } from "@/features/words/types";
import { aiExamplesToShow } from "./wordSources";

test("a later example does not take the place of one without a sentence", () => {
  const { ai_examples } = readWordDetailExampleSources({
    ai_examples: [{ sentence: "" }, { sentence: "A ferry came." }, { sentence: "It left again." }],
  });
  expect(aiExamplesToShow(ai_examples).map(({ sentence }) => sentence)).toEqual(["A ferry came."]);
});
