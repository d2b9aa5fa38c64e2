import type { View } from "react-native";

/** Phones learn it from the control's `accessibilityState`. Gives the way back. */
export const announceAsDisabled = (_control: View | null) => () => {};
