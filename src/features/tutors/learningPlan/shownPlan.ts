import type { PlanHistoryDetail } from "@/features/tutors/planHistory";
import { usePlanIndicator } from "@/features/tutors/planStore";
import type { PlanLesson } from "@/features/tutors/planTypes";
import { usePlanHistoryDetail, usePlanHistoryList, useSelectedPersonaKey } from "@/features/tutors/queries";

type ShownLesson = Pick<PlanLesson, "id" | "sortOrder" | "name" | "focus" | "lessonPoints"> & {
  status: string;
};

export interface ShownPlan {
  title: string;
  isCompleted: boolean;
  /** Lessons without a focus are still being written. */
  isGenerating: boolean;
  /** percent */
  progress: number;
  current: number;
  total: number;
  lessons: ShownLesson[];
  currentLessonId: number | null;
}

const isShown = (status?: string) => status === "active" || status === "completed";

export const hasBegun = ({ status }: Pick<ShownLesson, "status">) =>
  status === "done" || status === "in_progress";

/** The lesson that the learner has reached, where nobody counts it for them. */
const lastReached = (lessons: ShownLesson[]) =>
  lessons.filter(hasBegun).reduce((last, { sortOrder }) => Math.max(last, sortOrder), 0);

/** A plan of the learner's history, as a conversation would show it. */
export function planOfHistory(plan: PlanHistoryDetail): ShownPlan {
  const { title, status, doneLessons, totalLessons, lessons } = plan;
  return {
    title,
    isCompleted: status === "completed",
    isGenerating: false,
    progress: totalLessons > 0 ? (100 * doneLessons) / totalLessons : 0,
    current: doneLessons,
    total: totalLessons,
    lessons: lessons.map(({ points, ...lesson }) => ({
      ...lesson,
      // The history has other words for a lesson that is still to come.
      status: hasBegun(lesson) ? lesson.status : "scheduled",
      lessonPoints: points.map((point) => ({
        ...point,
        status: point.status === "done" ? "done" : "pending",
      })),
    })),
    currentLessonId: null,
  };
}

/**
 * The plan of a tutor: live while a conversation tells of it, else as the server keeps it. So it is there as well when
 * it is opened from Home before anybody has spoken.
 */
export function useShownPlan(personaKey?: string) {
  const { status: live, lessons, lessonProgress, currentLessonId, loading } = usePlanIndicator(personaKey);
  const hasLive = isShown(live?.status);
  const tutor = useSelectedPersonaKey(personaKey);
  const asksServer = !hasLive && !loading && tutor.personaKey !== "";
  const list = usePlanHistoryList(tutor.personaKey, { enabled: asksServer });
  const active = list.data?.plans.find(({ status }) => status === "active");
  const detail = usePlanHistoryDetail(active?.id ?? 0, { enabled: asksServer && active !== undefined });

  let plan: ShownPlan | null = null;
  if (live && hasLive) {
    plan = {
      title: live.title,
      isCompleted: live.status === "completed",
      isGenerating: live.generating ?? false,
      progress: live.progress,
      current: lessonProgress?.current ?? lastReached(lessons),
      total: Math.max(live.totalLessons ?? 0, 0),
      lessons,
      currentLessonId,
    };
  } else if (active && detail.data?.plan) plan = planOfHistory(detail.data.plan);

  return {
    plan,
    isLoading: loading || (!plan && (tutor.pending || list.isLoading || detail.isLoading)),
    hasFailed: !plan && (list.isLoadingError || detail.isLoadingError),
    retry: () => void (list.data ? detail.refetch() : list.refetch()),
  };
}

/** The lesson that is open before the learner opens another one. */
export function defaultLesson({ lessons, currentLessonId }: Pick<ShownPlan, "lessons" | "currentLessonId">) {
  const running = lessons.find(
    ({ id, status }) => status === "in_progress" && (currentLessonId === null || id === currentLessonId),
  );
  return (running ?? lessons.find(({ status }) => status === "scheduled"))?.sortOrder;
}
