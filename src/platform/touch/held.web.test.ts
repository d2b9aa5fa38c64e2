/** @jest-environment jsdom */
import type { GestureResponderEvent } from "react-native";
import { heldProps } from "./held.web";

let clock = 0;

type Step = [event: "onPressIn" | "onPress" | "onPressOut", type: string, detail?: number];

it.each<[string, Step[], string]>([
  [
    "a finger holds",
    [
      ["onPressIn", "touchstart"],
      ["onPressOut", "touchend"],
      ["onPress", "click", 1],
    ],
    "in out",
  ],
  [
    "Enter holds",
    [
      ["onPressIn", "keydown"],
      ["onPress", "click"],
      ["onPressOut", "keyup"],
    ],
    "in out",
  ],
  [
    "the space bar holds",
    [
      ["onPressIn", "keydown"],
      ["onPressOut", "keyup"],
      ["onPress", "click"],
    ],
    "in out",
  ],
  ["a screen reader presses", [["onPress", "click"]], "press"],
  [
    "a screen reader imitates a mouse",
    [
      ["onPressIn", "mousedown"],
      ["onPressOut", "mouseup"],
      ["onPress", "click"],
    ],
    "press",
  ],
])("%s", (_, steps, expected) => {
  clock += 1000;
  const now = jest.spyOn(performance, "now").mockReturnValue(clock);
  const told: string[] = [];
  const props = heldProps({
    onPressIn: () => told.push("in"),
    onPressOut: () => told.push("out"),
    onActivate: () => told.push("press"),
  });
  for (const [event, type, detail = 0] of steps) {
    if (type === "mousedown") window.dispatchEvent(new MouseEvent(type, { detail }));
    props[event]({ nativeEvent: { type, detail } } as unknown as GestureResponderEvent);
  }
  expect(told.join(" ")).toBe(expected);
  now.mockRestore();
});
