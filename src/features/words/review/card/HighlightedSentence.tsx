import { StyleSheet, type TextStyle } from "react-native";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { Text } from "@/ui/controls/Text";
import { splitSentenceForHighlight } from "./highlight";

interface HighlightedSentenceProps {
  sentence: string;
  word: string;
  language: string;
  /** The size of the text around it. */
  size: TextStyle;
}

/** Within a text: the sentence, with the word that is being learned lit up. */
export function HighlightedSentence({ sentence, word, language, size }: HighlightedSentenceProps) {
  const styles = useThemedStyles(createStyles);
  const split = splitSentenceForHighlight(sentence, word, language);
  if (!split) return sentence;
  return split.parts.map((part, place) =>
    split.matches(part) ? (
      // biome-ignore lint/suspicious/noArrayIndexKey: the parts have no identity but their place
      <Text key={place} weight="bold" style={[size, styles.found]}>
        {part}
      </Text>
    ) : (
      part
    ),
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    found: {
      color: colors.accent,
      backgroundColor: colors.accentSubtle,
      borderRadius: 6,
      paddingHorizontal: 5,
      paddingVertical: 2,
    },
  });

/** Long sentences break into lines of about the same length. */
export const BALANCED = { textWrap: "balance" } as TextStyle;
