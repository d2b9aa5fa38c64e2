/*
 * Shows a log entry as a card with its category, time and event, and its data as JSON once opened.
 * The level is not written out: it only picks the colours of the badge. `JsonText` gets its styles
 * itself, so it can also be used outside a row.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { DiagnosticEntry } from "@/services/diagnostics/log";
import { lightColors, type ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing, typography } from "@/theme/tokens";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";

/** One entry of the log; a tap opens and closes its data. */
export function DiagnosticRow({ entry }: { entry: DiagnosticEntry }) {
  // Held by the row, so each one opens on its own, and a row that is unmounted comes back closed.
  const [isOpen, setIsOpen] = useState(false);
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const { fill, ink } = badgeColors(entry.level, colors);
  return (
    <AnalyticsPressable
      accessibilityRole="button"
      accessibilityState={{ expanded: isOpen }}
      onPress={() => setIsOpen(!isOpen)}
      style={dimsWhenPressed(styles.card)}
    >
      <View style={styles.head}>
        <View style={[styles.badge, { backgroundColor: fill }]}>
          <Text size="xxs" weight="bold" numberOfLines={1} style={{ color: ink }}>
            {entry.category}
          </Text>
        </View>
        <Text size="xs" color="textSecondary" style={styles.time}>
          {new Date(entry.ts).toLocaleTimeString("en-GB")}
        </Text>
      </View>
      <Text size="sm" weight="semibold">
        {entry.event}
      </Text>
      {isOpen && entry.data !== undefined ? <JsonText value={entry.data} /> : null}
    </AnalyticsPressable>
  );
}

/**
 * Indented by two spaces and selectable, so that it can be copied. The value must be fit for JSON:
 * a cycle or a BigInt makes `JSON.stringify` throw during rendering. The row leaves out undefined
 * data, while null is shown as "null".
 */
export function JsonText({ value }: { value: unknown }) {
  const styles = useThemedStyles(createStyles);
  return (
    <Text selectable style={styles.json}>
      {JSON.stringify(value, null, 2)}
    </Text>
  );
}

/**
 * Levels other than error and warn share the accent colour, so a new level needs no case here to
 * be drawn.
 */
function badgeColors(level: DiagnosticEntry["level"], colors: ThemeColors) {
  if (level === "error") return { fill: colors.danger, ink: colors.surface };
  // The warning colour is a light one in both themes.
  if (level === "warn") return { fill: colors.warning, ink: lightColors.textPrimary };
  return { fill: colors.accent, ink: colors.surface };
}

/**
 * The badge may shrink, so a long category is cut to its one line and leaves room for the time.
 * Digits of equal width keep the times aligned from row to row.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    card: {
      padding: 12,
      gap: 6,
      borderRadius: radius.md,
      borderCurve: "continuous",
      backgroundColor: colors.surface,
    },
    head: { flexDirection: "row", alignItems: "center", justifyContent: "space-between", gap: spacing.sm },
    badge: { flexShrink: 1, paddingHorizontal: 7, paddingVertical: 2, borderRadius: radius.xs },
    time: { fontVariant: ["tabular-nums"] },
    json: {
      fontFamily: typography.fontFamily.code,
      fontSize: 11,
      lineHeight: 16,
      color: colors.textSecondary,
    },
  });
