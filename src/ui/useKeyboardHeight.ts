import { useEffect, useState } from "react";
import { LayoutAnimation } from "react-native";
import { keyboardMetrics, onKeyboardChange } from "@/platform/touch/keyboard";

/**
 * How much of the window the on-screen keyboard covers. It is followed only while `active`, and what hangs on it
 * moves along softly.
 */
export function useKeyboardHeight(active = true): number {
  const [height, setHeight] = useState(0);
  useEffect(() => {
    if (!active) return;
    setHeight(keyboardMetrics()?.height ?? 0);
    return onKeyboardChange((next) => {
      LayoutAnimation.configureNext({ duration: 250, update: { type: "easeInEaseOut" } });
      setHeight(next);
    });
  }, [active]);
  return active ? height : 0;
}
