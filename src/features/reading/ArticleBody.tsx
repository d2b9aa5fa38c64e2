import { memo, startTransition, useEffect, useRef, useState } from "react";
import { StyleSheet, View } from "react-native";
import { useDeviceClass } from "@/theme/deviceClass";
import { spacing } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";
import type { SentencePart } from "./paragraphs";
import { SentenceText, TextLookContext, type TextTouch } from "./SentenceText";
import type { WordLooks } from "./wordbooks";

/** In tokens; the first ones fill a screen. */
const BLOCK = 600;

interface ArticleBodyProps {
  paragraphs: SentencePart[][];
  /** One for each paragraph, or none. */
  translations: string[];
  looks: WordLooks;
  /** the sentence that is read aloud, or -1 */
  currentSentence: number;
  /** the token whose card is open, or -1 */
  openToken: number;
  touch: TextTouch;
}

/** The text, whose words and sentences can be touched. */
export function ArticleBody({ looks, currentSentence, openToken, touch, ...text }: ArticleBodyProps) {
  // What a touch does changes often; the sentences are not drawn again for that.
  const latestTouch = useRef(touch);
  useEffect(() => {
    latestTouch.current = touch;
  });
  return (
    <TextLookContext value={{ looks, currentSentence, openToken, touch: latestTouch }}>
      <Paragraphs {...text} />
    </TextLookContext>
  );
}

type ParagraphsProps = Pick<ArticleBodyProps, "paragraphs" | "translations">;

const Paragraphs = memo(function Paragraphs({ paragraphs, translations }: ParagraphsProps) {
  const { isTabletUp } = useDeviceClass();
  const styles = isTabletUp ? tablet : phone;
  const limit = useGrowingLimit(paragraphs.at(-1)?.at(-1)?.start ?? 0);
  return paragraphs
    .filter(([first]) => first && first.start < limit)
    .map((parts, index) => (
      <View key={parts[0]?.start} style={layout.paragraph}>
        <Text style={styles.text}>
          {parts
            .filter(({ start }) => start < limit)
            .map((part) => (
              <SentenceText key={part.start} part={part} style={styles.text} />
            ))}
        </Text>
        {translations[index] ? (
          <Text color="textSecondary" style={styles.translation}>
            {translations[index]}
          </Text>
        ) : null}
      </View>
    ));
});

/** A long text opens as quickly as a short one: what lies below the first screen follows block by block. */
function useGrowingLimit(end: number): number {
  const [limit, setLimit] = useState(BLOCK);
  useEffect(() => {
    if (limit <= end) startTransition(() => setLimit(limit + BLOCK));
  }, [limit, end]);
  return limit;
}

const layout = StyleSheet.create({ paragraph: { gap: spacing.sm, marginBottom: 20 } });
// Browsers look through everything that is positioned, here each word, to find what a finger touches.
const position = "static";
const phone = StyleSheet.create({
  text: { position, fontSize: 17, lineHeight: 30 },
  translation: { fontSize: 15, lineHeight: 26 },
});
const tablet = StyleSheet.create({
  text: { position, fontSize: 20, lineHeight: 34 },
  translation: { fontSize: 16, lineHeight: 28 },
});
