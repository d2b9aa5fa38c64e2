import { act, renderHook } from "@testing-library/react-native";
import { useUserStore } from "@/data/userStore";
import { onAppStateChange } from "@/platform/appState";
import { greetingKeyOf, useGreeting } from "./useGreeting";

jest.mock("@react-navigation/native", () => ({
  useFocusEffect: (effect: () => void) => require("react").useEffect(effect, [effect]),
}));
jest.mock("@/platform/appState", () => ({
  currentAppState: () => "active",
  onAppStateChange: jest.fn(() => () => {}),
}));

test.each([
  [0, "core_greeting_late_night"],
  [4, "core_greeting_late_night"],
  [5, "core_greeting_morning"],
  [11, "core_greeting_morning"],
  [12, "core_greeting_afternoon"],
  [17, "core_greeting_afternoon"],
  [18, "core_greeting_evening"],
  [23, "core_greeting_evening"],
])("at %i o'clock it is %s", (hour, key) => {
  expect(greetingKeyOf(hour)).toBe(key);
});

test("the greeting follows the clock, by the minute and when the app comes back", () => {
  jest.useFakeTimers({ now: new Date(2027, 2, 1, 11, 59, 30) });
  useUserStore.getState().setUserName("  Mei ");
  const { result, unmount } = renderHook(useGreeting);
  expect(result.current).toEqual({ greeting: "Good morning", name: "Mei" });
  act(() => jest.advanceTimersByTime(60_000));
  expect(result.current.greeting).toBe("Good afternoon");

  const [changeAppState] = jest.mocked(onAppStateChange).mock.lastCall ?? [];
  act(() => changeAppState?.("background"));
  expect(jest.getTimerCount()).toBe(0);
  jest.setSystemTime(new Date(2027, 2, 1, 20));
  act(() => changeAppState?.("active"));
  expect(result.current.greeting).toBe("Good evening");
  unmount();
  expect(jest.getTimerCount()).toBe(0);
});
