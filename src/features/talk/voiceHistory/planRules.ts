import type { PlanHistoryItem, PlanHistoryLesson } from "@/features/tutors/planHistory";
import type { MessageKey } from "@/i18n/messages";

export function statusLabelKey({
  status,
  abandonReason,
}: Pick<PlanHistoryItem, "status" | "abandonReason">): MessageKey {
  if (status === "active") return "voice_plans_status_active";
  if (status === "completed") return "voice_plans_status_completed";
  if (abandonReason === "superseded") return "voice_plans_status_superseded";
  if (abandonReason === "admin_archived") return "voice_plans_status_archived";
  return "voice_plans_status_abandoned";
}

/** It ended before its last lesson. */
export const hasStopped = ({ status }: Pick<PlanHistoryItem, "status">): boolean =>
  status !== "active" && status !== "completed";

export const percentDone = (done: number, total: number): number =>
  total > 0 ? Math.min(100, Math.round((done / total) * 100)) : 0;

export const countDonePoints = ({ points }: Pick<PlanHistoryLesson, "points">): number =>
  points.filter(({ status }) => status === "done").length;

/** The lesson that runs, else one that was begun. */
export function defaultExpandedLessonId(
  lessons: Pick<PlanHistoryLesson, "id" | "status" | "points">[],
): number | undefined {
  const running = lessons.find(({ status }) => status === "in_progress");
  const begun = lessons.find((lesson) => lesson.status !== "done" && countDonePoints(lesson) > 0);
  return (running ?? begun)?.id;
}
