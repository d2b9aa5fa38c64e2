/*
 * Shows how a total divides among its sources, as one segmented bar with a line of figures for
 * each source below it. Each entry is first given an id, a label and a colour, and both the bar
 * and the lines are drawn from that list, so a segment and its line share a colour. When the
 * values add up to nothing, the hint takes the place of both.
 */
import { StyleSheet, View } from "react-native";
import type { WeeklySummary } from "@/features/progress/weeklyApi";
import { entryOf } from "@/services/entryOf";
import { useTheme } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { AppCard } from "@/ui/controls/AppCard";
import { SectionTitle } from "@/ui/controls/SectionTitle";
import { Text } from "@/ui/controls/Text";
import { Dot } from "./Dot";
import { CHART_FALLBACK_COLORS, SOURCE_COLOR_BY_KEY } from "./sources";

type SourceEntry = WeeklySummary["inputSources"][number];

/**
 * The caller supplies texts that are already translated, and labelOf to name an entry, so the same
 * card serves for articles and for words.
 */
interface DistributionBarProps {
  title: string;
  subtitle?: string;
  data: SourceEntry[];
  unit: string;
  emptyHint: string;
  labelOf: (entry: SourceEntry) => string;
}

/** What share of a whole came from where. */
export function DistributionBar({ title, subtitle, data, unit, emptyHint, labelOf }: DistributionBarProps) {
  const { colors } = useTheme();
  // Also decides between chart and hint: the percentages divide by it, so they are worked out only
  // when it is above 0.
  const total = data.reduce((sum, { value }) => sum + value, 0);
  // The id falls back from key to name to position, as either text may be empty. A key without a
  // colour of its own takes one by position, starting over after the last: with six fallback
  // colours, index 6 gets the first again.
  const entries = data.map((entry, index) => ({
    id: entry.key || entry.name || String(index),
    label: labelOf(entry),
    value: entry.value,
    color:
      entryOf(SOURCE_COLOR_BY_KEY, entry.key) ??
      CHART_FALLBACK_COLORS[index % CHART_FALLBACK_COLORS.length] ??
      "",
  }));
  // Entries of 0 get no segment but keep their line. Segments use the raw value as flex, so 3 and
  // 1 fill 75% and 25%. Percentages are rounded one by one and need not add up to 100: three equal
  // entries show 33% each.
  return (
    <AppCard>
      <SectionTitle>{title}</SectionTitle>
      {subtitle ? (
        <Text size="xs" color="gray500">
          {subtitle}
        </Text>
      ) : null}
      {total > 0 ? (
        <>
          <View style={[styles.bar, { backgroundColor: colors.gray200 }]}>
            {entries
              .filter(({ value }) => value > 0)
              .map(({ id, value, color }) => (
                <View key={id} style={{ flex: value, backgroundColor: color }} />
              ))}
          </View>
          {entries.map(({ id, label, value, color }) => (
            <View key={id} style={styles.line}>
              <Dot color={color} />
              <Text size="sm" numberOfLines={1} style={styles.label}>
                {label}
              </Text>
              <Text size="sm" color="gray600" style={styles.figures}>
                {`${value.toLocaleString()} ${unit} · ${Math.round((value / total) * 100)}%`}
              </Text>
            </View>
          ))}
        </>
      ) : (
        <Text size="sm" color="gray500" align="center" style={styles.empty}>
          {emptyHint}
        </Text>
      )}
    </AppCard>
  );
}

const styles = StyleSheet.create({
  bar: {
    height: 12,
    overflow: "hidden",
    flexDirection: "row",
    marginTop: 12,
    marginBottom: spacing.sm,
    borderRadius: 6,
  },
  line: { flexDirection: "row", alignItems: "center", gap: spacing.sm, paddingVertical: spacing.xs },
  label: { flex: 1 },
  figures: { fontVariant: ["tabular-nums"] },
  empty: { paddingVertical: spacing.lg },
});
