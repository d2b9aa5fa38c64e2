/*
 * Tests when the code input shows its own keypad in place of the system keyboard. The keyboard
 * module is mocked and time is faked, so each test sets the height and the moment at which a
 * keyboard appears. `open` focuses the field, which starts the wait; the tests then move the clock
 * and look for the key "7".
 */
import { act, fireEvent, render, screen } from "@testing-library/react-native";
import { createRef } from "react";
import type { TextInputHandle } from "@/ui/controls/TextInput";
import { VerificationCodeInput } from "./VerificationCodeInput";

/**
 * Jest lifts `jest.mock` above the imports and lets its factory use outer variables only if their
 * names begin with "mock". Both are read when the mocked functions run, so a test can change them
 * later.
 */
let mockHeight = 0;
let mockKeyboardListener = (_height: number) => {};
jest.mock("@/platform/touch/keyboard", () => ({
  keyboardMetrics: () => ({ height: mockHeight }),
  onKeyboardChange: (listener: typeof mockKeyboardListener) => {
    mockKeyboardListener = listener;
    return () => {};
  },
}));

beforeEach(() => {
  jest.useFakeTimers();
  mockHeight = 0;
});

/**
 * Renders the input with a fixed value and gives it the focus. `setEditable` renders the same
 * input again with the other setting.
 */
function open(editable = true) {
  const onChangeText = jest.fn();
  const element = (isEditable: boolean) => (
    <VerificationCodeInput
      inputRef={createRef<TextInputHandle>()}
      value="123"
      onChangeText={onChangeText}
      placeholder="Code"
      autoComplete="sms-otp"
      editable={isEditable}
      focusRequestId={0}
      deleteAccessibilityLabel="Delete"
    />
  );
  const { rerender } = render(element(editable));
  fireEvent(screen.getByPlaceholderText("Code"), "focus");
  return { onChangeText, setEditable: (next: boolean) => rerender(element(next)) };
}

const wait = (ms: number) => act(() => jest.advanceTimersByTime(ms));
const keypad = () => screen.queryByRole("button", { name: "7" });

test("the keypad comes where no keyboard does, and writes", () => {
  const { onChangeText, setEditable } = open();
  // The keypad is due 500 ms after the focus: still absent at 499, there one step later.
  wait(499);
  expect(keypad()).toBeNull();
  wait(1);
  fireEvent.press(screen.getByRole("button", { name: "7" }));
  fireEvent.press(screen.getByRole("button", { name: "Delete" }));
  // The value stays "123" because nothing feeds the changes back, so deleting gives "12" and not
  // "123".
  expect(onChangeText.mock.calls).toEqual([["1237"], ["12"]]);
  setEditable(false);
  expect(keypad()).toBeNull();
});

// Each row gives the time before the keyboard reports, its height, and whether the keypad shows in
// the end. A height of 60 is too low to count as a keyboard.
test.each([
  ["a late keyboard takes the keypad away", 600, 300, false],
  ["a keyboard in time keeps it away", 300, 300, false],
  ["a bar above a hardware keyboard does not", 300, 60, true],
])("%s", (_, ms, height, isShown) => {
  open();
  wait(ms);
  act(() => {
    // The height is set before the listener is called, so both ways of asking the mock agree.
    mockHeight = height;
    mockKeyboardListener(height);
  });
  // Goes well past the 500 ms: for the keyboard that came at 300 ms the clock ends at 900, which
  // proves that the keypad stays away and is not merely still due.
  wait(600);
  expect(keypad() !== null).toBe(isShown);
});
