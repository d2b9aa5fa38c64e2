import Quote from "lucide-react-native/icons/quote";
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import type { ReadingVocabEntry, ReadingVocabExample } from "@/features/stories/dramaReading/api";
import { WordDefinition } from "@/features/words/WordDefinition";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";
import { splitAtWord } from "./vocabulary";

/** What a word means, in general and in the lines of the episode. */
export function VocabCardBody({ entry }: { entry: ReadingVocabEntry }) {
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  const { word, general, zh, examples = [] } = entry;
  const context = entry.context || examples[0]?.contextMeaning;
  return (
    <View style={styles.body}>
      {general ? (
        <Labelled label={t("drama_general_meaning")}>
          <Meaning text={general} />
        </Labelled>
      ) : zh ? (
        <Meaning text={zh} />
      ) : null}
      {context ? (
        <Labelled label={t("drama_context_label")}>
          <Text lineFactor={1.5}>{context}</Text>
        </Labelled>
      ) : null}
      {examples.map((example, place) => (
        <ExampleBox
          // biome-ignore lint/suspicious/noArrayIndexKey: the examples have no identity but their order
          key={place}
          word={word}
          {...example}
          contextMeaning={place === 0 && example.contextMeaning === context ? "" : example.contextMeaning}
        />
      ))}
    </View>
  );
}

function Labelled({ label, children }: { label: string; children: ReactNode }) {
  return (
    <View style={{ gap: 4 }}>
      <Text size="xs" weight="semibold" color="textSecondary">
        {label}
      </Text>
      {children}
    </View>
  );
}

/** In a few words, or in a line for each part of speech. */
function Meaning({ text }: { text: string }) {
  if (text.includes("\n")) return <WordDefinition compact emphasis definition={text} />;
  return (
    <Text size="lg" weight="bold" lineFactor={1.4}>
      {text}
    </Text>
  );
}

type ExampleBoxProps = { word: string } & ReadingVocabExample;

function ExampleBox({ word, sentence, sentenceTranslation, contextMeaning }: ExampleBoxProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  return (
    <View style={styles.example}>
      <View style={styles.source}>
        <Quote size={14} color={colors.accentDark} />
        <Text size="xs" weight="semibold" color="accentDark">
          {t("drama_from_this_episode")}
        </Text>
      </View>
      <Text style={styles.sentence}>{boldWord(sentence, word)}</Text>
      {sentenceTranslation ? (
        <Text size="sm" color="textSecondary" lineFactor={1.5}>
          {sentenceTranslation}
        </Text>
      ) : null}
      {contextMeaning ? (
        <Text size="sm" lineFactor={1.5}>
          <Text size="sm" weight="semibold" color="accentDark">{`${t("drama_in_this_line")}：`}</Text>
          {contextMeaning}
        </Text>
      ) : null}
    </View>
  );
}

/** A sentence in which a word stands out. */
export const boldWord = (text: string, word: string) =>
  splitAtWord(text, word).map((piece, place) =>
    place % 2 === 1 ? (
      // biome-ignore lint/suspicious/noArrayIndexKey: the pieces have no identity but their place
      <Text key={place} style={BOLD}>
        {piece}
      </Text>
    ) : (
      piece
    ),
  );

/** Otherwise as the sentence is. */
const BOLD = { fontSize: undefined, fontWeight: "700", fontStyle: "normal" } as const;

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    body: { gap: 14 },
    example: { gap: 6, padding: 14, borderRadius: radius.lg, backgroundColor: colors.accentFaint },
    source: { flexDirection: "row", alignItems: "center", gap: 6 },
    sentence: { lineHeight: 25, fontStyle: "italic" },
  });
