import { HeaderHeightContext } from "@react-navigation/elements";
import { type ReactNode, use } from "react";
import { KeyboardAvoidingView, type StyleProp, type ViewStyle } from "react-native";

interface KeyboardAvoiderProps {
  children?: ReactNode;
  enabled?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** Keeps its content above the on-screen keyboard. */
export function KeyboardAvoider(props: KeyboardAvoiderProps) {
  const headerHeight = use(HeaderHeightContext) ?? 0;
  return <KeyboardAvoidingView {...props} behavior="padding" keyboardVerticalOffset={headerHeight} />;
}
