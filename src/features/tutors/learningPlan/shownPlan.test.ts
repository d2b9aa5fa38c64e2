/*
 * Checks which lesson stands open at first, both for lists written by hand and for a history plan
 * passed through its reader and planOfHistory.
 */
import { readPlanHistoryDetail } from "@/features/tutors/planHistory";
import { defaultLesson, planOfHistory } from "./shownPlan";

/**
 * Ids are ten times the order, so a mix-up of the two shows: current lesson 30 must give 3.
 */
const lesson = (sortOrder: number, status: string) => ({
  id: 10 * sortOrder,
  sortOrder,
  status,
  name: "",
  focus: "",
});

test.each([
  ["the one in progress", [lesson(1, "done"), lesson(2, "scheduled"), lesson(3, "in_progress")], 30, 3],
  ["any in progress when none is named", [lesson(1, "in_progress")], null, 1],
  ["the next one when another is named", [lesson(1, "in_progress"), lesson(2, "scheduled")], 20, 2],
  ["none when all are done", [lesson(1, "done")], null, undefined],
])("opens %s", (_what, lessons, currentLessonId, open) => {
  expect(defaultLesson({ lessons, currentLessonId })).toBe(open);
});

// "planned" has to become "scheduled" on the way, or defaultLesson would find nothing to open.
test("the next lesson of a plan from the history opens, whatever it is called there", () => {
  const lessons = [
    { id: 1, sortOrder: 1, status: "done" },
    { id: 2, sortOrder: 2, status: "planned" },
  ];
  expect(defaultLesson(planOfHistory(readPlanHistoryDetail({ lessons })))).toBe(2);
});
