/*
 * Tests the parts of the dock that can be checked without drawing it: the hold, the count of the
 * intro, the place of the mode choice and the heights of the bars. The hold runs on fake timers,
 * while the intro tests write a count to the store, render the hook and read the count again.
 */
import { act, renderHook } from "@testing-library/react-native";
import { keyValueStore } from "@/platform/storage/keyValueStore";
import { shiftIntoRow } from "./DockModeCircle";
import { DOCK_MODE_INTRO_KEY, useDockModeIntroGate } from "./modeIntro";
import { barHeights } from "./PttLevelBars";
import { useHoldToConfirm } from "./useHoldToConfirm";

describe("a button that has to be held", () => {
  beforeEach(() => jest.useFakeTimers());
  afterEach(() => jest.useRealTimers());

  // Starts a hold and leaves the time to the test, which moves it on inside `act` so that the
  // state is up to date when it is read.
  function hold() {
    const onConfirm = jest.fn();
    const onHoldingChange = jest.fn();
    const { result, unmount } = renderHook(() => useHoldToConfirm(onConfirm, onHoldingChange));
    act(() => result.current.beginHold());
    return { onConfirm, onHoldingChange, result, unmount };
  }

  test("confirms once, however long it is held", () => {
    const { onConfirm, result } = hold();
    act(() => jest.advanceTimersByTime(600));
    expect(result.current.progress).toBeCloseTo(0.5);
    // A second start during a hold must not begin a second timer, or the confirmation would come
    // twice.
    act(() => result.current.beginHold());
    act(() => jest.advanceTimersByTime(5000));
    expect(onConfirm).toHaveBeenCalledTimes(1);
    expect(result.current.progress).toBe(0);
  });

  test.each(["let go too early", "gone from the screen"])("does nothing when %s", (how) => {
    const { onConfirm, result, unmount } = hold();
    // One millisecond short of the hold. The last tick was at 1150 ms, so nothing has been
    // confirmed yet.
    act(() => jest.advanceTimersByTime(1199));
    if (how === "let go too early") act(() => result.current.cancelHold());
    else unmount();
    act(() => jest.advanceTimersByTime(2000));
    expect(onConfirm).not.toHaveBeenCalled();
  });
});

// Nothing stored counts as 0, so the intro shows and leaves 1. Text that is no count is taken for
// 3, so the intro stays away and the stored text is left as it was.
test.each([
  [null, true, "1"],
  ["2", true, "3"],
  ["3", false, "3"],
  ["abc", false, "abc"],
  ["-1", false, "-1"],
])("after a count of %p the intro shows: %p", async (stored, shows, left) => {
  if (stored === null) await keyValueStore.removeItem(DOCK_MODE_INTRO_KEY);
  else await keyValueStore.setItem(DOCK_MODE_INTRO_KEY, stored);
  const { result } = renderHook(useDockModeIntroGate);
  // Lets the hook's read of the store finish, which `renderHook` does not wait for.
  await act(async () => {});
  expect(result.current[0]).toBe(shows);
  expect(await keyValueStore.getItem(DOCK_MODE_INTRO_KEY)).toBe(left);
});

test("an intro that an error drives off was none, and comes when there is room for it", async () => {
  await keyValueStore.setItem(DOCK_MODE_INTRO_KEY, "1");
  const { result, rerender } = renderHook(useDockModeIntroGate, { initialProps: false });
  await act(async () => {});
  await act(async () => rerender(true));
  expect(result.current[0]).toBe(false);
  // Showing had raised the count to 2, and being driven off puts back the 1 from before.
  expect(await keyValueStore.getItem(DOCK_MODE_INTRO_KEY)).toBe("1");
  await act(async () => rerender(false));
  expect(result.current[0]).toBe(true);
  expect(await keyValueStore.getItem(DOCK_MODE_INTRO_KEY)).toBe("2");
});

test("the choice of the mode stays in the row", () => {
  // A choice 200 wide around 90 would begin at -10, and 18 more brings it to 8. Around 300 it
  // would end at 400, and 18 less brings it to 382, again 8 from the edge. A row of width 0 is not
  // measured yet and shifts nothing.
  expect(shiftIntoRow(200, 90, 390)).toBe(18);
  expect(shiftIntoRow(200, 300, 390)).toBe(-18);
  expect(shiftIntoRow(200, 195, 390)).toBe(0);
  expect(shiftIntoRow(200, 20, 0)).toBe(0);
});

test("bars take a level beyond its range for its end", () => {
  expect(barHeights(7, 7, 21, [0.7, 1, 0.8])).toEqual(barHeights(1, 7, 21, [0.7, 1, 0.8]));
  expect(barHeights(-1, 5, 25, [1])).toEqual([5]);
});
