import { act, renderHook } from "@testing-library/react-native";
import { useCelebrationStore } from "@/features/progress/celebrations/celebrationStore";
import { requestTaskRevealBaselineReset } from "@/features/progress/celebrations/revealBaseline";
import {
  celebrationHaptic,
  claimCelebrationWeight,
  emitCelebration,
} from "@/features/progress/celebrations/service";
import { useTodayLit } from "./useTodayLit";

jest.mock("@/features/progress/celebrations/service", () => ({
  celebrationHaptic: jest.fn(),
  claimCelebrationWeight: jest.fn(),
  emitCelebration: jest.fn(),
}));

const row = { measure: (tell: (...box: number[]) => void) => tell(0, 0, 300, 34, 20, 400) };

beforeEach(() => {
  jest.useFakeTimers();
  jest.clearAllMocks();
  useCelebrationStore.getState().setHomeFocused(true);
});

function watch(checked: boolean | undefined, days: number) {
  const { result, rerender } = renderHook(
    (day: { checked?: boolean; days: number }) =>
      useTodayLit(day.checked, day.days, { current: row } as unknown as Parameters<typeof useTodayLit>[2]),
    { initialProps: { checked, days } },
  );
  return { result, checkIn: (streak: number) => rerender({ checked: true, days: streak }) };
}

test("a day that was checked in before is not celebrated, nor is one after a new baseline", () => {
  expect(watch(true, 7).result.current).toBeUndefined();
  const late = watch(undefined, 0);
  late.checkIn(7);
  expect(late.result.current).toBeUndefined();
  const { result, checkIn } = watch(false, 6);
  requestTaskRevealBaselineReset();
  checkIn(7);
  expect(result.current).toBeUndefined();
});

test("a check-in lights its dot for two seconds, once Home is in front", () => {
  const { result, checkIn } = watch(false, 4);
  act(() => useCelebrationStore.getState().setHomeFocused(false));
  checkIn(5);
  expect(result.current).toBeUndefined();
  act(() => useCelebrationStore.getState().setHomeFocused(true));
  expect(result.current).toBe("today");
  act(() => jest.advanceTimersByTime(2000));
  expect(result.current).toBeUndefined();
  expect(emitCelebration).not.toHaveBeenCalled();
});

test.each([
  ["heavy", [{ tier: "T3", region: "full", palette: "dawn" }]],
  ["mid", [{ tier: "T2", origin: { x: 170, y: 417 }, palette: "dawn" }]],
  ["micro", []],
])("a milestone sends a wave, and is as big as it may be: %s", (granted, bursts) => {
  jest.mocked(claimCelebrationWeight).mockReturnValue(granted as "mid");
  const { result, checkIn } = watch(false, 6);
  checkIn(7);
  expect(result.current).toBe("week");
  act(() => jest.advanceTimersByTime(500));
  expect(jest.mocked(emitCelebration).mock.calls.map(([burst]) => burst)).toEqual(bursts);
  expect(celebrationHaptic).toHaveBeenCalledTimes(bursts.length);
});
