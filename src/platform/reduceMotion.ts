import { AccessibilityInfo } from "react-native";

export const isReduceMotionOn = (): Promise<boolean> => AccessibilityInfo.isReduceMotionEnabled();

export function onReduceMotionChange(listener: (on: boolean) => void): () => void {
  const subscription = AccessibilityInfo.addEventListener("reduceMotionChanged", listener);
  return () => subscription.remove();
}
