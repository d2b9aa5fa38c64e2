import type { StyleProp, TextStyle } from "react-native";
import { Text } from "@/ui/controls/Text";
import { useGliding } from "./useGliding";

interface CountUpTextProps {
  value: number;
  format?: (shown: number) => string;
  style?: StyleProp<TextStyle>;
}

/** A number that counts to its value. */
export function CountUpText({ value, format = String, style }: CountUpTextProps) {
  const shown = useGliding(value, Math.round);
  return (
    <Text allowFontScaling={false} style={style}>
      {format(shown)}
    </Text>
  );
}
