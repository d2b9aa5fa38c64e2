import { act, renderHook } from "@testing-library/react-native";
import { giveAnimationsTheirTime } from "@/ui/motionForTests";
import { useFadeRotation } from "./useFadeRotation";

beforeEach(() => {
  jest.useFakeTimers();
  giveAnimationsTheirTime();
});

test("each frame stays its time, and nothing moves with a single one", () => {
  const { result, rerender } = renderHook(
    ({ count }: { count: number }) => useFadeRotation(count, [3000, 5000]),
    {
      initialProps: { count: 2 },
    },
  );
  const after = (ms: number) => {
    act(() => jest.advanceTimersByTime(ms));
    return result.current.index;
  };
  expect([after(2900), after(500), after(4500), after(800)]).toEqual([0, 1, 1, 0]);
  rerender({ count: 1 });
  expect(after(20_000)).toBe(0);
});
