/*
 * Shows the vocabulary total and its two parts from the props, and below them a chart from a query
 * of its own. The numbers therefore stand at once, while the chart area passes through waiting,
 * failure or too few days by itself. The fetched points serve twice: for the growth beside the
 * total and for the lines of the chart.
 */
import TrendingUp from "lucide-react-native/icons/trending-up";
import { ScrollView, StyleSheet, View } from "react-native";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { LAYOUT_MAX_WIDTHS } from "@/theme/deviceClass";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing, typography } from "@/theme/tokens";
import { CloseButton } from "@/ui/controls/CloseButton";
import { ControlText } from "@/ui/controls/ControlText";
import { Text } from "@/ui/controls/Text";
import { ErrorState } from "@/ui/ErrorState";
import { DialogCard } from "@/ui/sheets/DialogCard";
import { LEARNED_COLOR, VOCABULARY_COLOR, vocabularyGrowth } from "./trendLines";
import { useVocabularyTrend } from "./useVocabularyTrend";
import { TREND_HEIGHT, VocabularyTrendChart } from "./VocabularyTrendChart";

/**
 * The three counts are shown as they are handed in; nothing here adds up the familiar and mastered
 * words or compares them with the total.
 */
interface VocabularyTrendModalProps {
  visible: boolean;
  onClose: () => void;
  familiarWords: number;
  masteredWords: number;
  vocabularyTotal: number;
}

/** How many words the learner knows, and how they grew in the last seven days. */
export function VocabularyTrendModal({
  visible,
  onClose,
  familiarWords,
  masteredWords,
  vocabularyTotal,
}: VocabularyTrendModalProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  // The hook runs at every render, even while the dialog is closed, so visibility is passed on as
  // the query's switch instead of being a condition around the call.
  const trend = useVocabularyTrend(visible);
  // Without data the empty list gives 0, which hides the growth line just as a loss does. With 100
  // + 20 words on the first day and 110 + 30 on the last, it is 140 - 120 = 20.
  const growth = vocabularyGrowth(trend.data?.points ?? []);
  // Used three times: as the name of the dialog, as the visible header, and in the legend for the
  // line of familiar and mastered words together.
  const title = t("user_metric_vocabulary_total");
  const familiar = `${t("user_familiar_short")} ${familiarWords.toLocaleString()}`;
  const learned = `${t("user_metric_mastered_words")} ${masteredWords.toLocaleString()}`;

  return (
    <DialogCard
      visible={visible}
      title={title}
      onClose={onClose}
      closesOutside
      edge={spacing.md}
      style={styles.card}
    >
      <View style={styles.header}>
        <TrendingUp size={18} color={colors.accent} />
        <Text weight="semibold" accessibilityRole="header" style={{ flex: 1 }}>
          {title}
        </Text>
        <CloseButton size={20} color="textTertiary" onPress={onClose} />
      </View>
      <ScrollView
        showsVerticalScrollIndicator={false}
        style={{ flexGrow: 0, flexShrink: 1 }}
        contentContainerStyle={styles.body}
      >
        <View style={styles.summary}>
          <View style={styles.totals}>
            <Text style={styles.total}>{vocabularyTotal.toLocaleString()}</Text>
            {growth > 0 && (
              <Text size="sm" weight="bold" color="success">
                {t("user_vocabulary_delta_rolling7", { count: growth.toLocaleString() })}
              </Text>
            )}
          </View>
          <View style={styles.chips}>
            <ControlText style={[styles.chip, styles.familiar]}>{familiar}</ControlText>
            <ControlText style={[styles.chip, styles.learned]}>{learned}</ControlText>
          </View>
          <Text size="sm" color="textSecondary">
            {t("user_metric_vocabulary_hint")}
          </Text>
        </View>
        <View style={styles.chart}>
          <View style={styles.chartHead}>
            <Text size="sm" weight="semibold">
              {t("vocab_trend_chart_title_rolling7")}
            </Text>
            <View style={styles.legend}>
              <LegendItem color={VOCABULARY_COLOR} label={title} />
              <LegendItem color={LEARNED_COLOR} label={t("user_metric_mastered_words")} />
            </View>
          </View>
          <TrendOrState trend={trend} />
        </View>
      </ScrollView>
    </DialogCard>
  );
}

/**
 * Its colours are passed in from the same constants that trendLines puts on the lines, so legend
 * and chart change together.
 */
function LegendItem({ color, label }: { color: string; label: string }) {
  return (
    <View style={{ flexDirection: "row", alignItems: "center", gap: 6 }}>
      <View style={{ width: 8, height: 8, borderRadius: 4, backgroundColor: color }} />
      <Text size="xs" color="textSecondary">
        {label}
      </Text>
    </View>
  );
}

/**
 * Picks one of four views for the chart area: waiting, error, too few points, or the chart. The
 * hooks stand above the first return because React needs them in the same order at every render.
 */
function TrendOrState({ trend }: { trend: ReturnType<typeof useVocabularyTrend> }) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  // Data is looked at before the error: when a later refetch fails, the query still holds its
  // earlier answer, and the chart stays instead of giving way to the error.
  if (!trend.data) {
    // The error shows only once a fetch has failed and none is running. Pressing retry therefore
    // brings back the plain waiting box, which also stands while the query is switched off.
    if (!trend.isError || trend.isFetching) return <View style={[styles.box, styles.waiting]} />;
    return (
      <View style={styles.box}>
        <ErrorState
          mode="inline"
          title={t("core_load_failed")}
          retryLabel={t("core_retry")}
          onRetry={trend.refetch}
        />
      </View>
    );
  }
  // A line needs two points, and the chart asks for at least that many. An empty answer and a
  // single day both end here, with a note in place of the drawing.
  if (trend.data.points.length < 2) {
    return (
      <View style={[styles.box, styles.accumulating]}>
        <TrendingUp size={22} color={colors.gray300} />
        <Text size="xs" color="textTertiary" align="center" lineFactor={1.5}>
          {t("vocab_trend_accumulating")}
        </Text>
      </View>
    );
  }
  // The SVG parts take plain colour values, so the theme is read here and handed down, together
  // with the translator.
  return (
    <VocabularyTrendChart
      points={trend.data.points}
      t={t}
      axisColor={colors.textTertiary}
      gridColor={colors.border}
    />
  );
}

/**
 * Shared by the dialog and the chart area. The card stops at 85% of the height; the header lies
 * outside the ScrollView, which may shrink, so the body scrolls while title and close button stay.
 * `box` has the height of the chart, which keeps the layout still when one state follows another.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    card: { maxWidth: LAYOUT_MAX_WIDTHS.sheetConfirm, maxHeight: "85%" },
    header: {
      flexDirection: "row",
      alignItems: "center",
      gap: spacing.sm,
      paddingTop: 20,
      paddingHorizontal: 20,
      paddingBottom: spacing.md,
    },
    body: { gap: 12, paddingHorizontal: spacing.md, paddingBottom: spacing.md },
    summary: { gap: 12, padding: spacing.md, borderRadius: radius.lg, backgroundColor: colors.gray100 },
    totals: { flexDirection: "row", flexWrap: "wrap", alignItems: "baseline", columnGap: spacing.sm },
    total: { fontSize: 30, fontWeight: typography.fontWeight.bold, fontVariant: ["tabular-nums"] },
    chips: { flexDirection: "row", flexWrap: "wrap", gap: spacing.sm },
    chip: {
      overflow: "hidden",
      paddingVertical: 5,
      paddingHorizontal: 10,
      borderRadius: radius.full,
      fontSize: typography.fontSize.xs,
      fontWeight: typography.fontWeight.semibold,
      fontVariant: ["tabular-nums"],
    },
    familiar: { color: VOCABULARY_COLOR, backgroundColor: colors.infoSubtle },
    learned: { color: LEARNED_COLOR, backgroundColor: colors.successSubtle },
    chart: {
      gap: 12,
      padding: 12,
      borderRadius: radius.lg,
      borderWidth: StyleSheet.hairlineWidth,
      borderColor: colors.border,
      backgroundColor: colors.surface,
    },
    chartHead: {
      flexDirection: "row",
      flexWrap: "wrap",
      alignItems: "center",
      justifyContent: "space-between",
      columnGap: 12,
      rowGap: 6,
    },
    legend: { flexDirection: "row", flexWrap: "wrap", columnGap: 12 },
    box: { height: TREND_HEIGHT, justifyContent: "center", borderRadius: radius.md },
    waiting: { backgroundColor: colors.gray100 },
    accumulating: {
      alignItems: "center",
      gap: spacing.sm,
      paddingHorizontal: spacing.lg,
      borderWidth: StyleSheet.hairlineWidth,
      borderStyle: "dashed",
      borderColor: colors.border,
    },
  });
