import { Text as PlainText, type StyleProp, type TextStyle } from "react-native";
import { Text, type TextProps } from "@/ui/controls/Text";

interface BracketedProps extends Omit<TextProps, "children"> {
  words: string;
  /** Of the words alone. */
  wordStyle?: StyleProp<TextStyle>;
}

/** Slanted words between corner brackets, which stay upright. */
export const Bracketed = ({ words, wordStyle, ...text }: BracketedProps) => (
  <Text {...text}>
    <PlainText>「</PlainText>
    <PlainText style={[{ fontStyle: "italic" }, wordStyle]}>{words}</PlainText>
    <PlainText>」</PlainText>
  </Text>
);
