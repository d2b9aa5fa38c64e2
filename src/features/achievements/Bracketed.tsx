import type { StyleProp, TextStyle } from "react-native";
import { typography } from "@/theme/tokens";
import { Text, type TextProps } from "@/ui/controls/Text";

interface BracketedProps extends Omit<TextProps, "children"> {
  words: string;
  /** Of the words alone. */
  wordStyle?: StyleProp<TextStyle>;
}

/** Slanted words between corner brackets, which stay upright. */
export function Bracketed({ words, wordStyle, size = "md", color, weight, ...text }: BracketedProps) {
  const look = { size, color, weight };
  // Outside, half of a bracket's width is empty. A text of few lines is cut at its edge, so the end keeps some room.
  const blank = -typography.fontSize[size] / 2;
  return (
    <Text {...look} {...text}>
      <Text {...look} style={{ marginLeft: blank }}>
        「
      </Text>
      <Text {...look} style={[{ fontStyle: "italic" }, wordStyle]}>
        {words}
      </Text>
      <Text {...look} style={{ marginRight: 0.5 * blank }}>
        」
      </Text>
    </Text>
  );
}
