import type { ReactNode } from "react";
import { View } from "react-native";
import { inLearningLanguage, isChineseHelp } from "@/features/words/learningLanguage";
import { Text, type TextProps } from "@/ui/controls/Text";

interface BilingualTextProps extends Omit<TextProps, "children"> {
  text: string;
  /** What is to be seen of a paragraph that begins at `start`, or null before it has begun. Without this, all of it. */
  draw?: (paragraph: string, start: number) => ReactNode;
}

/** Tutors ask beginners in English, and below it in Chinese. Each paragraph is drawn and spoken in its own language. */
export function BilingualText({ text, draw = (paragraph) => paragraph, ...props }: BilingualTextProps) {
  // The empty line before a paragraph belongs to it.
  const paragraphs = isChineseHelp(text) && !props.numberOfLines ? text.split(/(?<!\n)\n(?=\n)/) : [text];
  let next = 0;
  const drawn = paragraphs.map((paragraph) => {
    const start = next;
    next += paragraph.length + 1;
    const content = draw(paragraph, start);
    return content === null ? null : (
      <Text key={start} {...inLearningLanguage(paragraph)} {...props}>
        {content}
      </Text>
    );
  });
  return drawn.length > 1 ? <View>{drawn}</View> : drawn;
}
