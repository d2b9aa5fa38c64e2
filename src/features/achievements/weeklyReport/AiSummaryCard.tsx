/*
 * Turns the weekly summary into a card with a paragraph, a list of suggestions and a rank badge.
 * The wording comes from buildAiSummary, called during render with the translator and locale, so
 * nothing is fetched here and a change of language rewrites the text.
 */
import Sparkles from "lucide-react-native/icons/sparkles";
import TrendingUp from "lucide-react-native/icons/trending-up";
import { StyleSheet, View } from "react-native";
import type { WeeklySummary } from "@/features/progress/weeklyApi";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { AppCard } from "@/ui/controls/AppCard";
import { Text } from "@/ui/controls/Text";
import { buildAiSummary } from "./aiSummary";

/** The week in a few sentences, and what to try next. */
export function AiSummaryCard({ data }: { data: WeeklySummary }) {
  const { t, locale } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  // Each suggestion also serves as its own React key below, so the list relies on no two being the
  // same text.
  const { summary, suggestions } = buildAiSummary(t, data, locale);
  return (
    <AppCard style={styles.card}>
      <View style={styles.header}>
        <View style={styles.badge}>
          <Sparkles size={16} color={colors.accentDark} />
        </View>
        <View style={styles.titles}>
          <Text size="sm" weight="semibold" accessibilityRole="header">
            {t("weekly_ai_title")}
          </Text>
          <Text size="xs" color="gray500">
            {t("weekly_ai_subtitle")}
          </Text>
        </View>
        <Rank {...data.rank} />
      </View>
      <Text lineFactor={1.55}>{summary}</Text>
      {suggestions.map((suggestion) => (
        <View key={suggestion} style={styles.suggestion}>
          <View style={styles.dot} />
          <Text size="sm" color="gray600" lineFactor={1.5} style={styles.titles}>
            {suggestion}
          </Text>
        </View>
      ))}
    </AppCard>
  );
}

/**
 * Gets the fields of `data.rank` spread as props, and calls the hooks before the early return so
 * that their order never changes.
 */
function Rank({ current, deltaFromLastWeek }: WeeklySummary["rank"]) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  // A rank of 0 or less counts as none, and the whole badge is left out. With rank 3 and a delta
  // of 2 it shows the rank, the arrow and "2"; with a delta of 0 or below, the rank alone.
  if (current <= 0) return null;
  return (
    <View style={styles.rank}>
      <Text size="xs" weight="semibold" color="warningText">
        {t("weekly_ai_rank", { rank: current })}
      </Text>
      {deltaFromLastWeek > 0 ? (
        <>
          <TrendingUp size={12} color={colors.warningText} />
          <Text size="xs" weight="semibold" color="warningText">
            {deltaFromLastWeek}
          </Text>
        </>
      ) : null}
    </View>
  );
}

/**
 * Shared by the card and its rank badge. `titles` also styles the suggestion texts: its flex lets
 * them take the width beside the dot and wrap there, and the dot's top margin lowers it from the
 * row's edge towards the first line.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    card: { gap: 12 },
    header: { flexDirection: "row", alignItems: "center", gap: 10 },
    badge: {
      width: 32,
      height: 32,
      alignItems: "center",
      justifyContent: "center",
      borderRadius: 16,
      backgroundColor: colors.accentSubtle,
    },
    titles: { flex: 1 },
    rank: {
      flexDirection: "row",
      alignItems: "center",
      gap: 3,
      paddingVertical: 4,
      paddingHorizontal: 10,
      borderRadius: radius.full,
      backgroundColor: colors.warningSubtle,
    },
    suggestion: { flexDirection: "row", gap: spacing.sm },
    dot: { width: 6, height: 6, marginTop: 8, borderRadius: 3, backgroundColor: colors.accent },
  });
