import type { ReactNode } from "react";
import { splitSentenceForHighlight } from "@/features/review/card/highlight";
import { currentLearningLanguage } from "@/features/words/learningLanguage";
import { Text, type TextProps } from "@/ui/controls/Text";

interface SentenceWithWordProps extends Omit<TextProps, "children"> {
  sentence: string;
  word?: string;
  /** On the last line, behind the sentence. */
  after?: ReactNode;
}

/** A sentence in which a word stands out, if there is one to look for. */
export function SentenceWithWord({ sentence, word, after, ...text }: SentenceWithWordProps) {
  const language = currentLearningLanguage();
  const split = word ? splitSentenceForHighlight(sentence, word, language) : null;
  const { parts, matches } = split ?? { parts: [sentence], matches: () => false };
  return (
    <Text {...spokenIn(language)} {...text}>
      {parts.map((part, place) =>
        matches(part) ? (
          // biome-ignore lint/suspicious/noArrayIndexKey: the parts have no identity but their place
          <Text key={place} weight="bold" style={inherited}>
            {part}
          </Text>
        ) : (
          part
        ),
      )}
      {after}
    </Text>
  );
}

/** Else a Chinese interface draws quotation marks as wide as its own letters, and screen readers speak Chinese. */
const spokenIn = (language: string) => ({ lang: language, accessibilityLanguage: language }) as object;

/** As large and as dark as the sentence. */
const inherited = { fontSize: undefined, color: undefined };
