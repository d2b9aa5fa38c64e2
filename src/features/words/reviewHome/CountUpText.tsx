import type { StyleProp, TextStyle } from "react-native";
import { useGliding } from "@/features/words/reviewHome/hero/useGliding";
import { Text } from "@/ui/controls/Text";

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
