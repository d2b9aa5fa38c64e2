/*
 * Lays out the waiting screen of a review: the diving mascot, the wordbook pill handed in by the
 * caller, a heading, the progress, a rotating quote and the word being worked on. It keeps no
 * state of its own and shows what the review state says. While a batch is awaited, both the
 * progress bar and the word lines are hidden, and the rest stays.
 */
import type { ReactNode } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { LAYOUT_MAX_WIDTHS } from "@/theme/deviceClass";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";
import { LoadingQuote } from "./LoadingQuote";
import { OrvoDiveLoader } from "./OrvoDiveLoader";
import type { ReviewState } from "./reviewState";

/** While the cards are being written. */
export function ReviewLoading({ state, pill }: { state: ReviewState; pill: ReactNode }) {
  const { t, locale } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  // The load progress is used directly as a percentage, both for the bar's width and for its
  // label, so it has to be a number from 0 to 100: 40 fills two fifths of the track and reads
  // "40%".
  const { newWordsSession, waitingForBatch, loadProgress, processingWord, processedWords, loadingTotal } =
    state;
  // The content grows to at least the height of the screen, which centres it when it is short, and
  // it can be scrolled when large text or a small window makes it taller.
  return (
    <ScrollView contentContainerStyle={styles.page}>
      <OrvoDiveLoader size={132} />
      {pill}
      <Text size="lg" weight="bold" align="center" accessibilityRole="header">
        {t(newWordsSession ? "review_start_new_words_today" : "core_generating_content")}
      </Text>
      {waitingForBatch ? null : (
        <View style={styles.progress}>
          <View style={styles.track}>
            <View style={[styles.fill, { width: `${loadProgress}%` }]} />
          </View>
          <Text size="sm" weight="semibold" color="textSecondary" style={styles.percent}>
            {`${loadProgress}%`}
          </Text>
        </View>
      )}
      <LoadingQuote locale={locale} style={styles.quote} />
      {/* It keeps its room, so that nothing moves when the first word is named. */}
      <View style={styles.words}>
        {!waitingForBatch && processingWord ? (
          <>
            <Text size="sm" color="textSecondary" align="center">
              {t("core_processing_word", { word: processingWord })}
            </Text>
            <Text size="xs" color="textTertiary" align="center">
              {t("core_words_progress", { current: processedWords, total: loadingTotal })}
            </Text>
          </>
        ) : null}
      </View>
    </ScrollView>
  );
}

/**
 * Digits of equal width keep the percentage from shifting as it counts up. The quote's minimum
 * height of 128 replaces the 96 of its own box, because the style passed in is applied last;
 * shorter and longer quotes up to that height then leave the lines below in place.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    page: {
      flexGrow: 1,
      alignItems: "center",
      justifyContent: "center",
      gap: spacing.md,
      padding: spacing.lg,
    },
    progress: {
      width: "100%",
      maxWidth: LAYOUT_MAX_WIDTHS.sheetNarrow,
      alignItems: "center",
      gap: spacing.sm,
    },
    track: {
      width: "100%",
      height: 8,
      overflow: "hidden",
      borderRadius: radius.full,
      backgroundColor: colors.gray200,
    },
    fill: { height: "100%", borderRadius: radius.full, backgroundColor: colors.accent },
    percent: { fontVariant: ["tabular-nums"] },
    quote: { maxWidth: LAYOUT_MAX_WIDTHS.sheetNarrow, minHeight: 128 },
    words: { minHeight: 44, gap: 4 },
  });
