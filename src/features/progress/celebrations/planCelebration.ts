/*
 * Turns a change in the learning plan into what a celebration needs to know, and works out the
 * figures and special kinds that go with finished lessons. interpretPlanChange puts the lessons in
 * order, finds the one concerned and the one after it, and fills in a flat record, with empty
 * values for what it cannot find. The day counts rest on the completion times that can be parsed.
 * Nothing here keeps state; the clock and time zone are read only when consecutiveLessonDays gets
 * no offset.
 */
import type { MessageKey } from "@/i18n/messages";
import type { CelebrationTier } from "./rules";

/** What a celebration reads of a change in the learning plan. */
export interface ChangeOfPlan {
  kind: string;
  lessonId?: number;
  pointId?: number;
  isFinal?: boolean;
}

interface Lesson {
  id: number;
  sortOrder: number;
  name: string;
  status: string;
  plannedDate?: string;
  localDate?: string;
  completedAt?: string;
  lessonPoints?: { id: number }[];
}

/** What a celebration reads of the learning plan. */
export interface PlanToCelebrate {
  planId: number;
  plan?: { status: string; totalLessons?: number };
  lessons?: Lesson[];
  nextLessonId?: number | null;
}

export interface PlanCelebration {
  kind: "point" | "lesson" | "plan";
  planId: number;
  lessonId: number | null;
  pointId: number | null;
  lessonName: string;
  lessonOrdinal: number;
  nextLessonName: string;
  nextLessonDate: string | null;
  totalLessons: number;
  totalPoints: number;
  /** of the whole plan, once it is done */
  spanDays: number;
}

export interface PlanDoneStats {
  lessons: number;
  points: number;
  spanDays: number;
}

export const tierForPlanEvent = (kind: PlanCelebration["kind"]): CelebrationTier =>
  (({ point: "T1", lesson: "T2", plan: "T3" }) as const)[kind];

/** What a change in the learning plan means for celebrations; most changes mean nothing. */
export function interpretPlanChange(
  change: ChangeOfPlan,
  card: PlanToCelebrate | null | undefined,
): PlanCelebration | null {
  if (!card || (change.kind !== "point_done" && change.kind !== "lesson_done")) return null;
  // Sorting works in place, so a copy is sorted and the caller's card keeps its order. nextLesson
  // relies on this order.
  const lessons = [...(card.lessons ?? [])].sort((one, other) => one.sortOrder - other.sortOrder);
  // A lesson id that is missing or not on the card falls back to the lesson that holds the point.
  const lesson =
    lessons.find(({ id }) => change.lessonId && id === change.lessonId) ??
    lessonForPoint(lessons, change.pointId);
  const isPlanDone = change.isFinal === true || card.plan?.status === "completed";
  // A finished point stays a "point" even when the plan is done; only a finished lesson can become
  // "plan".
  const kind = change.kind === "point_done" ? "point" : isPlanDone ? "plan" : "lesson";
  // Only a lesson looks ahead; a point or a plan leaves the next name empty and the date null.
  const next = kind === "lesson" ? nextLesson(lessons, lesson, card.nextLessonId) : undefined;
  return {
    kind,
    planId: card.planId,
    lessonId: lesson?.id ?? change.lessonId ?? null,
    pointId: change.pointId ?? null,
    lessonName: lesson?.name ?? "",
    lessonOrdinal: lesson?.sortOrder ?? 0,
    nextLessonName: next?.name ?? "",
    nextLessonDate: next?.plannedDate || next?.localDate || null,
    totalLessons: card.plan?.totalLessons ?? lessons.length,
    totalPoints: lessons.reduce((sum, { lessonPoints }) => sum + (lessonPoints?.length ?? 0), 0),
    spanDays: kind === "plan" ? planSpanDays(lessons) : 0,
  };
}

const lessonForPoint = (lessons: Lesson[], pointId: number | undefined) =>
  lessons.find(({ lessonPoints }) => pointId && lessonPoints?.some(({ id }) => id === pointId));

/**
 * The id named by the card wins, whatever that lesson's status. Otherwise it is the first
 * scheduled lesson after the finished one: after sortOrder 2, a scheduled 3 but not a scheduled 1.
 * If the finished lesson is unknown, the first scheduled one is taken.
 */
const nextLesson = (lessons: Lesson[], done: Lesson | undefined, nextId: number | null | undefined) =>
  lessons.find(({ id }) => nextId && id === nextId) ??
  lessons.find(({ status, sortOrder }) => status === "scheduled" && (!done || sortOrder > done.sortOrder));

const DAY = 86_400_000;

/**
 * A missing or unreadable date parses to NaN and is dropped, so open lessons need no check of
 * their own.
 */
const completionTimes = (lessons: Pick<Lesson, "completedAt">[]) =>
  lessons.map(({ completedAt }) => Date.parse(completedAt ?? "")).filter(Number.isFinite);

/** From the first completed lesson to the last, both days counted. */
export function planSpanDays(lessons: Pick<Lesson, "completedAt">[]): number {
  // These are UTC days, unlike the local ones in consecutiveLessonDays. Completions on 1 and 3
  // March give 3 - 1 + 1 = 3.
  const days = completionTimes(lessons).map((time) => Math.floor(time / DAY));
  // Without completions the length of 0 is the result; Math.max of nothing would be -Infinity.
  return days.length && Math.max(...days) - Math.min(...days) + 1;
}

export function planStatsMessage({ lessons, points, spanDays }: PlanDoneStats): {
  key: MessageKey;
  vars: Record<string, number>;
} {
  // A plan of one lesson is described by its points alone, without days.
  return lessons <= 1
    ? { key: "celebration_plan_stats_points", vars: { points } }
    : { key: "celebration_plan_stats", vars: { lessons, points, days: spanDays } };
}

/** How many local days in a row, up to today, have a completed lesson. The offset is that of `getTimezoneOffset`. */
export function consecutiveLessonDays(
  lessons: Pick<Lesson, "completedAt">[],
  now: Date | number,
  offsetMinutes = new Date(now).getTimezoneOffset(),
): number {
  // The offset is positive west of UTC, so it is subtracted: -480 moves the time eight hours
  // ahead.
  const localDay = (time: number) => Math.floor((time - offsetMinutes * 60_000) / DAY);
  // As a set, several lessons on one day count once.
  const days = new Set(completionTimes(lessons).map(localDay));
  const today = localDay(Number(now));
  let count = 0;
  // Starts with today, so a day without a lesson yet gives 0, even after a run up to yesterday.
  while (days.has(today - count)) count += 1;
  return count;
}

/** What makes a finished lesson a special one. */
export type LessonEgg = "first" | "perfect" | "combo" | "dawn" | "night";

/**
 * A lesson without points is never perfect, though 0 >= 0 would hold.
 */
export const isPerfectLessonInSession = (pointsDone: number, pointsOfLesson: number): boolean =>
  pointsOfLesson > 0 && pointsDone >= pointsOfLesson;

interface FinishedLesson {
  lifetimeLessons: number | null;
  perfectInSession: boolean;
  consecutiveLessonDays: number;
  localHour: number;
}

/**
 * The first rule that fits wins, so the order is the ranking. A `lifetimeLessons` of null is
 * simply not the first.
 */
export function resolveLessonEgg(lesson: FinishedLesson): LessonEgg | null {
  if (lesson.lifetimeLessons === 1) return "first";
  if (lesson.perfectInSession) return "perfect";
  if (lesson.consecutiveLessonDays >= 5) return "combo";
  if (lesson.localHour >= 5 && lesson.localHour < 8) return "dawn";
  // The night runs over midnight, hence "or": hours 23, 0, 1 and 2. Hours 3 and 4 are neither
  // night nor dawn.
  return lesson.localHour >= 23 || lesson.localHour < 3 ? "night" : null;
}
