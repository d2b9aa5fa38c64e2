import { inOneLanguage } from "../bilingual";
import { currentSpace } from "../settings/learningSpaces";
import { lessonScript } from "../talks/scripts";
import type { Account, World } from "../world";
import { learningPlansOf, lessonOfToday, type Plan, type PlanStep } from "./planRecords";

/** The plan as a conversation shows it, with what has just happened to it. */
export function planCard(world: World, account: Account, plan: Plan, isChinese: boolean, step?: PlanStep) {
  const { title, goal } = inOneLanguage(plan, isChinese);
  const { lesson: today, status } = lessonOfToday(world, account, plan);
  const current = plan.lessons.find(({ doneAt }) => !doneAt);
  const isDue = status === "due";
  const lessons = plan.lessons.map((lesson, index) => {
    const script = inOneLanguage(lessonScript(lesson.script), isChinese);
    return {
      id: lesson.id,
      sortOrder: index + 1,
      name: script.name,
      focus: script.focus,
      scenario: script.scenario,
      status: lesson.doneAt ? "done" : isDue && lesson === today ? "in_progress" : "scheduled",
      plannedDate: lesson.localDate,
      completedAt: lesson.doneAt,
      lessonPoints: script.points.map((point, at) => ({
        id: lesson.id * 100 + at,
        content: point.content,
        status: lesson.donePoints.includes(point.id) ? "done" : "pending",
      })),
    };
  });
  const done = lessons.filter((lesson) => lesson.status === "done").length;
  const shared = {
    planId: plan.id,
    lessonProgress: { current: done, total: lessons.length },
    dailyLessonStatus: isDue ? "in_progress" : status === "completed" ? "completed_today" : "none",
    currentLessonId: isDue ? (today?.id ?? null) : null,
    nextLessonId: plan.lessons.find((lesson) => !lesson.doneAt && !(isDue && lesson === current))?.id ?? null,
  };
  const changed = lessons.find(({ id }) => id === step?.lessonId);
  const pointAt = plan.lessons
    .filter(({ id }) => id === step?.lessonId)
    .flatMap(({ script }) => lessonScript(script).points)
    .findIndex(({ id }) => id === step?.point);
  return {
    card: "plan",
    learningSpaceId: currentSpace(world, account).id,
    personaKey: plan.personaKey,
    data: {
      ...shared,
      plan: {
        ...shared,
        status: plan.status,
        title,
        goal,
        totalLessons: lessons.length,
        progress: Math.round((done / lessons.length) * 100),
        generating: false,
      },
      lessons,
    },
    change: step &&
      changed && {
        kind: step.kind,
        lessonId: step.lessonId,
        ...(step.kind === "enter" && { lessonName: changed.name }),
        ...(pointAt >= 0 && { pointId: changed.id * 100 + pointAt }),
        ...(step.kind === "lesson_done" && {
          completedName: changed.name,
          nextName: lessons.find(({ id }) => id === shared.nextLessonId)?.name,
          progress: `${done}/${lessons.length}`,
          isFinal: done === lessons.length,
        }),
      },
  };
}

export const planOf = (account: Account, planId?: number) =>
  learningPlansOf(account).find(({ id }) => id === planId);
