import { act, renderHook } from "@testing-library/react-native";
import { scriptedPlan } from "@/features/talk/call/plan/scriptedPlan";
import type { PlanChange, PlanChangeEvent } from "@/features/tutors/planTypes";
import { giveAnimationsTheirTime } from "@/ui/motionForTests";
import { usePlanChoreography } from "./usePlanChoreography";

beforeEach(() => {
  jest.useFakeTimers();
  giveAnimationsTheirTime();
});
afterEach(() => jest.useRealTimers());

const change = (id: number, kind: PlanChange["kind"], more?: Partial<PlanChange>): PlanChangeEvent => ({
  id,
  change: { kind, lessonId: 12, ...more },
});
const { plan } = scriptedPlan(1);

function board(first: Partial<Parameters<typeof usePlanChoreography>[0]> = {}) {
  const onConsumeThrough = jest.fn();
  const onShowPlan = jest.fn();
  const given = { events: [], plan, animate: true, seen: "plan" as const, onConsumeThrough, onShowPlan };
  const drawn: ReturnType<typeof usePlanChoreography>[] = [];
  const draw = (props: Parameters<typeof usePlanChoreography>[0]) => {
    const now = usePlanChoreography(props);
    drawn.push(now);
    return now;
  };
  const { result, rerender } = renderHook(draw, { initialProps: { ...given, ...first } });
  const tell = (...events: PlanChangeEvent[]) => rerender({ ...given, ...first, events });
  const pass = (ms: number) => act(() => jest.advanceTimersByTime(ms));
  return { result, drawn, tell, pass, onConsumeThrough, onShowPlan };
}

test("a mastered point pops once, when its page has come to the front", () => {
  const { result, tell, pass, onConsumeThrough, onShowPlan } = board({ seen: "nothing" });
  tell(change(4, "point_done", { pointId: 2 }));
  expect([onShowPlan.mock.calls.length, onConsumeThrough.mock.calls]).toEqual([1, [[4]]]);
  pass(469);
  expect(result.current).toMatchObject({ pop: undefined, lensPulse: 0 });
  pass(1);
  expect(result.current).toMatchObject({ pop: { ids: [2] }, lensPulse: 1 });
  pass(1500);
  expect(result.current.pop).toBeUndefined();

  // The store was cleared meanwhile: its numbers begin anew.
  tell(change(1, "point_done", { pointId: 2 }), change(2, "point_done", { pointId: 3 }));
  pass(470);
  expect(result.current.pop?.ids).toEqual([3]);
});

test("a finished lesson stays until it was celebrated, the newest one when two follow each other", () => {
  const { result, tell, pass } = board();
  tell(change(1, "lesson_done"));
  pass(1000);
  expect(result.current).toMatchObject({ heldLessonId: 12, flash: 1, pulse: 1 });
  tell(change(2, "lesson_done", { lessonId: 13, isFinal: true }));
  pass(1099);
  expect(result.current).toMatchObject({ heldLessonId: 13, stamp: 0 });
  pass(200);
  expect(result.current).toMatchObject({ heldLessonId: undefined, stamp: 1 });
});

test("the stamp comes down on a page that is there already", () => {
  const { drawn, tell, pass } = board();
  tell(change(1, "lesson_done", { isFinal: true }));
  pass(1000);
  drawn.length = 0;
  pass(1000);
  const completed = drawn.filter(({ heldLessonId }) => heldLessonId === undefined);
  expect([completed.at(0)?.stamp, completed.at(-1)?.stamp]).toEqual([0, 1]);
});

test.each([
  ["with less motion the page lights up, and nothing else", { animate: false }, 1],
  ["without a plan a change is dropped", { plan: null }, 0],
])("%s", (_, given, flash) => {
  const { result, tell, pass, onConsumeThrough } = board(given);
  tell(change(1, "lesson_done", { pointId: 4 }));
  expect(onConsumeThrough).toHaveBeenCalledWith(1);
  expect(result.current.flash).toBe(flash);
  pass(3000);
  expect(result.current).toMatchObject({ heldLessonId: undefined, pulse: 0, pop: undefined, flash });
});
