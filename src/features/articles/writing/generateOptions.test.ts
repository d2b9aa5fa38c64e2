import { createMobileCoreTranslator } from "@/i18n/translator";
import { CUSTOM, NO_CHOICES, optionsOf, savedChoices, summaryOf } from "./generateOptions";

const t = createMobileCoreTranslator("en");

test.each([
  [undefined, "auto"],
  [0, "auto"],
  [79, "auto"],
  [80, "short"],
  [250, "medium"],
  [350, "auto"],
  [500, "long"],
])("a preferred length of %p words opens on %p", (preferredArticleLength, length) => {
  expect(
    savedChoices({ currentLearningSpace: { id: 1, learningLanguage: "en", preferredArticleLength } }),
  ).toEqual({ level: "", length });
});

test("the level is the one chosen for articles, else the learner's own", () => {
  const space = { id: 1, learningLanguage: "en", proficiencyLevel: "b2" };
  expect(savedChoices({ currentLearningSpace: { ...space, preferredArticleLevel: "a2" } }).level).toBe("a2");
  expect(savedChoices({ currentLearningSpace: space }).level).toBe("b2");
  expect(savedChoices({ englishLevel: "c1" }).level).toBe("c1");
  expect(savedChoices(null).level).toBe("");
});

test("what is left open is left to the server", () => {
  expect(optionsOf(NO_CHOICES)).toEqual({
    proficiencyLevel: "",
    targetLength: 0,
    targetLengthAuto: true,
    topic: "",
    style: "",
  });
  expect(summaryOf(NO_CHOICES, t)).toBe("Any topic · Any style · Auto length");
});

test("own words on the topic are sent trimmed, the mark for them never", () => {
  const choices = { ...NO_CHOICES, level: "b1", length: "long", topic: CUSTOM, style: "Dialogue" } as const;
  expect(optionsOf({ ...choices, customTopic: " Tea " })).toMatchObject({
    topic: "Tea",
    style: "Dialogue",
    targetLength: 450,
    targetLengthAuto: false,
  });
  expect(optionsOf(choices).topic).toBe("");
  expect(summaryOf(choices, t)).toBe("Custom · Dialogue · Long (400–500) · B1");
});
