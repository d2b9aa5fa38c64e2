import type { PlanChange, PlanChangeEvent, PlanLesson } from "@/features/tutors/planTypes";

/** Whether the sheet has something to play for it. */
export const shouldQueueAnimation = ({ kind }: PlanChange): boolean =>
  kind === "enter" || kind === "point_done" || kind === "lesson_done";

/** Whether the sheet goes by itself once it has played it; a finished plan has an end of its own. */
export const shouldAutoClose = ({ kind, isFinal }: PlanChange): boolean =>
  kind === "enter" || kind === "point_done" || (kind === "lesson_done" && !isFinal);

const LONGEST_QUEUE = 10;

/** Nobody watches a long backlog: only the newest of it is played. */
export const cleanQueuedChanges = (queue: PlanChangeEvent[]): PlanChangeEvent[] =>
  queue.length > LONGEST_QUEUE ? queue.slice(-1) : queue;

type NamedLesson = Pick<PlanLesson, "name" | "focus">;

export const lessonTitle = (lesson: NamedLesson | undefined): string => lesson?.name || lesson?.focus || "";

/** The lesson that is planned for first among those to come. */
export const nextScheduled = (lessons: readonly PlanLesson[]): PlanLesson | undefined =>
  lessons
    .filter(({ status }) => status === "scheduled")
    .sort((one, other) => one.sortOrder - other.sortOrder)[0];

export interface TransitionSnapshot {
  completedLessonName: string;
  nextLesson: PlanLesson | undefined;
  isPlanDone: boolean;
}

/** What there is to say about a lesson that has just been finished. */
export function readTransition(
  change: PlanChange,
  lessons: readonly PlanLesson[],
  planStatus: string | undefined,
): TransitionSnapshot {
  const isPlanDone = change.isFinal === true || planStatus === "completed";
  const completed = lessons.find(({ id }) => id === change.lessonId);
  return {
    completedLessonName: lessonTitle(completed) || change.completedName || "",
    nextLesson: isPlanDone
      ? undefined
      : (lessons.find(({ status }) => status === "in_progress") ?? nextScheduled(lessons)),
    isPlanDone,
  };
}
