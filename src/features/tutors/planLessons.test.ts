/*
 * Pins down how the reached lesson is counted, which lesson is current, and how lesson dates are
 * read and compared.
 */
import { countCurrentLessonProgress, daysUntil, parseLessonDate, resolveCurrentLesson } from "./planLessons";

const lessons = [
  { id: 1, sortOrder: 1, status: "done" as const },
  { id: 2, sortOrder: 2, status: "in_progress" as const },
  { id: 3, sortOrder: 3, status: "scheduled" as const },
];

// A told number is capped at the total, unless the total is 0. A negative or absent one gives way
// to the lessons themselves, where the second is running.
test.each([
  [5, 7, 5],
  [0, 3, 3],
  [5, -1, 2],
  [5, undefined, 2],
  [1, undefined, 1],
])("of %i lessons with %s told, %i are reached", (total, given, reached) => {
  expect(countCurrentLessonProgress(lessons, total, given)).toBe(reached);
});

test("a lesson that is named but not running is not replaced by another", () => {
  expect(resolveCurrentLesson(lessons, null)?.id).toBe(2);
  expect(resolveCurrentLesson(lessons, 1)).toBeUndefined();
});

test("a planned day is the learner's own, and days are counted by the calendar", () => {
  // Only 24.5 hours lie between this evening and midnight of the 29th, yet two calendar days.
  jest.useFakeTimers({ now: new Date(2027, 2, 27, 23, 30) });
  const date = parseLessonDate({ plannedDate: "2027-03-29", scheduledAt: "2027-01-01T00:00:00Z" });
  expect(date).toEqual(new Date(2027, 2, 29));
  expect(date && daysUntil(date)).toBe(2);
  expect(parseLessonDate({ localDate: "soon" })).toBeNull();
  jest.useRealTimers();
});
