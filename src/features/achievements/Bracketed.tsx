import type { StyleProp, TextStyle } from "react-native";
import { Text, type TextProps } from "@/ui/controls/Text";

interface BracketedProps extends Omit<TextProps, "children"> {
  words: string;
  /** Of the words alone. */
  wordStyle?: StyleProp<TextStyle>;
}

/** Slanted words between corner brackets, which stay upright. */
export function Bracketed({ words, wordStyle, size, color, weight, ...text }: BracketedProps) {
  const look = { size, color, weight };
  return (
    <Text {...look} {...text}>
      <Text {...look}>「</Text>
      <Text {...look} style={[{ fontStyle: "italic" }, wordStyle]}>
        {words}
      </Text>
      <Text {...look}>」</Text>
    </Text>
  );
}
