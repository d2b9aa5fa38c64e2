/*
 * Checks how the learner's answers are first filled in from server and settings, and what of them
 * goes into the saved profile.
 */
import { readGuideState } from "@/features/levelTests/assessment/guideTypes";
import { isGoalComplete, learnerFrom, NEW_LEARNER, profileOf, settingsLevel } from "./learner";

// The tested vocab and the self-reported reading count as known, so only listening and speaking
// take b1 from the settings.
test("the level of the settings fills in what neither a test nor the learner has told", () => {
  const state = readGuideState({
    skills: [
      { skill: "vocab", band: "b2", source: "test" },
      { skill: "reading", band: "a2", source: "self_report" },
    ],
    goal: { goalType: "media", weeklyMinutes: 0 },
  });
  expect(learnerFrom(state, "b1")).toMatchObject({
    goalType: "media",
    weeklyMinutes: 180,
    selfReport: { reading: "a2", listening: "b1", speaking: "b1" },
    prefilled: ["listening", "speaking"],
  });
  // Without a level in the settings nothing is prefilled, and the self-report keeps just what the
  // learner said.
  expect(learnerFrom(state, "").selfReport).toEqual({ reading: "a2" });
});

// englishLevel counts only when proficiencyLevel is empty. Levels outside SELF_BANDS, such as a1
// and c2, give no level at all.
test.each([
  [{ proficiencyLevel: "b2", englishLevel: "a2" }, "b2"],
  [{ proficiencyLevel: "", englishLevel: "c1" }, "c1"],
  [{ proficiencyLevel: "a1" }, ""],
  [{ proficiencyLevel: "c2" }, ""],
  [{ proficiencyLevel: "not_set" }, ""],
])("the settings %j give every skill the level %j", (settings, level) => {
  expect(settingsLevel(settings)).toBe(level);
});

test("the profile keeps the exam, and the weak points only of those who want to speak better", () => {
  const learner = { ...NEW_LEARNER, goalType: "exam", weakPoints: ["I freeze"] };
  expect(isGoalComplete(learner)).toBe(false);
  // The exam code outlives the change of goal.
  const watcher = { ...learner, goalType: "media", examCode: "ielts" };
  expect(isGoalComplete(watcher)).toBe(true);
  expect(profileOf(watcher)).toMatchObject({ goalType: "media", examCode: "ielts", weakPoints: undefined });
  expect(profileOf({ ...watcher, focusSkills: ["speaking"] }).weakPoints).toEqual({ speaking: ["I freeze"] });
});
