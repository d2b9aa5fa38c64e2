import { Platform, type ViewProps } from "react-native";
import type { Held } from "@/platform/types";

/** What the press of a screen reader does, where that would touch something else, or let go at once. */
export const activationProps = (onActivate: () => void): ViewProps =>
  Platform.OS === "ios"
    ? { onAccessibilityTap: onActivate }
    : { accessibilityActions: [{ name: "activate" }], onAccessibilityAction: onActivate };

/** For buttons that are held: spread over them. */
export const heldProps = ({ onPressIn, onPressOut, onActivate }: Held) => ({
  onPressIn,
  onPressOut,
  ...activationProps(onActivate),
});
