import type { GuidePlanConfirmation, GuidePlanSuggestion } from "@/features/levelTests/assessment/guideTypes";

export const TOPIC_MAX_LEN = 60;

/** What the learner makes of the suggested plan. */
export interface PlanChoice {
  showId: number;
  isWordbookChosen: boolean;
  dailyGoal: number;
  voiceMode: "now" | "chat";
  topic: string;
  frequencyDays: number;
  /** The new course takes the place of the one that goes on. */
  replacesCourse: boolean;
}

/** The plan as it was suggested. */
export const choiceFrom = ({
  dailyWords,
  voicePlan,
  reading,
  readingCandidates,
}: GuidePlanSuggestion): PlanChoice => ({
  showId: readingCandidates[0]?.showId ?? reading?.showId ?? 0,
  isWordbookChosen: true,
  dailyGoal: dailyWords || 20,
  voiceMode: "now",
  topic: voicePlan.topic,
  frequencyDays: voicePlan.frequencyDays || 2,
  replacesCourse: false,
});

export const lessonCountOf = ({ voicePlan }: GuidePlanSuggestion) => voicePlan.lessonCount || 7;

export const shownShow = ({ reading, readingCandidates }: GuidePlanSuggestion, { showId }: PlanChoice) =>
  readingCandidates.find((one) => one.showId === showId) ?? reading;

/** A wordbook that is in use, or that stands in for another, cannot be left out. */
export const isWordbookFixed = ({ wordbook }: GuidePlanSuggestion) =>
  wordbook?.comingSoon || wordbook?.alreadyEnabled || false;

/** Whether there is enough for the course. The tutor is asked for by both ways on. */
export const isCourseReady = ({ voiceMode, topic }: PlanChoice) =>
  voiceMode === "chat" || topic.trim() !== "";

export function confirmationOf(
  plan: GuidePlanSuggestion,
  choice: PlanChoice,
  { personaKey, withCourse }: { personaKey: string; withCourse: boolean },
): GuidePlanConfirmation {
  const { wordbook, reading } = plan;
  const isWordbookIn = isWordbookFixed(plan) || choice.isWordbookChosen;
  return {
    lexiconId: isWordbookIn ? Math.max(0, wordbook?.lexiconId ?? 0) : 0,
    dailyGoal: choice.dailyGoal,
    voiceMode: withCourse ? choice.voiceMode : "skip",
    voiceTopic: withCourse && choice.voiceMode === "now" ? choice.topic.trim() : "",
    voiceLessonCount: lessonCountOf(plan),
    voiceFrequencyDays: choice.frequencyDays,
    voiceOverride: choice.replacesCourse,
    personaKey,
    showId: choice.showId || reading?.showId || 0,
  };
}
