import type { PressableProps } from "react-native";

/** What lies in a control, with its `hitSlop` where the device does not know it. Phones do. */
export const withTouchArea = (children: PressableProps["children"], _hitSlop: PressableProps["hitSlop"]) =>
  children;
