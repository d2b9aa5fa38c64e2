import { memo, type RefObject } from "react";
import type { TextStyle } from "react-native";
import { WordToken } from "@/features/words/WordToken";
import { longPressProps } from "@/platform/longPress";
import { useTheme } from "@/theme/ThemeProvider";
import { Text } from "@/ui/Text";
import type { SentencePart } from "./paragraphs";
import type { WordLooks } from "./wordbooks";

/** What a touch on the text does. */
export interface TextTouch {
  word(word: string, tokenIndex: number): void;
  listenFrom(sentenceIndex: number): void;
}

interface SentenceTextProps {
  part: SentencePart;
  /** It is being read aloud. */
  isLit: boolean;
  looks: WordLooks;
  style: TextStyle;
  touch: RefObject<TextTouch>;
}

/** One sentence within the text of its paragraph. A long article has hundreds: each is drawn for its own news only. */
export const SentenceText = memo(function SentenceText({
  part,
  isLit,
  looks,
  style,
  touch,
}: SentenceTextProps) {
  const { colors } = useTheme();
  const listen = () => touch.current.listenFrom(part.sentenceIndex);
  return (
    <>
      <Text {...longPressProps(listen)} style={[style, isLit && { backgroundColor: colors.wordHighlight }]}>
        {part.pieces.map((piece) => {
          if (typeof piece === "string") return piece;
          const { text, word, tokenIndex } = piece;
          const look = looks.get(word);
          return (
            <WordToken
              key={tokenIndex}
              token={text}
              isWord
              isLearning={look === "learning"}
              isMastered={look === "mastered"}
              tintColor={look}
              onPress={() => touch.current.word(word, tokenIndex)}
              onLongPress={listen}
              style={style}
            />
          );
        })}
      </Text>
      {part.gap}
    </>
  );
}, isDrawnAlike);

function isDrawnAlike(before: SentenceTextProps, after: SentenceTextProps): boolean {
  const [old, part] = [before.part, after.part];
  return (
    before.isLit === after.isLit &&
    before.style === after.style &&
    old.start === part.start &&
    old.sentenceIndex === part.sentenceIndex &&
    old.text === part.text &&
    old.gap === part.gap &&
    part.pieces.every(
      (piece) => typeof piece === "string" || before.looks.get(piece.word) === after.looks.get(piece.word),
    )
  );
}
