import { act, render, screen } from "@testing-library/react-native";
import { giveAnimationsTheirTime } from "./motionForTests";
import { showToast, subscribeToToasts, ToastHost, type ToastMessage } from "./Toast";

jest.useFakeTimers();
giveAnimationsTheirTime();

const pass = (ms: number) => act(() => jest.advanceTimersByTime(ms));
const send = (...toast: Parameters<typeof showToast>) => act(() => showToast(...toast));

test("a toast stays for its time and then fades", () => {
  render(<ToastHost />);
  send("Saved");
  pass(1900);
  expect(screen.getByText("Saved")).toBeOnTheScreen();
  pass(150);
  expect(screen.queryByText("Saved")).toBeNull();
});

test("a newer toast takes the place at once and has its whole time", () => {
  render(<ToastHost />);
  send("First");
  pass(500);
  send("Second");
  expect(screen.queryByText("First")).toBeNull();
  pass(1750);
  expect(screen.getByText("Second")).toBeOnTheScreen();
});

test("a toast that comes while another fades is not taken away with it", () => {
  render(<ToastHost />);
  send("First");
  pass(1900);
  send("Second");
  pass(1700);
  expect(screen.getByText("Second")).toBeOnTheScreen();
});

test("a host that goes leaves no timer behind", () => {
  const { unmount } = render(<ToastHost />);
  send("Saved");
  unmount();
  pass(200);
  expect(jest.getTimerCount()).toBe(0);
});

test("every listener hears each toast, whatever another one does", () => {
  const heard: ToastMessage[] = [];
  const leave = [
    subscribeToToasts(() => {
      throw new Error("broken");
    }),
    subscribeToToasts((toast) => heard.push(toast)),
  ];
  showToast("One");
  for (const unsubscribe of leave) unsubscribe();
  showToast("Two");
  const unsubscribe = subscribeToToasts((toast) => heard.push(toast));
  showToast("Three", "error", 50);
  unsubscribe();
  expect(heard.map(({ message }) => message)).toEqual(["One", "Three"]);
  expect(heard[1]).toMatchObject({ id: (heard[0]?.id ?? 0) + 2, variant: "error", durationMs: 50 });
});
