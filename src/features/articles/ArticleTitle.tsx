import { useState } from "react";
import type { TextStyle } from "react-native";
import { inLearningLanguage } from "@/features/words/learningLanguage";
import { useWindowSize } from "@/platform/windowSize";
import { Text } from "@/ui/controls/Text";

interface ArticleTitleProps {
  title: string;
  originalTitle?: string;
  style: TextStyle & { lineHeight: number };
}

/** A title of so many characters takes two lines on most phones. */
const ONE_LINE = 16;

/** The title on a card. What the article was called first stands below it where the title leaves the room. */
export function ArticleTitle({ title, originalTitle, style }: ArticleTitleProps) {
  const { fontScale } = useWindowSize();
  const [lines, setLines] = useState(title.length > ONE_LINE ? 2 : 1);
  return (
    <>
      <Text
        {...inLearningLanguage(title)}
        weight="bold"
        numberOfLines={2}
        onLayout={({ nativeEvent }) =>
          setLines(Math.round(nativeEvent.layout.height / (style.lineHeight * fontScale)))
        }
        style={style}
      >
        {title}
      </Text>
      {originalTitle && lines < 2 ? (
        <Text {...inLearningLanguage(originalTitle)} size="xs" color="textTertiary" numberOfLines={1}>
          {originalTitle}
        </Text>
      ) : null}
    </>
  );
}
