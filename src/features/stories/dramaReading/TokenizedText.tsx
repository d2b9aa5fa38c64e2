import { memo, type RefObject } from "react";
import type { GestureResponderEvent, TextStyle } from "react-native";
import { tokenizeArticleContent } from "@/features/articles/reading/tokens";
import { type Vocabulary, wordKeyOf } from "@/features/stories/dramaReading/words/vocabulary";
import { inLearningLanguage } from "@/features/words/learningLanguage";
import { WordToken } from "@/features/words/WordToken";
import type { ThemeColors } from "@/theme/colors";
import { useTheme } from "@/theme/ThemeProvider";
import { Text } from "@/ui/controls/Text";

export type WordTap = (word: string, line: string, token: number, touch: GestureResponderEvent) => void;

interface TokenizedTextProps {
  text: string;
  vocabulary: Vocabulary;
  /** The number of its first token. */
  firstToken: number;
  /** That of the word whose card is open, or -1. */
  openToken: number;
  isLit: boolean;
  onWord: RefObject<WordTap>;
}

/** A line whose words can be tapped; those of the vocabulary stand out. */
export const TokenizedText = memo(function TokenizedText({
  text,
  vocabulary,
  firstToken,
  openToken,
  isLit,
  onWord,
}: TokenizedTextProps) {
  const { colors } = useTheme();
  return (
    <Text {...inLearningLanguage(text)} style={[LINE, isLit && { backgroundColor: colors.wordHighlight }]}>
      {tokenizeArticleContent(text).map(({ token, isWord }, place) => {
        const key = isWord ? wordKeyOf(token) : "";
        if (!key) return token;
        const entry = vocabulary.get(key);
        return (
          <WordToken
            // biome-ignore lint/suspicious/noArrayIndexKey: a token has no identity but its place
            key={place}
            token={token}
            isWord
            isOpen={firstToken + place === openToken}
            onPress={(touch) => onWord.current(token, text, firstToken + place, touch)}
            style={[LINE, entry && wordStatusStyle(entry.status, colors)]}
          />
        );
      })}
    </Text>
  );
});

/** How a word of the vocabulary looks, by how well the learner knows it. */
export function wordStatusStyle(status: string | undefined, colors: ThemeColors): TextStyle {
  if (status === "learning") {
    return { color: colors.accentDark, fontWeight: "600", textDecorationLine: "underline" };
  }
  if (status === "mastered" || status === "known") {
    return { color: colors.textTertiary, textDecorationLine: "underline" };
  }
  return {
    color: colors.wordHighlightText,
    backgroundColor: colors.wordHighlight,
    borderRadius: 5,
    // Wider than the word, without moving its neighbours.
    boxShadow: `0 0 0 2px ${colors.wordHighlight}`,
  } as TextStyle;
}

// Browsers look through everything that is positioned, here each word, to find what a finger touches.
const LINE: TextStyle = { position: "static", fontSize: 15, lineHeight: 26 };
