import BookOpen from "lucide-react-native/icons/book-open";
import { Fragment, type ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import type { WordEncounter } from "@/features/words/types";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius } from "@/theme/tokens";
import { Tag } from "@/ui/controls/Tag";
import { Text } from "@/ui/controls/Text";
import { Divider } from "./ResultCard";
import { type SearchVoice, SpokenSentence } from "./SpokenSentence";
import type { LexiconExampleGroup, SearchExample } from "./wordSources";

interface WordContextsProps {
  word: string;
  definition: string;
  encounters: WordEncounter[];
  lexicons: LexiconExampleGroup[];
  examples: SearchExample[];
  voice: SearchVoice;
}

/** Sentences with the word: where the learner met it, and those of the wordbooks, else of the dictionary. */
export function WordContexts({ encounters, lexicons, examples, definition, ...line }: WordContextsProps) {
  const { t } = useMobileCoreI18n();
  return (
    <>
      {encounters.length > 0 ? (
        <Block title={t("search_seen_in_context")}>
          {encounters.map(({ context, context_meaning, title }) => (
            <SpokenSentence key={context} {...line} sentence={context}>
              <Origin title={title} meaning={context_meaning} />
            </SpokenSentence>
          ))}
        </Block>
      ) : null}
      {lexicons.map(({ id, name, color, meaning, examples: sentences }) => (
        <Block key={id} title={name} color={color}>
          {meaning || definition ? (
            <View style={styles.meaning}>
              <Tag label={t("search_lexicon_meaning")} />
              <Text style={styles.meaningText}>{meaning || definition}</Text>
            </View>
          ) : null}
          {sentences.map(({ sentence, translation, sourceLabel }) => (
            <SpokenSentence key={sentence} {...line} sentence={sentence} translation={translation}>
              <Origin title={sourceLabel} />
            </SpokenSentence>
          ))}
        </Block>
      ))}
      {lexicons.length === 0 && examples.length > 0 ? (
        <Block>
          {examples.map(({ sentence, translation }) => (
            <SpokenSentence key={sentence} {...line} sentence={sentence} translation={translation} />
          ))}
        </Block>
      ) : null}
    </>
  );
}

interface BlockProps {
  title?: string;
  color?: string;
  children: ReactNode;
}

function Block({ title, color, children }: BlockProps) {
  const { colors } = useTheme();
  return (
    <Fragment>
      <Divider />
      {title ? (
        <View style={styles.head}>
          <View style={[styles.dot, { backgroundColor: color || colors.accent }]} />
          <Text size="xs" weight="bold" color="textSecondary" style={styles.title}>
            {title}
          </Text>
        </View>
      ) : null}
      {children}
    </Fragment>
  );
}

/** Where a sentence stands, and what the word means in it. */
function Origin({ title, meaning }: { title: string; meaning?: string }) {
  const { colors } = useTheme();
  const themed = useThemedStyles(createStyles);
  if (!title && !meaning) return null;
  return (
    <View style={styles.origin}>
      {title ? (
        <View style={themed.source}>
          <BookOpen size={13} color={colors.textSecondary} />
          <Text size="xs" weight="semibold" color="gray600" numberOfLines={1} style={styles.sourceTitle}>
            {title}
          </Text>
        </View>
      ) : null}
      {meaning ? (
        <Text size="sm" color="gray600">
          {meaning}
        </Text>
      ) : null}
    </View>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    source: {
      maxWidth: "100%",
      minHeight: 24,
      flexDirection: "row",
      alignItems: "center",
      gap: 6,
      paddingHorizontal: 8,
      borderRadius: radius.sm,
      backgroundColor: colors.controlFill,
    },
  });

const styles = StyleSheet.create({
  head: { flexDirection: "row", alignItems: "center", gap: 8 },
  dot: { width: 8, height: 8, borderRadius: 4 },
  title: { flex: 1, fontSize: 13, textTransform: "uppercase" },
  meaning: { flexDirection: "row", alignItems: "flex-start", gap: 8 },
  meaningText: { flex: 1, fontSize: 15, lineHeight: 24 },
  origin: { flexDirection: "row", flexWrap: "wrap", alignItems: "center", gap: 8 },
  sourceTitle: { flexShrink: 1 },
});
