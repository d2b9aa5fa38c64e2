import { Fragment, useState } from "react";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { WordExample } from "@/features/words/types";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing, typography } from "@/theme/tokens";
import { hitSlopForSize } from "@/theme/touch";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";
import { Note } from "./Note";
import { SentenceWithWord } from "./SentenceWithWord";
import { SpeakButton } from "./SpeakButton";
import type { Reader } from "./useReader";

interface ExampleListProps {
  examples: WordExample[];
  word: string;
  /** Tells these examples from the others of the page. */
  idPrefix: string;
  showsTranslations: boolean;
  reader: Reader;
}

const SHOWN_AT_FIRST = 3;

/** The first sentences, and the others when somebody asks for them. */
export function ExampleList({ examples, idPrefix, ...card }: ExampleListProps) {
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  const [isExpanded, setIsExpanded] = useState(false);
  const shown = isExpanded ? examples : examples.slice(0, SHOWN_AT_FIRST);
  const hidden = examples.length - shown.length;
  return (
    <View style={styles.list}>
      {shown.map((example, index) => (
        <Fragment key={`${idPrefix}${example.sentence}`}>
          {index > 0 ? <View style={styles.divider} /> : null}
          <ExampleCard {...card} example={example} id={`${idPrefix}${index}`} />
        </Fragment>
      ))}
      {hidden > 0 ? (
        <AnalyticsPressable
          accessibilityRole="button"
          hitSlop={hitSlopForSize(34)}
          onPress={() => setIsExpanded(true)}
          style={dimsWhenPressed(styles.more)}
        >
          <ControlText style={styles.moreText}>{t("core_show_more_count", { count: hidden })}</ControlText>
        </AnalyticsPressable>
      ) : null}
    </View>
  );
}

interface ExampleCardProps extends Omit<ExampleListProps, "examples" | "idPrefix"> {
  example: WordExample;
  id: string;
}

function ExampleCard({ example, word, id, showsTranslations, reader }: ExampleCardProps) {
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  const { sentence, sentence_translation, context_meaning } = example;
  const source = getExampleSourceText(example, t("core_system_label"));
  return (
    <View style={styles.card}>
      <View style={styles.line}>
        <SentenceWithWord sentence={`“${sentence}”`} word={word} style={styles.sentence} />
        <SpeakButton id={id} text={sentence} reader={reader} />
      </View>
      {showsTranslations && sentence_translation ? (
        <Note label={t("word_detail_sentence_translation")}>{sentence_translation}</Note>
      ) : null}
      {context_meaning ? <Note label={t("context_modal_context_meaning")}>{context_meaning}</Note> : null}
      {source ? (
        <Text size="xs" color="textSecondary">
          {source}
        </Text>
      ) : null}
    </View>
  );
}

function getExampleSourceText(
  { provenance_label, source_name, source }: WordExample,
  platform: string,
): string {
  return provenance_label || source_name || (source === "ai" ? "AI" : source === "platform" ? platform : "");
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    list: { gap: 14 },
    card: { gap: 8 },
    divider: { height: StyleSheet.hairlineWidth, backgroundColor: colors.border },
    line: { flexDirection: "row", alignItems: "flex-start", gap: 12 },
    sentence: { flex: 1, fontSize: 17, lineHeight: 26, color: colors.textPrimary },
    more: {
      minHeight: 34,
      alignSelf: "center",
      justifyContent: "center",
      paddingHorizontal: spacing.md,
      borderRadius: radius.full,
      backgroundColor: colors.controlFill,
    },
    moreText: {
      fontSize: typography.fontSize.sm,
      fontWeight: typography.fontWeight.semibold,
      color: colors.accentDark,
    },
  });
