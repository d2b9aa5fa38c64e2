import { fireEvent, render, screen } from "@testing-library/react-native";
import { Animated } from "react-native";
import { SwipeRow } from "./SwipeRow";

test.each([
  ["closes at once", false],
  ["stays open until its question is answered, though that takes the focus", true],
])("a line whose action is pressed %s", (_, staysOpen) => {
  const spring = jest.spyOn(Animated, "spring");
  const isOpen = () => spring.mock.lastCall?.[1].toValue !== 0;
  let answer = () => {};
  const onPress = (close: () => void) => {
    answer = close;
  };
  render(
    <SwipeRow actions={[{ label: "Delete", color: "red", icon: null, staysOpen, onPress }]}>{null}</SwipeRow>,
  );
  const action = screen.getByRole("button");
  fireEvent(action, "focus");
  expect(isOpen()).toBe(true);
  fireEvent.press(action);
  expect(isOpen()).toBe(staysOpen);
  fireEvent(action, "blur");
  expect(isOpen()).toBe(staysOpen);
  answer();
  expect(isOpen()).toBe(false);
  fireEvent(action, "focus");
  fireEvent(action, "blur");
  expect(isOpen()).toBe(false);
});
