import type { ReactNode } from "react";
import { type StyleProp, View, type ViewStyle } from "react-native";
import { useKeyboardHeight } from "./useKeyboardHeight";

interface KeyboardAvoiderProps {
  children?: ReactNode;
  enabled?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** Keeps its content above the on-screen keyboard. */
export function KeyboardAvoider({ enabled = true, style, ...props }: KeyboardAvoiderProps) {
  const keyboardHeight = useKeyboardHeight(enabled);
  return <View {...props} style={[style, enabled && { paddingBottom: keyboardHeight }]} />;
}
