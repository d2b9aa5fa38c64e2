import type { StyleProp, TextProps, TextStyle, ViewStyle } from "react-native";
import { longPressProps } from "@/platform/touch/longPress";
import type { ThemeColors } from "@/theme/colors";
import { useTheme } from "@/theme/ThemeProvider";
import { wordTokenHitSlop } from "@/theme/touch";
import { Text } from "@/ui/controls/Text";

interface WordTokenProps {
  /** A word, or what stands between two of them. */
  token: string;
  isWord: boolean;
  isLearning?: boolean;
  isMastered?: boolean;
  /** Added just now. */
  isMarked?: boolean;
  /** The colour of the wordbook that holds the word. */
  tintColor?: string;
  /** Its card is open. */
  isOpen?: boolean;
  onPress?: TextProps["onPress"];
  onLongPress?: () => void;
  /** Another size, for titles and tablets. */
  style?: StyleProp<TextStyle>;
}

/** One piece of a text whose words can be tapped. Stands within the `Text` of its sentence. */
export function WordToken({ token, isWord, isOpen, onPress, onLongPress, style, ...state }: WordTokenProps) {
  const { colors } = useTheme();
  if (!isWord) return <Text style={[PLAIN, style]}>{token}</Text>;
  const touch = {
    ...longPressProps(onLongPress),
    // In browsers a card takes the focus from the word then, and gives it back, with no ring about its first button.
    tabIndex: -1,
    hitSlop: onPress || onLongPress ? wordTokenHitSlop(token) : undefined,
  };
  return (
    <Text
      {...touch}
      suppressHighlighting
      onPress={onPress}
      style={[PLAIN, style, lookOf(state, colors), isOpen && groundOf(colors.accentSubtle)]}
    >
      {token}
    </Text>
  );
}

type WordState = Pick<WordTokenProps, "isLearning" | "isMastered" | "isMarked" | "tintColor">;

function lookOf({ isLearning, isMastered, isMarked, tintColor }: WordState, colors: ThemeColors): TextStyle {
  if (isMarked || isLearning) return { color: colors.accent, fontWeight: "700" };
  if (isMastered) return { color: colors.infoText, fontWeight: "600", textDecorationLine: "underline" };
  if (!tintColor) return {};
  return { color: tintColor, textDecorationLine: "underline", textDecorationColor: tintColor };
}

/** A little wider than the word, where the platform can do that, and without moving the words about it. */
const groundOf = (color: string): TextStyle & ViewStyle => ({
  backgroundColor: color,
  borderRadius: 4,
  boxShadow: `0 0 0 3px ${color}`,
});

const PLAIN: TextStyle = { fontSize: 17, lineHeight: 30 };
