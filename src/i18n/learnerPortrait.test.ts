import { localizeLearnerPortrait } from "./learnerPortrait";
import type { Translator } from "./messages";

const t = ((key: string) =>
  key === "profile_portrait_personal_facts" ? "个人情况" : "学习偏好") as Translator;

test.each([
  [
    "  • Personal_Facts ：has a cat\nlearning  preference: slowly",
    "  • 个人情况 ：has a cat\n学习偏好: slowly",
  ],
  ["**Personal facts**: bold", "**Personal facts**: bold"],
  ["She told me personal facts: many", "She told me personal facts: many"],
])("headings at the start of a line are translated: %j", (portrait, shown) => {
  expect(localizeLearnerPortrait(portrait, t)).toBe(shown);
});
