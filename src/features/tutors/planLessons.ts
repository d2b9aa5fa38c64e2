import type { Translator } from "@/i18n/messages";
import type { PlanLesson } from "./planTypes";

const DAY = 86_400_000;

/** How many lessons the learner has reached. A count from the server comes first. */
export function countCurrentLessonProgress(
  lessons: Pick<PlanLesson, "sortOrder" | "status">[],
  total: number,
  given?: number | null,
): number {
  const reached = lessons
    .filter(({ status }) => status === "done" || status === "in_progress")
    .map(({ sortOrder }) => sortOrder ?? 0);
  const count = typeof given === "number" && given >= 0 ? given : Math.max(0, ...reached);
  return total > 0 ? Math.min(count, total) : count;
}

/** The lesson that runs now. With an id it is that one or none. */
export const resolveCurrentLesson = <Lesson extends Pick<PlanLesson, "id" | "status">>(
  lessons: Lesson[],
  id?: number | null,
): Lesson | undefined =>
  lessons.find((lesson) => lesson.status === "in_progress" && (typeof id !== "number" || lesson.id === id));

/** The beginning of the planned day where the learner is, else the planned moment. */
export function parseLessonDate({
  plannedDate,
  localDate,
  scheduledAt,
}: Partial<Pick<PlanLesson, "plannedDate" | "localDate" | "scheduledAt">>): Date | null {
  const day = plannedDate || localDate;
  const date = new Date(day ? `${day}T00:00:00` : (scheduledAt ?? ""));
  return Number.isNaN(date.getTime()) ? null : date;
}

/** Such as "Mar 5". */
export const formatScheduledDate = (date: Date, locale: string): string =>
  date.toLocaleDateString(locale, { month: "short", day: "numeric" });

const startOfDay = (date: Date) => new Date(date.getFullYear(), date.getMonth(), date.getDate()).getTime();

/** Counts calendar days, also over a change to summer time. */
export const daysUntil = (date: Date, now = Date.now()): number =>
  Math.round((startOfDay(date) - startOfDay(new Date(now))) / DAY);

export function daysUntilLabel(days: number, t: Translator): string {
  if (days <= 0) return t("core_voice_plan_next_today");
  return days === 1 ? t("core_voice_plan_next_in_one_day") : t("core_voice_plan_next_in_days", { n: days });
}
