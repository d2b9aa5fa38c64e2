/*
 * Checks on fake timers which ids the hook reveals as the list, the visibility and the baseline
 * change.
 */
import { act, renderHook } from "@testing-library/react-native";
import { consumeTaskRevealBaselineReset, requestTaskRevealBaselineReset } from "./revealBaseline";
import { useJustCompleted } from "./useJustCompleted";

beforeEach(() => jest.useFakeTimers());

/**
 * Mounts the hook before any list is known. The function it returns renders again with new input
 * and gives a copy of what is revealed once the effects have run.
 */
function watch() {
  const { result, rerender } = renderHook(
    ({ ids, isVisible }: { ids?: string[]; isVisible: boolean }) => useJustCompleted(ids, isVisible),
    { initialProps: { isVisible: true } },
  );
  return (ids: string[] | undefined, isVisible = true) => {
    rerender({ ids, isVisible });
    return [...result.current];
  };
}

test("what was completed elsewhere is shown when the learner is back, for a moment", () => {
  const see = watch();
  expect(see(["a"])).toEqual([]);
  expect(see(["a", "b"], false)).toEqual([]);
  expect(see(["c", "b", "a"], false)).toEqual([]);
  // The list is the same as before apart from its order, so it is the return to view alone that
  // reveals both waiting ids.
  expect(see(["a", "b", "c"])).toEqual(["b", "c"]);
  act(() => jest.advanceTimersByTime(1500));
  expect(see(["a", "b", "c"])).toEqual([]);
});

test("after a new baseline nothing old is celebrated", () => {
  const see = watch();
  see(["a"]);
  see(["a", "b"], false);
  requestTaskRevealBaselineReset();
  requestTaskRevealBaselineReset();
  // Neither the waiting "b" nor the new "c" shows up: the first list after the reset only serves
  // as the new baseline.
  expect(see(["a", "b", "c"])).toEqual([]);
  expect(see(["a", "b", "c", "d"])).toEqual(["d"]);
  // Two requests are consumed as one, and the hook's own look at the epoch has not used it up.
  expect([consumeTaskRevealBaselineReset(), consumeTaskRevealBaselineReset()]).toEqual([true, false]);
});
