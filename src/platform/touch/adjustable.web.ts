import type { KeyboardEvent } from "react";
import type { ViewProps } from "react-native";
import type { Adjusted } from "@/platform/types";

const DIRECTIONS: Record<string, 1 | -1> = { ArrowUp: 1, ArrowRight: 1, ArrowDown: -1, ArrowLeft: -1 };

/** Browsers adjust with the arrow keys. */
export const adjustableProps = ({ label, range, value, valueText, step }: Adjusted): ViewProps => ({
  role: "slider",
  "aria-label": label,
  "aria-valuemin": range[0],
  "aria-valuemax": range[1],
  "aria-valuenow": value,
  "aria-valuetext": valueText,
  ...{
    tabIndex: 0,
    "aria-orientation": "vertical",
    onKeyDown(event: KeyboardEvent) {
      const direction = DIRECTIONS[event.key];
      if (!direction) return;
      event.preventDefault();
      step(direction);
    },
  },
});
