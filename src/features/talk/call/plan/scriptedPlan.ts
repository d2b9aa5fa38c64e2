import type { PlanCardData } from "@/features/tutors/planTypes";

// For tests: the plan of a call.

const POINTS = [
  "Ask for a table by the window",
  "Order with “I'd like …”",
  "Ask what something costs",
  "Ask for the bill",
];

/** The plan after so many of its points. */
export function scriptedPlan(donePoints: number): PlanCardData {
  const lesson = { scenario: "A café by the harbour", focus: "Polite wishes", plannedDate: "2027-03-01" };
  const isDone = donePoints >= POINTS.length;
  return {
    planId: 1,
    plan: {
      planId: 1,
      status: "active",
      title: "At home in a café",
      goal: "Order, ask and pay without thinking about it",
      totalLessons: 3,
      progress: isDone ? 67 : 33,
      generating: false,
      lessonProgress: { current: isDone ? 2 : 1, total: 3 },
      currentLessonId: isDone ? 13 : 12,
    },
    lessons: [
      { ...lesson, id: 11, sortOrder: 1, name: "Saying hello", status: "done" },
      {
        ...lesson,
        id: 12,
        sortOrder: 2,
        name: "Ordering a coffee",
        status: isDone ? "done" : "in_progress",
        lessonPoints: POINTS.map((content, index) => ({
          id: index + 1,
          content,
          status: index < donePoints ? "done" : "pending",
        })),
      },
      { ...lesson, id: 13, sortOrder: 3, name: "Paying", status: isDone ? "in_progress" : "scheduled" },
    ],
  };
}
