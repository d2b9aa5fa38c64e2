/*
 * Checks what changes in a learning plan are celebrated as, how lessons on consecutive days are
 * counted, and which special kind a finished lesson gets. The plan cases all read one card, and
 * most results are matched only in the fields a case is about.
 */
import { consecutiveLessonDays, interpretPlanChange, resolveLessonEgg } from "./planCelebration";

/**
 * An id of 12 gives sortOrder 2, the name "Lesson 2" and the points 120 and 121.
 */
const lesson = (id: number, status: string, more = {}) => ({
  id,
  sortOrder: id - 10,
  name: `Lesson ${id - 10}`,
  status,
  lessonPoints: [{ id: id * 10 }, { id: id * 10 + 1 }],
  ...more,
});
/**
 * Three lessons of two points make `totalPoints` 6, and completions on 1 and 3 March make a span
 * of 3 days.
 */
const card = {
  planId: 5,
  plan: { status: "active", totalLessons: 3 },
  lessons: [
    lesson(13, "scheduled", { plannedDate: "2027-03-05" }),
    lesson(11, "done", { completedAt: "2027-03-01T08:00:00Z" }),
    lesson(12, "done", { completedAt: "2027-03-03T08:00:00Z" }),
  ],
};

test.each([
  [{ kind: "enter", lessonId: 11 }, null],
  [
    { kind: "point_done", pointId: 121 },
    { kind: "point", lessonId: 12, pointId: 121, lessonName: "Lesson 2" },
  ],
  [
    { kind: "point_done", pointId: 999 },
    { kind: "point", lessonId: null, lessonName: "", lessonOrdinal: 0 },
  ],
  [
    { kind: "lesson_done", lessonId: 12, pointId: 121 },
    { kind: "lesson", pointId: 121, nextLessonName: "Lesson 3", nextLessonDate: "2027-03-05", spanDays: 0 },
  ],
  [
    { kind: "lesson_done", lessonId: 12, isFinal: true },
    { kind: "plan", nextLessonName: "", nextLessonDate: null, spanDays: 3, totalPoints: 6 },
  ],
])("the change %j means %j", (change, expected) => {
  const celebration = interpretPlanChange(change, card);
  if (expected) expect(celebration).toMatchObject(expected);
  else expect(celebration).toBeNull();
});

test("lessons in a row count back from today, in local days", () => {
  const done = ["2027-03-01T20:00:00Z", "2027-03-02T20:00:00Z", "2027-03-04T20:00:00Z"].map(
    (completedAt) => ({
      completedAt,
    }),
  );
  // An offset of -480 is UTC+8, so the lessons fall on 2, 3 and 5 March there. Seen from 3 March
  // that is two in a row; 4 March has no lesson, so the count is 0.
  const inShanghai = (now: string) => consecutiveLessonDays(done, new Date(now), -480);
  expect(inShanghai("2027-03-03T12:00:00Z")).toBe(2);
  expect(inShanghai("2027-03-04T12:00:00Z")).toBe(0);
});

test.each([
  [{ lifetimeLessons: 1, perfectInSession: true, localHour: 6 }, "first"],
  [{ perfectInSession: true, consecutiveLessonDays: 9 }, "perfect"],
  [{ consecutiveLessonDays: 5 }, "combo"],
  [{ localHour: 7 }, "dawn"],
  [{ localHour: 8 }, null],
  [{ localHour: 2 }, "night"],
])("a lesson of %j is special as %s", (finished, egg) => {
  // Meets none of the rules, so each case is decided by what it overrides. The first case meets
  // three of them, and "first" wins.
  const ordinary = {
    lifetimeLessons: null,
    perfectInSession: false,
    consecutiveLessonDays: 1,
    localHour: 12,
  };
  expect(resolveLessonEgg({ ...ordinary, ...finished })).toBe(egg);
});
