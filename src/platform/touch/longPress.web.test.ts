/** @jest-environment jsdom */
import type { PointerEvent } from "react";
import { longPressProps } from "./longPress.web";

jest.useFakeTimers();

const pressed = jest.fn();
const tapped = jest.fn();
const touch = { button: 0, clientX: 0, clientY: 0, stopPropagation() {} } as unknown as PointerEvent;

function press(ms: number) {
  const props = longPressProps(pressed);
  document.body.dispatchEvent(new Event("pointerdown", { bubbles: true }));
  props?.onPointerDown(touch);
  jest.advanceTimersByTime(ms);
  props?.onPointerUp();
  document.body.click();
}

it("tells a long press from a tap, however long it is", () => {
  document.body.addEventListener("click", tapped);
  press(3000);
  expect([pressed, tapped].map(({ mock }) => mock.calls.length)).toEqual([1, 0]);
  press(100);
  expect([pressed, tapped].map(({ mock }) => mock.calls.length)).toEqual([1, 1]);
});
