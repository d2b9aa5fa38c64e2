import { act, fireEvent, render, screen } from "@testing-library/react-native";
import { useReduceMotion } from "@/theme/reduceMotion";
import { giveAnimationsTheirTime } from "@/ui/motionForTests";
import { BottomActionSheet } from "./BottomActionSheet";

jest.mock("@/theme/reduceMotion", () => ({ useReduceMotion: jest.fn(() => false) }));
jest.useFakeTimers();
giveAnimationsTheirTime();

const pass = (ms: number) => act(() => jest.advanceTimersByTime(ms));

const items = [
  { key: "listen", label: "Listen" },
  { key: "edit", label: "Edit", inactive: true },
  { key: "share", label: "Share", disabled: true },
  { key: "delete", label: "Delete", accessibilityLabel: "Delete the article", accessibilityDisabled: true },
];

function show() {
  const handlers = { onSelect: jest.fn(), onClose: jest.fn(), onClosed: jest.fn() };
  const sheet = (visible: boolean) => <BottomActionSheet visible={visible} items={items} {...handlers} />;
  const { rerender } = render(sheet(true));
  return { ...handlers, setVisible: (visible: boolean) => rerender(sheet(visible)) };
}

test("reports what is pressed and leaves the closing to its owner", () => {
  const { onSelect, onClose } = show();
  for (const name of ["Listen", "Edit", "Share", "Delete the article"]) {
    fireEvent.press(screen.getByRole("button", { name }));
  }
  expect(onSelect.mock.calls).toEqual([["listen"], ["edit"], ["delete"]]);
  expect(onClose).not.toHaveBeenCalled();
  expect(screen.getByRole("button", { name: "Delete the article" })).toBeDisabled();
  expect(screen.getByRole("button", { name: "Edit" })).toBeEnabled();
});

test.each([false, true])("says once that it has gone; with less motion: %s", (lessMotion) => {
  jest.mocked(useReduceMotion).mockReturnValue(lessMotion);
  const { setVisible, onClosed } = show();
  pass(300);
  setVisible(false);
  setVisible(true);
  pass(300);
  expect(onClosed).not.toHaveBeenCalled();
  setVisible(false);
  pass(lessMotion ? 20 : 300);
  expect(onClosed).toHaveBeenCalledTimes(1);
  expect(screen.queryByText("Listen")).toBeNull();
});
