/*
 * Draws one sentence of an article as a text whose words can be pressed one by one. What changes
 * during reading comes through a context, which SentenceText narrows to what concerns its own
 * sentence. The memoized Sentence beneath it is then held back by isDrawnAlike, so a moving voice
 * or an opened card redraws the sentences it leaves and enters, not the whole article.
 */
import { createContext, memo, type RefObject, use } from "react";
import type { GestureResponderEvent, TextStyle } from "react-native";
import type { WordLooks } from "@/features/articles/reading/words/wordbooks";
import { WordToken } from "@/features/words/WordToken";
import { longPressProps } from "@/platform/touch/longPress";
import { useTheme } from "@/theme/ThemeProvider";
import { Text } from "@/ui/controls/Text";
import type { SentencePart } from "./paragraphs";

/** What a touch on the text does. */
export interface TextTouch {
  word(word: string, tokenIndex: number, touch: GestureResponderEvent): void;
  listenFrom(sentenceIndex: number): void;
}

interface TextLook {
  looks: WordLooks;
  /** the sentence that is read aloud, or -1 */
  currentSentence: number;
  /** the token whose card is open, or -1 */
  openToken: number;
  touch: RefObject<TextTouch>;
}

/**
 * Reaches the sentences past their paragraphs: in browsers a text that is drawn anew takes all texts within it along,
 * and a long article has thousands of words.
 */
export const TextLookContext = createContext<TextLook>({
  looks: new Map(),
  currentSentence: -1,
  openToken: -1,
  touch: { current: { word() {}, listenFrom() {} } },
});

interface SentenceTextProps {
  part: SentencePart;
  style: TextStyle;
}

/** One sentence within the text of its paragraph. */
export function SentenceText({ part, style }: SentenceTextProps) {
  const { currentSentence, openToken, ...look } = use(TextLookContext);
  const isLit = part.sentenceIndex === currentSentence;
  // Both ends count. For a sentence of tokens 10 to 18, an open token 12 is passed on, while 25
  // becomes -1, so that a card moving among other sentences leaves these props equal.
  const isOpen = part.start <= openToken && openToken <= part.end;
  return <Sentence part={part} style={style} isLit={isLit} openToken={isOpen ? openToken : -1} {...look} />;
}

type SentenceProps = SentenceTextProps & Omit<TextLook, "currentSentence"> & { isLit: boolean };

const Sentence = memo(function Sentence({ part, style, isLit, openToken, looks, touch }: SentenceProps) {
  // The memo does not hold back a context that is read in here, so a new theme still redraws the
  // sentence.
  const { colors } = useTheme();
  // The handler is taken from the ref at the moment of the touch. A sentence that was not redrawn
  // for a long time thus still reaches the current one.
  const listen = () => touch.current.listenFrom(part.sentenceIndex);
  return (
    <>
      <Text {...longPressProps(listen)} style={[style, isLit && { backgroundColor: colors.wordHighlight }]}>
        {part.pieces.map((piece) => {
          if (typeof piece === "string") return piece;
          const { text, word, tokenIndex } = piece;
          return (
            <WordToken
              key={tokenIndex}
              token={text}
              isWord
              {...tokenLook(looks.get(word))}
              isOpen={tokenIndex === openToken}
              onPress={(event) => touch.current.word(word, tokenIndex, event)}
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

/**
 * Anything but the two named looks is passed on as a tint; a word without a look gets an undefined
 * tint.
 */
function tokenLook(look: string | undefined) {
  if (look === "learning") return { isLearning: true };
  return look === "mastered" ? { isMastered: true } : { tintColor: look };
}

/**
 * Looks are compared word by word, so a new map with the same looks for these words draws nothing.
 * The map has to be replaced, not changed in place: one map on both sides equals itself. The touch
 * ref is left out because it is read late.
 */
function isDrawnAlike(
  before: SentenceProps,
  { part, style, isLit, openToken, looks }: SentenceProps,
): boolean {
  return (
    before.part === part &&
    before.style === style &&
    before.isLit === isLit &&
    before.openToken === openToken &&
    part.pieces.every(
      (piece) => typeof piece === "string" || before.looks.get(piece.word) === looks.get(piece.word),
    )
  );
}
