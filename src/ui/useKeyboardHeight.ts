import { useEffect, useState } from "react";
import { LayoutAnimation } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { KEYBOARD_COVERS_BAR_BESIDES, keyboardMetrics, onKeyboardChange } from "@/platform/touch/keyboard";

/**
 * How much of the window the on-screen keyboard covers. It is followed only while `active`, and what hangs on it
 * moves along softly.
 */
export function useKeyboardHeight(active = true): number {
  const [height, setHeight] = useState(0);
  const insets = useSafeAreaInsets();
  useEffect(() => {
    if (!active) return;
    setHeight(keyboardMetrics()?.height ?? 0);
    return onKeyboardChange((next) => {
      LayoutAnimation.configureNext({ duration: 250, update: { type: "easeInEaseOut" } });
      setHeight(next);
    });
  }, [active]);
  if (!active || height === 0) return 0;
  return height + (KEYBOARD_COVERS_BAR_BESIDES ? insets.bottom : 0);
}
