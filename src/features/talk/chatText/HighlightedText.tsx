import { memo } from "react";
import type { StyleProp, TextStyle } from "react-native";
import { wordTokenHitSlop } from "@/theme/touch";
import { Text } from "@/ui/controls/Text";
import { BilingualText } from "./BilingualText";
import { splitWordTokens } from "./wordTokens";

interface HighlightedTextProps {
  text: string;
  /** Words to mark, in lower case. */
  learningSet?: ReadonlySet<string>;
  style?: StyleProp<TextStyle>;
  highlightStyle?: StyleProp<TextStyle>;
  /** Makes every word one to tap; gets it as it is written. */
  onWordPress?: (word: string) => void;
}

/** What somebody said, with the words marked that the learner is learning. */
export const HighlightedText = memo(function HighlightedText({
  text,
  learningSet,
  style,
  highlightStyle,
  onWordPress,
}: HighlightedTextProps) {
  if (!learningSet?.size && !onWordPress) return <BilingualText text={text} style={style} />;

  function drawWords(line: string) {
    let offset = 0;
    return splitWordTokens(line).map(({ text: token, isWord }) => {
      const key = offset;
      offset += token.length;
      const isMarked = isWord && learningSet?.has(token.toLowerCase()) === true;
      if (!isWord || !(isMarked || onWordPress)) return token;
      if (!onWordPress) {
        return (
          <Text key={key} style={[style, highlightStyle]}>
            {token}
          </Text>
        );
      }
      // In browsers the word's card takes the focus from it, and gives it back without a ring.
      const touch = { tabIndex: -1, hitSlop: wordTokenHitSlop(token) };
      return (
        <Text
          key={key}
          {...touch}
          suppressHighlighting
          onPress={() => onWordPress(token)}
          style={[style, isMarked && highlightStyle]}
        >
          {token}
        </Text>
      );
    });
  }
  return <BilingualText text={text} draw={drawWords} style={style} />;
});
