import { StyleSheet, View, type ViewProps } from "react-native";

/** A dialog that is part of its screen: while it is there, nothing around it can be reached. */
export function DialogView(view: ViewProps) {
  return <View role="dialog" accessibilityViewIsModal style={StyleSheet.absoluteFill} {...view} />;
}
