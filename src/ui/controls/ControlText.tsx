import type { Ref } from "react";
import { StyleSheet, Text, type TextProps } from "react-native";
import { resolveControlTypography } from "@/theme/touch";

/** The label of a button, chip, tab, list line or any other control. */
export function ControlText({ style, ref, ...props }: TextProps & { ref?: Ref<Text> }) {
  const typography = resolveControlTypography(StyleSheet.flatten(style), "android");
  return <Text ref={ref} {...props} style={[style, typography]} />;
}
