import { renderHook } from "@testing-library/react-native";
import { useRefetchOnFocus } from "./useRefetchOnFocus";

let mockIsFocused = true;

// As the navigation does it: the effect runs on focus, and again when it changes while the screen has the focus.
jest.mock("@react-navigation/native", () => ({
  useFocusEffect: (effect: () => void) => {
    const focused = mockIsFocused;
    require("react").useEffect(() => (focused ? effect() : undefined), [effect, focused]);
  },
}));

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
