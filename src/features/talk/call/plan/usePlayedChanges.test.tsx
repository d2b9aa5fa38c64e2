import { act, renderHook } from "@testing-library/react-native";
import type { PlanChange, PlanChangeEvent } from "@/features/tutors/planTypes";
import { scriptedPlan } from "./scriptedPlan";
import { usePlayedChanges } from "./usePlayedChanges";

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const event = (id: number, kind: PlanChange["kind"], more?: Partial<PlanChange>): PlanChangeEvent => ({
  id,
  change: { kind, lessonId: 12, ...more },
});

type Input = Parameters<typeof usePlayedChanges>[0];

function sheet(donePoints: number, first: Partial<Input> = {}) {
  const onClose = jest.fn();
  const onConsumeChangesThrough = jest.fn();
  const { plan, lessons } = scriptedPlan(donePoints);
  let given: Input = {
    visible: true,
    plan,
    lessons,
    changes: [],
    onClose,
    onConsumeChangesThrough,
    ...first,
  };
  const { result, rerender } = renderHook(usePlayedChanges, { initialProps: given });
  const give = (change: Partial<Input>) => {
    given = { ...given, ...change };
    rerender(given);
  };
  const pass = (ms: number) => act(() => jest.advanceTimersByTime(ms));
  return { result, give, pass, onClose, onConsumeChangesThrough };
}

test("changes are played one after another, and then the sheet goes", () => {
  const { result, give, pass, onClose } = sheet(3);
  give({ changes: [event(1, "point_done", { pointId: 2 }), event(2, "point_done", { pointId: 3 })] });
  expect(result.current.active?.id).toBe(1);
  pass(700);
  pass(179);
  expect(result.current.active).toBeUndefined();
  pass(1);
  expect(result.current.active?.id).toBe(2);
  pass(700);
  pass(2999);
  expect(onClose).not.toHaveBeenCalled();
  pass(1);
  expect(onClose).toHaveBeenCalledTimes(1);
});

test("a finished lesson is praised by its own name, and the next one comes", () => {
  const { result, give, pass, onClose } = sheet(4);
  give({ changes: [event(1, "lesson_done")] });
  expect(result.current).toMatchObject({
    phase: "lesson_completed",
    transitionSnapshot: { completedLessonName: "Ordering a coffee", nextLesson: { id: 13 } },
  });
  pass(4000);
  expect(result.current.phase).toBe("lesson_exiting");
  pass(420);
  expect(result.current).toMatchObject({ phase: "idle", justAdvanced: true, active: undefined });
  pass(3000);
  expect(onClose).toHaveBeenCalledTimes(1);
});

test.each([
  ["a lesson that is still to come", {}, "lesson_exiting", 13],
  ["nothing, when the plan is done", { isFinal: true }, "plan_finishing", undefined],
])("after the last lesson of today comes %s", (_, more, phase, next) => {
  const lessons = scriptedPlan(4).lessons.map((lesson) =>
    lesson.id === 13 ? { ...lesson, status: "scheduled" as const } : lesson,
  );
  const { result, give, pass, onClose } = sheet(4, { lessons });
  give({ changes: [event(1, "lesson_done", more)] });
  expect(result.current.transitionSnapshot?.nextLesson?.id).toBe(next);
  pass(4000);
  expect(result.current.phase).toBe(phase);
  pass(820);
  expect(onClose).toHaveBeenCalledTimes(phase === "plan_finishing" ? 1 : 0);
});

test("a hidden sheet takes changes without playing them, and forgets what it was playing", () => {
  const { result, give, onConsumeChangesThrough } = sheet(4);
  give({ changes: [event(1, "lesson_done")] });
  give({ visible: false });
  expect(result.current).toMatchObject({ phase: "idle", active: undefined });
  const missed = [event(2, "point_done", { pointId: 1 })];
  give({ changes: missed });
  expect(onConsumeChangesThrough).toHaveBeenLastCalledWith(2);
  give({ visible: true, changes: [...missed] });
  expect(result.current.active).toBeUndefined();
});

test("of a long backlog only the newest change is played", () => {
  const { result, give } = sheet(4);
  give({ changes: Array.from({ length: 11 }, (_, index) => event(index + 1, "point_done")) });
  expect(result.current.active?.id).toBe(11);
});
