import { flag, listOf, number, optional, record, required, text } from "@/data/answer";

const planHead = {
  title: text,
  /** "active", "completed", or why it ended without that */
  status: text,
  abandonReason: text,
  startAt: text,
  endedAt: text,
  createdAt: text,
  /** the lesson it is at, from 1 */
  currentLesson: number,
  doneLessons: number,
  totalLessons: number,
};

/** A plan as the list of a tutor's plans shows it. */
export type PlanHistoryItem = ReturnType<typeof readPlanHistoryItem>;
export const readPlanHistoryItem = record({
  id: required(number),
  ...planHead,
  /** of the active plan; its status is "due", "completed" or "none" */
  todayLesson: optional(record({ lessonOrder: number, status: text })),
});

export type PlanHistoryLesson = ReturnType<typeof readLesson>;
const readLesson = record({
  id: required(number),
  name: text,
  focus: text,
  /** "done", "in_progress", or another one for a lesson that has not begun */
  status: text,
  sortOrder: number,
  /** such as "2027-03-01" */
  localDate: text,
  points: listOf(record({ id: required(number), content: text, status: text })),
});

export type PlanHistoryDetail = ReturnType<typeof readPlanHistoryDetail>;
export const readPlanHistoryDetail = record({
  ...planHead,
  goal: text,
  frequencyDays: number,
  donePoints: number,
  totalPoints: number,
  /** "ready", "generating", or another one when nobody writes a review */
  summaryStatus: text,
  summaryText: text,
  lessons: listOf(readLesson),
  /** conversations held while the plan ran */
  relatedSummaries: listOf(
    record({
      id: required(number),
      createdAt: text,
      roundCount: number,
      summaryText: text,
      hasPlanProgress: flag,
    }),
  ),
});
