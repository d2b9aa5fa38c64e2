import type { PlanHistoryItem } from "@/features/tutors/planHistory";
import { countCurrentLessonProgress } from "@/features/tutors/planLessons";
import { usePlanIndicator } from "@/features/tutors/planStore";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";

/** How far the learner has come with the tutor's plan: by the list of plans, else by the last conversation. */
export function usePlanProgress(
  personaKey: string,
  plan?: PlanHistoryItem,
): { label: string; isCompleted: boolean } | null {
  const { t } = useMobileCoreI18n();
  const { status: live, lessons, lessonProgress } = usePlanIndicator(personaKey || null);
  const isCompleted = live?.status === "completed";
  if (plan) {
    const { doneLessons: done, totalLessons: total } = plan;
    return { label: t("today_plan_lessons_chip", { done, total }), isCompleted };
  }

  const total = live?.totalLessons ?? 0;
  if (total <= 0 || !(isCompleted || live?.status === "active")) return null;
  const current = countCurrentLessonProgress(lessons, total, lessonProgress?.current);
  return { label: t("voice_plan_progress_label", { current, total }), isCompleted };
}
