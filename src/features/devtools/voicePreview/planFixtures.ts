/*
 * Builds three sample lessons and combines them into snapshots of one travel plan, from the second
 * lesson under way to the whole plan completed. The helpers copy a lesson with some fields changed
 * and never alter the one they are given, because the snapshots share the same lesson objects.
 * Dates are relative to the day on which the module loads. `planData` turns a plan and its lessons
 * into the shape the scenarios take.
 */
import type { LivePlan, PlanCardData, PlanLesson } from "@/features/tutors/planTypes";
import { localDate } from "./previewDays";

/**
 * `time` has to be "HH:MM", since the seconds are added here: "10:00" becomes "T10:00:00Z" after
 * the date.
 */
const at = (days: number, time: string) => `${localDate(days)}T${time}:00Z`;

/** By their ids; the first ones are done. */
const points = (contents: Record<number, string>, done: number): PlanLesson["lessonPoints"] =>
  Object.entries(contents).map(([id, content], index) => ({
    id: Number(id),
    content,
    status: index < done ? "done" : "pending",
  }));

const AIRPORT: PlanLesson = {
  id: 101,
  sortOrder: 1,
  name: "Airport check-in",
  focus: "Polite requests",
  scenario: "airport",
  status: "done",
  plannedDate: localDate(-2),
  scheduledAt: at(-2, "10:00"),
  completedAt: at(-2, "10:20"),
  lessonPoints: points({ 1: "Ask for a window seat", 2: "Spell your name" }, 2),
};
/**
 * Points 11 and 12 are done, so 13 is the next to be ticked. Integer keys of an object are listed
 * in ascending order, so the count of done points runs from the lowest id, whatever order they are
 * written in.
 */
const CAFE: PlanLesson = {
  id: 102,
  sortOrder: 2,
  name: "Ordering at a café",
  focus: "Would you mind…",
  scenario: "cafe",
  status: "in_progress",
  plannedDate: localDate(0),
  scheduledAt: at(0, "10:00"),
  lessonPoints: points(
    {
      11: "Order something to drink",
      12: "Ask what's in the cake",
      13: "Say it again when nobody hears you",
      14: "Ask for the bill",
    },
    2,
  ),
};
const HOTEL: PlanLesson = {
  id: 103,
  sortOrder: 3,
  name: "Hotel complaints",
  focus: "Softening language",
  scenario: "hotel",
  status: "scheduled",
  plannedDate: localDate(2),
  scheduledAt: at(2, "10:00"),
  lessonPoints: points({ 21: "Say what's wrong with the room", 22: "Ask for a way to fix it" }, 0),
};

/**
 * Here `done` is the id of a point, whereas in `points` it is a count. An id that isn't in the
 * lesson leaves all the statuses as they were, and the lesson's own status never changes.
 */
const withPoint = (lesson: PlanLesson, done: number): PlanLesson => ({
  ...lesson,
  lessonPoints: lesson.lessonPoints?.map((point) =>
    point.id === done ? { ...point, status: "done" } : point,
  ),
});
/**
 * Ticks the points along with the lesson, so that the two can't disagree. The planned date stays.
 */
const finished = (lesson: PlanLesson): PlanLesson => ({
  ...lesson,
  status: "done",
  completedAt: new Date().toISOString(),
  lessonPoints: lesson.lessonPoints?.map((point) => ({ ...point, status: "done" })),
});
const CAFE_DONE = finished(CAFE);
const HOTEL_TODAY: PlanLesson = { ...HOTEL, status: "in_progress", plannedDate: localDate(0) };

/**
 * The base of all the snapshots. `progress` and the lesson ids are written by hand, not worked out
 * from the lessons, so a snapshot has to override each one that differs.
 */
const PLAN: LivePlan = {
  planId: 7,
  status: "active",
  title: "Travel English in 3 lessons",
  goal: "Travel confidently",
  totalLessons: 3,
  progress: 45,
  generating: false,
  lessonProgress: { current: 2, total: 3 },
  dailyLessonStatus: "in_progress",
  currentLessonId: 102,
  nextLessonId: 103,
};
/**
 * Spread after `PLAN`, or the ids of the second lesson would win. No lesson follows the third,
 * hence the null.
 */
const LAST_LESSON = { lessonProgress: { current: 3, total: 3 }, currentLessonId: 103, nextLessonId: null };

/**
 * Repeats five fields of the plan at the top level of the card. Taking them from `plan` keeps both
 * places equal.
 */
export function planData(plan: LivePlan, lessons: PlanLesson[]): PlanCardData {
  const { planId, lessonProgress, dailyLessonStatus, currentLessonId, nextLessonId } = plan;
  return { planId, plan, lessons, lessonProgress, dailyLessonStatus, currentLessonId, nextLessonId };
}

export const PLAN_IN_PROGRESS = planData(PLAN, [AIRPORT, CAFE, HOTEL]);
/**
 * Three of the four café points are now done; the plan's own figures stay as they were.
 */
export const PLAN_POINT_TICKED = planData(PLAN, [AIRPORT, withPoint(CAFE, 13), HOTEL]);
export const PLAN_GENERATING = planData(
  { ...PLAN, generating: true, currentLessonId: null, dailyLessonStatus: "none" },
  [AIRPORT],
);
/**
 * The next lesson is still 103, inherited from `PLAN`, while no lesson is current.
 */
export const PLAN_BETWEEN_LESSONS = planData(
  { ...PLAN, progress: 66, currentLessonId: null, dailyLessonStatus: "completed_today" },
  [AIRPORT, CAFE_DONE, HOTEL],
);
export const PLAN_NEXT_LESSON_STARTED = planData({ ...PLAN, ...LAST_LESSON, progress: 66 }, [
  AIRPORT,
  CAFE_DONE,
  HOTEL_TODAY,
]);
/**
 * One point of the last lesson is left, 22, so that `PLAN_COMPLETED` can follow directly.
 */
export const PLAN_FINAL_LESSON = planData({ ...PLAN, ...LAST_LESSON, progress: 90 }, [
  AIRPORT,
  CAFE_DONE,
  withPoint(HOTEL_TODAY, 21),
]);
/**
 * `currentLessonId` has to come after `LAST_LESSON`, which would otherwise set it back to 103.
 */
export const PLAN_COMPLETED = planData(
  {
    ...PLAN,
    ...LAST_LESSON,
    status: "completed",
    progress: 100,
    currentLessonId: null,
    dailyLessonStatus: "none",
  },
  [AIRPORT, CAFE_DONE, finished(HOTEL)],
);
