import { act, fireEvent, render, screen } from "@testing-library/react-native";
import { Text } from "react-native";
import { giveAnimationsTheirTime } from "@/ui/motionForTests";
import { BottomSheet } from "./BottomSheet";

jest.useFakeTimers();
giveAnimationsTheirTime();

const pass = (ms: number) => act(() => jest.advanceTimersByTime(ms));

function show(props: Partial<Parameters<typeof BottomSheet>[0]>) {
  const onClose = jest.fn();
  const onDismiss = jest.fn();
  const sheet = (changes: object) => (
    <BottomSheet visible onClose={onClose} onDismiss={onDismiss} title="Words" {...props} {...changes}>
      <Text>content</Text>
    </BottomSheet>
  );
  const { rerender, unmount } = render(sheet({}));
  return { onClose, onDismiss, unmount, change: (changes: object) => rerender(sheet(changes)) };
}

test("stays until it has slid out, then says so once", () => {
  const { change, onDismiss } = show({});
  pass(400);
  change({ visible: false });
  pass(200);
  expect(screen.getByText("content")).toBeOnTheScreen();
  expect(onDismiss).not.toHaveBeenCalled();
  pass(200);
  expect(screen.queryByText("content")).toBeNull();
  expect(onDismiss).toHaveBeenCalledTimes(1);
  pass(1000);
  expect(onDismiss).toHaveBeenCalledTimes(1);
});

test("comes back when it is wanted again on its way out", () => {
  const { change, onDismiss } = show({});
  pass(400);
  change({ visible: false });
  pass(150);
  change({ visible: true });
  pass(1000);
  expect(screen.getByText("content")).toBeOnTheScreen();
  expect(onDismiss).not.toHaveBeenCalled();
});

test("goes at once without a closing motion", () => {
  const { change, onDismiss } = show({ animateClose: false });
  pass(400);
  change({ visible: false });
  expect(screen.queryByText("content")).toBeNull();
  expect(onDismiss).toHaveBeenCalledTimes(1);
});

test("never hides itself: the close button and the backdrop only ask", () => {
  const { onClose } = show({});
  for (const button of screen.getAllByRole("button", { name: "Close" })) fireEvent.press(button);
  expect(onClose).toHaveBeenCalledTimes(2);
  pass(1000);
  expect(screen.getByText("content")).toBeOnTheScreen();
});

test("a sheet that is removed while it moves dismisses nothing", () => {
  const { change, onDismiss, unmount } = show({});
  change({ visible: false });
  pass(100);
  unmount();
  pass(1000);
  expect(onDismiss).not.toHaveBeenCalled();
  expect(jest.getTimerCount()).toBe(0);
});
