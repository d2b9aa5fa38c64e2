import type { ReactNode } from "react";
import { StyleSheet } from "react-native";
import { currentLearningLanguage } from "@/features/words/learningLanguage";
import { splitSentenceForHighlight } from "@/features/words/review/card/highlight";
import { Text, type TextProps } from "@/ui/controls/Text";
import { spokenIn } from "@/ui/spokenIn";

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
  /** As large and as dark as the sentence. */
  const { fontSize, color } = StyleSheet.flatten(text.style) ?? {};
  const inherited = { fontSize, color };
  const last = parts.at(-1) ?? "";
  const ending = (after && !matches(last) && LAST_WORD.exec(last)?.[0]) || "";
  const pieces = [...parts.slice(0, -1), last.slice(0, last.length - ending.length)];
  return (
    <Text {...spokenIn(language)} {...text}>
      {pieces.map((part, place) =>
        matches(part) ? (
          // biome-ignore lint/suspicious/noArrayIndexKey: the parts have no identity but their place
          <Text key={place} weight="bold" style={inherited}>
            {part}
          </Text>
        ) : (
          part
        ),
      )}
      {after ? (
        <Text style={[inherited, together]}>
          {ending}
          {after}
        </Text>
      ) : null}
    </Text>
  );
}

/** A longer one may not fit a line with what comes after it. */
const LAST_WORD = /(?<!\S)\S{1,12}$/;
/** What comes after the sentence never stands on a line alone: it takes the last word along. */
const together = { whiteSpace: "nowrap" } as object;
