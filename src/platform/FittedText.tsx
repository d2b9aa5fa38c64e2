import type { Ref } from "react";
import { Text, type TextProps } from "react-native";
import { useWindowSize } from "./windowSize";

/**
 * With `adjustsFontSizeToFit` phones shrink a text that would be cut. The least size counts for usual letters: larger ones
 * shrink as far.
 */
export function FittedText({ minimumFontScale, ...props }: TextProps & { ref?: Ref<Text> }) {
  const { fontScale } = useWindowSize();
  const grown = props.allowFontScaling === false ? 1 : Math.max(1, fontScale);
  return <Text minimumFontScale={minimumFontScale && minimumFontScale / grown} {...props} />;
}
