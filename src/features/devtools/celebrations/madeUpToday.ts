/*
 * Expands three done flags, a streak and a check-in into a full record of today. Tasks, paths,
 * counts and XP are derived from the same flags, so the parts agree on what is done. The day key,
 * the month and a few task fields come from the real day where it is known, with fallbacks for
 * some of them. Building a "before" and an "after" around the same real day gives two snapshots
 * that differ only by the spec.
 */
import { CELEB_HOME_LESSON, CELEBRATION_PLAN_TITLE } from "@/features/devtools/voicePreview/celebrationPlan";
import type { GamificationToday, TodayTask } from "@/features/progress/todayApi";
import { localDayKey } from "@/services/localDay";
import type { CelebrationTodaySpec } from "./homeScenarios";

/**
 * Told as `perfectXp` on every day, but added to the total only when all three tasks are done.
 */
const PERFECT_XP = 20;

/** A day as the server would tell it, around what is known of the real one. */
export function buildToday(
  { done, streak, checked }: CelebrationTodaySpec,
  real: GamificationToday | undefined,
): GamificationToday {
  const [wordbook, lesson, reading] = done;
  // Undefined both when no real day is known and when it lacks such a task, hence the optional
  // reads and the fallback persona below.
  const realTask = (type: string) => real?.tasks.find((task) => task.type === type);
  const state = (isDone: boolean) => ({ completed: isDone, xpAwarded: isDone });
  // The ids are fixed, so a task keeps its identity from one snapshot to the next and only its
  // state and progress change.
  const tasks: TodayTask[] = [
    {
      taskId: "debug-celebration-lexicon",
      type: "lexicon",
      name: "旅行高频词",
      slot: "main",
      position: "lexicon",
      reason: "rotate",
      target: 20,
      xp: 15,
      progress: wordbook ? 20 : 12,
      ...state(wordbook),
      lexiconId: realTask("lexicon")?.lexiconId,
      lexiconCode: realTask("lexicon")?.lexiconCode,
      detail: { reviewDone: wordbook ? 20 : 12, reviewTotal: 20, newDone: wordbook ? 5 : 0, newTotal: 5 },
    },
    {
      taskId: "debug-celebration-plan-lesson",
      type: "plan_lesson",
      name: CELEB_HOME_LESSON.name,
      slot: "commit",
      position: "plan",
      target: 5,
      xp: 20,
      progress: lesson ? 5 : 2,
      ...state(lesson),
      planTitle: CELEBRATION_PLAN_TITLE,
      planLessonOrder: CELEB_HOME_LESSON.ordinal,
      personaKey: realTask("plan_lesson")?.personaKey ?? "jasmine",
    },
    {
      taskId: "debug-celebration-reading",
      type: "reading",
      slot: "growth",
      position: "reading",
      reason: "fresh",
      target: 1,
      xp: 10,
      progress: Number(reading),
      ...state(reading),
    },
  ];
  const perfectDone = done.filter(Boolean).length;
  const perfectAchieved = perfectDone === done.length;
  // The bonus needs a check-in and a streak above 1: day 1 gives 5 + 0, day 6 gives 5 + 3. With
  // only the wordbook done on day 6 the total is 5 + 3 + 15 = 23.
  const xp = {
    checkinBase: checked ? 5 : 0,
    checkinBonus: checked && streak > 1 ? 3 : 0,
    tasks: tasks.reduce((sum, task) => sum + (task.completed ? (task.xp ?? 0) : 0), 0),
    perfect: perfectAchieved ? PERFECT_XP : 0,
  };
  return {
    dayKey: real?.dayKey ?? localDayKey(),
    streakDays: streak,
    checkedToday: checked,
    paths: [
      {
        type: "review",
        progress: wordbook ? 20 : 12,
        target: 10,
        achieved: wordbook,
        nearest: !wordbook,
      },
      { type: "voice", progress: Number(lesson), target: 1, achieved: lesson, nearest: false },
      { type: "reading", progress: Number(reading), target: 1, achieved: reading, nearest: false },
    ],
    tasks,
    perfectDone,
    perfectTotal: done.length,
    perfectAchieved,
    perfectXp: PERFECT_XP,
    todayXp: { ...xp, total: xp.checkinBase + xp.checkinBonus + xp.tasks + xp.perfect },
    month: real?.month ?? { attended: 12, perfect: 3, repairCards: 1 },
    cta: null,
  };
}
