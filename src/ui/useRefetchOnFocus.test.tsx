import { renderHook } from "@testing-library/react-native";
import { type AppStateStatus, onAppStateChange } from "@/platform/appState";
import { useRefetchOnFocus } from "./useRefetchOnFocus";

let mockIsFocused = true;

// As the navigation does it: the effect runs on focus, and again when it changes while the screen has the focus.
jest.mock("@react-navigation/native", () => ({
  useFocusEffect: (effect: () => void) => {
    const focused = mockIsFocused;
    require("react").useEffect(() => (focused ? effect() : undefined), [effect, focused]);
  },
}));

jest.mock("@/platform/appState", () => ({ onAppStateChange: jest.fn(() => () => {}) }));

test("refetches when the learner comes back, if it is wanted at that moment", () => {
  const refetch = jest.fn();
  const { rerender } = renderHook(
    ({ enabled, live }: { enabled?: boolean; live?: boolean }) => useRefetchOnFocus(refetch, enabled, live),
    { initialProps: {} },
  );
  const comeBack = (props: { enabled?: boolean; live?: boolean }) => {
    mockIsFocused = false;
    rerender(props);
    mockIsFocused = true;
    rerender(props);
  };

  expect(refetch).toHaveBeenCalledTimes(0);
  comeBack({});
  expect(refetch).toHaveBeenCalledTimes(1);
  comeBack({ live: false });
  rerender({ live: true });
  expect(refetch).toHaveBeenCalledTimes(1);
  comeBack({ enabled: false });
  expect(refetch).toHaveBeenCalledTimes(1);
  rerender({ enabled: true });
  expect(refetch).toHaveBeenCalledTimes(2);
});

test("refetches what went stale while another app was in front", () => {
  jest.useFakeTimers();
  const listeners = new Set<(state: AppStateStatus) => void>();
  jest.mocked(onAppStateChange).mockImplementation((listener) => {
    listeners.add(listener);
    return () => listeners.delete(listener);
  });
  const become = (...states: AppStateStatus[]) => {
    for (const state of states) for (const listener of listeners) listener(state);
  };
  const refetch = jest.fn();
  const { rerender } = renderHook(
    ({ stale }: { stale: boolean }) => useRefetchOnFocus(refetch, true, stale),
    {
      initialProps: { stale: false },
    },
  );

  become("inactive", "active");
  jest.runAllTimers();
  become("background", "active");
  // The timer that tells so has slept as well.
  rerender({ stale: true });
  jest.runAllTimers();
  expect(refetch).toHaveBeenCalledTimes(1);

  become("background", "active");
  mockIsFocused = false;
  rerender({ stale: true });
  jest.runAllTimers();
  become("background", "active");
  jest.runAllTimers();
  expect(refetch).toHaveBeenCalledTimes(1);
});
