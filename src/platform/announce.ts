import { AccessibilityInfo } from "react-native";

/** Has the screen reader say something, after what it is saying unless that cannot wait. */
export const announce = (text: string, atOnce: boolean): void =>
  AccessibilityInfo.announceForAccessibilityWithOptions(text, { queue: !atOnce });
