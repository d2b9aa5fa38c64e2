/** @jest-environment jsdom */
import { act } from "react";
import { createRoot } from "react-dom/client";
import { PullToRefresh } from "./PullToRefresh.web";

Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });
jest.useFakeTimers();

const onRefresh = jest.fn();
let list: HTMLElement;

beforeEach(async () => {
  onRefresh.mockClear();
  const container = document.createElement("div");
  const handedOver = {
    children: (
      <div className="list">
        <p />
      </div>
    ),
  };
  await act(async () =>
    createRoot(container).render(<PullToRefresh refreshing={false} onRefresh={onRefresh} {...handedOver} />),
  );
  list = container.querySelector(".list") as HTMLElement;
});

function touch(type: string, x: number, y: number): Event {
  const event = new Event(type, { bubbles: true, cancelable: true });
  const touches = type === "touchend" ? [] : [{ clientX: x, clientY: y }];
  act(() => {
    list.querySelector("p")?.dispatchEvent(Object.assign(event, { touches }));
  });
  return event;
}

it.each([
  { finger: "far down", to: [0, 200], refreshes: true },
  { finger: "a little down", to: [0, 60], refreshes: false },
  { finger: "sideways", to: [250, 200], refreshes: false },
  { finger: "up", to: [0, -200], refreshes: false },
  { finger: "down in the middle of the list", to: [0, 200], scrolled: 300, refreshes: false },
])("refreshes when a finger goes $finger: $refreshes", ({ to: [x = 0, y = 0], scrolled = 0, refreshes }) => {
  list.scrollTop = scrolled;
  touch("touchstart", 100, 300);
  touch("touchmove", 100 + x / 4, 300 + y / 4);
  const last = touch("touchmove", 100 + x, 300 + y);
  touch("touchend", 0, 0);
  expect(onRefresh).toHaveBeenCalledTimes(refreshes ? 1 : 0);
  if (refreshes) expect(last.defaultPrevented).toBe(true);
});

it.each([
  { where: "at the top", from: 0, refreshes: true },
  { where: "further down, and rolls on at the top", from: 200, refreshes: false },
])("refreshes when a wheel starts $where: $refreshes", ({ from, refreshes }) => {
  list.scrollTop = from;
  for (let turn = 0; turn < 5; turn += 1) {
    act(() => {
      list.dispatchEvent(new WheelEvent("wheel", { deltaY: -100, bubbles: true }));
      jest.advanceTimersByTime(50);
    });
    list.scrollTop = 0;
  }
  expect(onRefresh).not.toHaveBeenCalled();
  act(() => jest.advanceTimersByTime(500));
  expect(onRefresh).toHaveBeenCalledTimes(refreshes ? 1 : 0);
});
