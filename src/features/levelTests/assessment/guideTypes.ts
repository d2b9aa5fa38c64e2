import { flag, listOf, number, optional, orElse, record, required, text } from "@/data/answer";
import { type AssessmentKind, assessmentKind, readSkillLevels } from "./types";

// What the guide for new learners asks, plans and sets up.

export type GuideGoal = ReturnType<typeof readGuideGoal>;
const readGuideGoal = record({
  /** "exam", "work_study", "media", "speaking" or "interest" */
  goalType: text,
  /** "cet4", "cet6", "kaoyan", "toefl", "ielts" or "gre" */
  examCode: text,
  weeklyMinutes: number,
  focusSkills: listOf(assessmentKind),
});

export type GuideState = ReturnType<typeof readGuideState>;
export const readGuideState = record({
  /** "pending", "done" or "skipped" */
  guideStatus: text,
  skills: readSkillLevels,
  selfIntro: text,
  weakPoints: orElse(record({ speaking: listOf(required(text)) }), { speaking: [] }),
  goal: optional(readGuideGoal),
});

export interface GuideProfile {
  goalType: string;
  examCode?: string;
  weeklyMinutes: number;
  focusSkills: AssessmentKind[];
  selfReport: Partial<Record<AssessmentKind, string>>;
  /** only for those who want to speak better */
  weakPoints?: { speaking: string[] };
}

const readVoicePlan = record({
  topic: text,
  /** Where these are not told, they are 0. */
  frequencyDays: number,
  lessonCount: number,
  /** There is one already that goes on. */
  hasActive: flag,
});

export type GuidePlanSuggestion = ReturnType<typeof readGuidePlanSuggestion>;
export const readGuidePlanSuggestion = record({
  dailyWords: number,
  wordbook: optional(
    record({
      /** 0 or less: there is none to enable */
      lexiconId: number,
      name: text,
      /** The goal's own wordbook is not there yet; this one stands in for it. */
      comingSoon: flag,
      alreadyEnabled: flag,
      knownPct: number,
    }),
  ),
  voicePlan: readVoicePlan,
  reading: optional(
    record({ showId: required(number), title: text, weeklyArticles: number, alreadyReading: flag }),
  ),
  /** the best choice first */
  readingCandidates: listOf(
    record({
      showId: required(number),
      title: text,
      /** "comfort", "learn" or "challenge" */
      zone: text,
      isGoal: flag,
      /** of the text that the learner will understand; -1: not known */
      coveragePct: orElse(number, -1),
      /** So many words one needs to read it smoothly; 0: not known. */
      unlockVocab: number,
      alreadyReading: flag,
      weeklyArticles: number,
    }),
  ),
  /** "test", "self_report", or something else for a guess */
  vocabBasis: text,
  vocabSize: number,
});

export interface GuidePlanConfirmation {
  /** 0: none */
  lexiconId: number;
  /** new words a day */
  dailyGoal: number;
  /** Make a course now, talk about it with the tutor later, or have none. */
  voiceMode: "now" | "chat" | "skip";
  voiceTopic: string;
  voiceLessonCount: number;
  voiceFrequencyDays: number;
  /** Put it in the place of the course that goes on. */
  voiceOverride: boolean;
  personaKey: string;
  /** 0: none */
  showId: number;
}

export type GuideConfirmResult = ReturnType<typeof readGuideConfirmResult>;
export const readGuideConfirmResult = record({
  wordbookEnabled: flag,
  dailyGoalSet: flag,
  voicePlanCreated: flag,
  readingAdded: flag,
  /** "existing_plan_kept", "chat_mode" or "skipped" */
  voicePlanNote: text,
  /** the steps that failed */
  failedOps: listOf(required(text)),
});
