import { fireEvent, render, screen } from "@testing-library/react-native";
import { haptic } from "@/theme/haptics";
import { PressableScale } from "./PressableScale";

const order: string[] = [];
jest.mock("@/theme/haptics", () => ({ haptic: jest.fn() }));
jest.mocked(haptic).mockImplementation((tone) => void order.push(tone));

test.each([
  [{}, ["press"]],
  [{ haptic: "success" as const }, ["success", "press"]],
  [{ haptic: "success" as const, disabled: true }, []],
])("a tap on a card with %j gives %j", (props, expected) => {
  order.length = 0;
  render(<PressableScale accessibilityRole="button" onPress={() => order.push("press")} {...props} />);
  fireEvent.press(screen.getByRole("button"));
  expect(order).toEqual(expected);
});
