import { type RouteProp, useRoute } from "@react-navigation/native";
import BookOpen from "lucide-react-native/icons/book-open";
import CircleCheck from "lucide-react-native/icons/circle-check";
import Quote from "lucide-react-native/icons/quote";
import { useRef } from "react";
import { type ScrollView, StyleSheet, View } from "react-native";
import { useCachedSettings } from "@/data/useCachedSettings";
import { WordDefinition } from "@/features/words/WordDefinition";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { RootRoutes } from "@/routes";
import type { ThemeColors } from "@/theme/colors";
import { useReduceMotion } from "@/theme/reduceMotion";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { AppButton } from "@/ui/controls/AppButton";
import { Spinner } from "@/ui/controls/Spinner";
import { Text } from "@/ui/controls/Text";
import { ErrorState } from "@/ui/ErrorState";
import { Screen } from "@/ui/Screen";
import { DetailSection } from "./DetailSection";
import { type DetailWord, parseExamples, readDetailWord } from "./detailWord";
import { EncounterSection } from "./EncounterSection";
import { ExampleList } from "./ExampleList";
import { LexiconPanel } from "./LexiconPanel";
import { MemoryTips } from "./MemoryTips";
import { useExampleSources } from "./useExampleSources";
import { useReader } from "./useReader";
import { useWordStatus } from "./useWordStatus";
import { WordHead } from "./WordHead";

/** Everything there is to know about one word. */
export function WordDetailScreen() {
  const { params } = useRoute<RouteProp<RootRoutes, "WordDetail">>();
  const word = readDetailWord(params);
  // Nothing of one word's page is left for the next one.
  return <WordPage key={`${word.lexiconId} ${word.userWordId} ${word.wordId} ${word.word}`} word={word} />;
}

function WordPage({ word }: { word: DetailWord }) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const reduceMotion = useReduceMotion();
  const page = useRef<ScrollView>(null);
  const { showExampleSentenceTranslationInWordbook: showsTranslations = true } = useCachedSettings();
  const reader = useReader();
  const sources = useExampleSources(word);
  const { answer, isLoading, lexicons, panels } = sources;
  const { status, isCoolingDown, handleUpdateStatus } = useWordStatus(
    word,
    answer ? answer.status : word.status,
  );
  const written = answer?.ai_examples.filter(({ sentence }) => sentence) ?? [];
  const examples = written.length > 0 ? written : parseExamples(word.example);
  const list = { word: word.word, showsTranslations, reader };

  function handleMastered() {
    void handleUpdateStatus("mastered");
    // Up there, the light goes on. A button that is switched off loses the focus, which would stop the page at once.
    requestAnimationFrame(() => page.current?.scrollTo({ y: 0, animated: !reduceMotion }));
  }

  return (
    <Screen scroll={{ ref: page }} column contentStyle={styles.page}>
      <WordHead word={word} status={status} lexicons={lexicons} reader={reader} />
      {word.meaning ? (
        <DetailSection icon={BookOpen} title={t("word_detail_meaning")}>
          <WordDefinition definition={word.meaning} emphasis large />
        </DetailSection>
      ) : null}
      {word.isOfPlatform ? null : (
        <DetailSection icon={Quote} title={t("word_detail_examples")}>
          {isLoading && !answer ? (
            <View style={styles.loading}>
              <Spinner />
            </View>
          ) : examples.length > 0 ? (
            <ExampleList {...list} examples={examples} idPrefix="ai-" />
          ) : sources.hasFailed ? (
            <ErrorState
              mode="inline"
              title={t("core_operation_failed_retry")}
              onRetry={sources.retry}
              retryLabel={t("core_retry")}
            />
          ) : (
            <View style={styles.empty}>
              <Text size="sm" color="textSecondary">
                {t("word_detail_no_examples")}
              </Text>
            </View>
          )}
        </DetailSection>
      )}
      {panels.map((panel) =>
        panel.examples.length > 0 ? (
          <LexiconPanel key={panel.lexicon.lexicon_id} {...list} panel={panel} />
        ) : null,
      )}
      <MemoryTips
        word={word.word}
        known={word.tips.trim() ? word.tips : (answer?.tips ?? "")}
        isLoading={isLoading}
      />
      <EncounterSection word={word} reader={reader} />
      {status === "learning" || isCoolingDown ? (
        <AppButton
          title={t(isCoolingDown ? "wordbook_mastered" : "core_mark_as_mastered")}
          disabled={isCoolingDown}
          hapticFeedback="success"
          leftIcon={<CircleCheck size={22} color={isCoolingDown ? colors.onAccent : colors.accentDark} />}
          onPress={handleMastered}
          style={styles.action}
          containerStyle={[styles.master, isCoolingDown && styles.done]}
          textStyle={{ color: isCoolingDown ? colors.onAccent : colors.accentDark }}
        />
      ) : null}
    </Screen>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    page: { gap: 12, paddingTop: spacing.md, paddingBottom: spacing.xl },
    loading: { minHeight: 150, alignItems: "center", justifyContent: "center" },
    empty: {
      alignItems: "center",
      padding: spacing.lg,
      borderWidth: 1,
      borderStyle: "dashed",
      borderColor: colors.border,
      borderRadius: radius.lg,
    },
    action: { alignSelf: "center", marginTop: spacing.sm, borderRadius: radius.full },
    master: {
      minWidth: 220,
      paddingHorizontal: 24,
      borderRadius: radius.full,
      borderWidth: 1,
      borderColor: colors.accent,
      backgroundColor: colors.accentSubtle,
    },
    done: { backgroundColor: colors.accent },
  });
