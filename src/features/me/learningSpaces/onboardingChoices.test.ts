import { learningLanguageOptions, startingLanguage } from "./onboardingChoices";

const language = (learningLanguage: string, selectable: boolean) => ({
  learningLanguage,
  displayName: `The ${learningLanguage} language`,
  selectable,
});

test("languages with a space come first and once; only what is open can be chosen", () => {
  const options = learningLanguageOptions({
    spaces: [
      { id: 1, learningLanguage: "fr", status: "Ready" },
      { id: 2, learningLanguage: "it", status: "ready" },
      { id: 3, learningLanguage: "es", status: "preparing" },
    ],
    availableLearningLanguages: [language("en", true), language("fr", true), language("es", false)],
  });
  expect(options.map(({ value, disabled }) => [value, disabled])).toEqual([
    ["fr", false],
    ["it", true],
    ["en", false],
    ["es", true],
  ]);
  expect(startingLanguage({ learningLanguage: "en" }, options)).toBe("en");
  const inSpanish = { learningLanguage: "en", currentLearningSpace: { id: 3, learningLanguage: "es" } };
  expect(startingLanguage(inSpanish, options)).toBe("fr");
  expect(startingLanguage({}, [])).toBe("");
});
