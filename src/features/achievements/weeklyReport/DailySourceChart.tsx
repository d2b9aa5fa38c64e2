/*
 * Draws one column per weekday, stacked from the sources in READ_SOURCE_META, with a legend below.
 * The seven-day list is built first, because both the scale of the columns and the chosen day are
 * read from it. The index of the tapped day is the one piece of state: it pales the other columns,
 * makes its own name bold and opens a line of figures between the columns and the legend. The
 * columns, that line and the legend walk the same source list, so their order and colours agree.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { WeeklySummary } from "@/features/progress/weeklyApi";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { MONDAY_FIRST } from "@/i18n/weekdays";
import { LiveView } from "@/platform/liveRegion";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { AppCard } from "@/ui/controls/AppCard";
import { SectionTitle } from "@/ui/controls/SectionTitle";
import { Text } from "@/ui/controls/Text";
import { Dot } from "./Dot";
import { READ_SOURCE_META } from "./sources";
import { BAR_HEIGHT, segmentHeight } from "./week";

/**
 * Stands in for a day the summary has no entry for, so that its column is drawn empty and its
 * figures read as 0. It needs a field for each source key, since the columns look their values up
 * by those keys.
 */
const NOTHING = { words: 0, recommended: 0, self: 0, ai: 0, later: 0 };

/** The words read on each day, by where they came from. A tap tells the figures of a day. */
export function DailySourceChart({ daily }: { daily: WeeklySummary["daily"] }) {
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  // An index into days, undefined while no day is chosen.
  const [selected, setSelected] = useState<number>();
  // Days are matched by position, not by date: daily[0] is taken as the first label of
  // MONDAY_FIRST. A short list is filled up with NOTHING, and entries past the last weekday are
  // dropped.
  const days = MONDAY_FIRST.map((label, index) => ({ name: t(label), ...(daily[index] ?? NOTHING) }));
  // The busiest day sets the scale for all the columns. The floor of 1 keeps a week without words
  // from dividing by zero in segmentHeight.
  const max = Math.max(1, ...days.map(({ words }) => words));
  // Compared with undefined because 0, the first day, is a valid choice that a plain truth test
  // would miss.
  const chosen = selected === undefined ? undefined : days[selected];
  // Serves both as the spoken label of a column and as the heading of the opened figures, so the
  // two stay alike.
  const wordsOf = ({ name, words }: (typeof days)[number]) =>
    `${name} · ${words.toLocaleString()} ${t("weekly_unit_words")}`;

  return (
    <AppCard style={styles.card}>
      <View style={styles.header}>
        <SectionTitle style={styles.title}>{t("weekly_daily_title")}</SectionTitle>
        <Text size="xxs" color="gray500" align="right" numberOfLines={2} style={styles.note}>
          {t("weekly_daily_note")}
        </Text>
      </View>
      <View style={styles.columns}>
        {days.map((day, index) => {
          // Pressing the chosen day again clears the choice, which closes the figures and gives
          // the other columns back their full strength.
          const isSelected = index === selected;
          return (
            <AnalyticsPressable
              key={day.name}
              accessibilityRole="button"
              accessibilityLabel={wordsOf(day)}
              accessibilityState={{ selected: isSelected }}
              onPress={() => setSelected(isSelected ? undefined : index)}
              style={styles.column}
            >
              <View style={[styles.bar, chosen && !isSelected && styles.pale]}>
                {READ_SOURCE_META.map(({ key, color }) => (
                  <View key={key} style={{ height: segmentHeight(day[key], max), backgroundColor: color }} />
                ))}
              </View>
              <Text
                size="xs"
                weight={isSelected ? "bold" : "regular"}
                color={isSelected ? "accentDark" : "gray500"}
                numberOfLines={1}
              >
                {day.name}
              </Text>
            </AnalyticsPressable>
          );
        })}
      </View>
      {chosen ? (
        <LiveView style={styles.detail}>
          <Text size="sm" weight="semibold">
            {wordsOf(chosen)}
          </Text>
          {READ_SOURCE_META.map(({ key, color }) => (
            <View key={key} style={styles.entry}>
              <Dot color={color} />
              <Text size="sm" color="gray600">
                {chosen[key].toLocaleString()}
              </Text>
            </View>
          ))}
        </LiveView>
      ) : null}
      <View style={styles.legend}>
        {READ_SOURCE_META.map(({ key, labelKey, color }) => (
          <View key={key} style={styles.entry}>
            <Dot color={color} />
            <Text size="xs" color="gray500">
              {t(labelKey)}
            </Text>
          </View>
        ))}
      </View>
    </AppCard>
  );
}

/**
 * In bar, column-reverse puts the first source at the bottom. The clipping matters beyond the
 * round corners: small parts are raised to a least height, so with a max of 1000, parts of 997, 1,
 * 1 and 1 come to 140 + 2 + 2 + 2 = 146 in a bar of 140.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    card: { gap: 12 },
    header: { flexDirection: "row", alignItems: "flex-start", gap: spacing.sm },
    title: { flex: 1, marginBottom: 0 },
    note: { flex: 1 },
    columns: { flexDirection: "row", gap: spacing.sm },
    column: { flex: 1, alignItems: "center", gap: 6, borderRadius: radius.sm },
    bar: {
      width: "100%",
      maxWidth: 40,
      height: BAR_HEIGHT,
      overflow: "hidden",
      flexDirection: "column-reverse",
      borderRadius: radius.sm,
      backgroundColor: colors.surfaceSunken,
    },
    pale: { opacity: 0.35 },
    detail: {
      flexDirection: "row",
      flexWrap: "wrap",
      alignItems: "center",
      columnGap: 12,
      rowGap: spacing.xs,
      paddingVertical: 10,
      paddingHorizontal: 12,
      borderRadius: radius.md,
      backgroundColor: colors.surfaceSunken,
    },
    legend: { flexDirection: "row", flexWrap: "wrap", columnGap: 12, rowGap: spacing.xs },
    entry: { flexDirection: "row", alignItems: "center", gap: 6 },
  });
