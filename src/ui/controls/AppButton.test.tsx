import { fireEvent, render, screen } from "@testing-library/react-native";
import { StyleSheet, Text } from "react-native";
import { haptic } from "@/theme/haptics";
import { AppButton } from "./AppButton";

jest.mock("@/theme/haptics", () => ({ haptic: jest.fn() }));

const order: string[] = [];
const press = () => order.push("press");
jest.mocked(haptic).mockImplementation((tone) => void order.push(tone));

beforeEach(() => {
  order.length = 0;
});

test.each([
  [{}, ["press"]],
  [{ hapticFeedback: "destructive" as const }, ["destructive", "press"]],
  [{ hapticFeedback: "success" as const, loading: true }, []],
  [{ hapticFeedback: "success" as const, disabled: true }, []],
])("a press with %j gives %j", (props, expected) => {
  render(<AppButton title="Save" onPress={press} {...props} />);
  fireEvent.press(screen.getByRole("button", { name: "Save" }));
  expect(order).toEqual(expected);
});

test("while it loads, a spinner stands in the icon's place", () => {
  const icon = <Text>icon</Text>;
  const { rerender } = render(<AppButton title="Save" leftIcon={icon} />);
  expect(screen.queryByRole("progressbar")).toBeNull();
  rerender(<AppButton title="Save" leftIcon={icon} loading />);
  expect(screen.getByRole("progressbar")).toBeOnTheScreen();
  expect(screen.queryByText("icon")).toBeNull();
  expect(screen.getByRole("button")).toBeDisabled();
});

test.each([
  [undefined, { minHeight: 52 }],
  [[{ height: 30 }, { height: 44 }], { minHeight: 44, height: undefined }],
  [{ height: "50%" as const }, { minHeight: 52, height: "50%" }],
])("a body styled %j can still grow", (containerStyle, expected) => {
  render(<AppButton title="Save" containerStyle={containerStyle} />);
  const [body] = screen.getByRole("button").children;
  const { minHeight, height } = StyleSheet.flatten(typeof body === "object" ? body.props.style : {});
  expect({ minHeight, height }).toEqual(expected);
});
