import type { GuideProfile, GuideState } from "@/features/levelTests/assessment/guideTypes";
import type { AssessmentKind } from "@/features/levelTests/assessment/types";
import type { UserSettings } from "@/services/userSettings";
import { SELF_BANDS, SKILLS } from "./choices";

export type Bands = Partial<Record<AssessmentKind, string>>;

/** What the learner says of themselves in the first two steps. */
export interface Learner {
  goalType: string;
  /** kept when the goal is no exam any more */
  examCode: string;
  weeklyMinutes: number;
  focusSkills: AssessmentKind[];
  weakPoints: string[];
  selfIntro: string;
  selfReport: Bands;
  /** whose level was taken from the settings, and not touched since */
  prefilled: AssessmentKind[];
}

export const NEW_LEARNER: Learner = {
  goalType: "",
  examCode: "",
  weeklyMinutes: 180,
  focusSkills: [],
  weakPoints: [],
  selfIntro: "",
  selfReport: {},
  prefilled: [],
};

/** The level of the settings, where it is one that learners may say of a skill. */
export function settingsLevel({ proficiencyLevel, englishLevel }: UserSettings): string {
  const level = proficiencyLevel || englishLevel;
  return SELF_BANDS.find((band) => band === level) ?? "";
}

export const bandsFrom = ({ skills }: Pick<GuideState, "skills">, source: "test" | "self_report"): Bands =>
  Object.fromEntries(skills.filter((one) => one.source === source).map(({ skill, band }) => [skill, band]));

/** What the server knows already; skills of which it knows nothing start at the level of the settings. */
export function learnerFrom(state: GuideState, level: string): Learner {
  const { goal, selfIntro, weakPoints } = state;
  const known = { ...bandsFrom(state, "self_report"), ...bandsFrom(state, "test") };
  const prefilled = level ? SKILLS.map(({ value }) => value).filter((skill) => !known[skill]) : [];
  return {
    ...NEW_LEARNER,
    ...(goal?.goalType && {
      goalType: goal.goalType,
      examCode: goal.examCode,
      weeklyMinutes: goal.weeklyMinutes > 0 ? goal.weeklyMinutes : NEW_LEARNER.weeklyMinutes,
      focusSkills: goal.focusSkills,
    }),
    selfIntro,
    weakPoints: weakPoints.speaking,
    selfReport: {
      ...bandsFrom(state, "self_report"),
      ...Object.fromEntries(prefilled.map((skill) => [skill, level])),
    },
    prefilled,
  };
}

export const isGoalComplete = ({ goalType, examCode }: Learner) =>
  goalType === "exam" ? examCode !== "" : goalType !== "";

export const profileOf = (learner: Learner): GuideProfile => ({
  goalType: learner.goalType,
  examCode: learner.examCode || undefined,
  weeklyMinutes: learner.weeklyMinutes,
  focusSkills: learner.focusSkills,
  selfReport: learner.selfReport,
  weakPoints: learner.focusSkills.includes("speaking") ? { speaking: learner.weakPoints } : undefined,
});
