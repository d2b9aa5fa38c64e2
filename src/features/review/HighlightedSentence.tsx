import { StyleSheet, type TextStyle } from "react-native";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { Text } from "@/ui/controls/Text";
import { splitSentenceForHighlight } from "./highlight";

interface HighlightedSentenceProps {
  sentence: string;
  word: string;
  language: string;
}

/** Within a text: the sentence, with the word that is being learned lit up. */
export function HighlightedSentence({ sentence, word, language }: HighlightedSentenceProps) {
  const styles = useThemedStyles(createStyles);
  const split = splitSentenceForHighlight(sentence, word, language);
  if (!split) return sentence;
  return split.parts.map((part, place) =>
    split.matches(part) ? (
      // biome-ignore lint/suspicious/noArrayIndexKey: the parts have no identity but their place
      <Text key={place} weight="bold" style={styles.found}>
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
      // As large as the sentence.
      fontSize: undefined,
      color: colors.accent,
      backgroundColor: colors.accentSubtle,
      borderRadius: 6,
      paddingHorizontal: 5,
      paddingVertical: 2,
    },
  });

/** Long sentences break into lines of about the same length. */
export const BALANCED = { textWrap: "balance" } as TextStyle;
