/*
 * Draws three small pieces that sit between the rounds of a chat: a time label, a button that
 * opens a summary, and a centred tip. Each takes its text from the caller and keeps no state. The
 * first two share one themed style sheet, while the tip uses a fixed style because its row has no
 * colours of its own.
 */
import Sparkles from "lucide-react-native/icons/sparkles";
import { type LayoutChangeEvent, StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";

// What stands in the middle of a chat, between the rounds.

export function TimeDivider({ label }: { label: string }) {
  // Runs before the early return below, since React needs the same hooks in the same order on
  // every render.
  const styles = useThemedStyles(createStyles);
  // With an empty label the padding alone would still draw a small blank pill.
  if (!label) return null;
  return (
    <View accessible accessibilityRole="text" accessibilityLabel={label} style={styles.time}>
      <Text size="xs" color="textSecondary">
        {label}
      </Text>
    </View>
  );
}

interface SummaryButtonProps {
  label: string;
  onPress: () => void;
}

/** Leads to what was written about the conversation above it. */
export function SummaryButton({ label, onPress }: SummaryButtonProps) {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  return (
    <AnalyticsPressable
      accessibilityRole="button"
      accessibilityLabel={label}
      hitSlop={6}
      onPress={onPress}
      style={dimsWhenPressed(styles.summary)}
    >
      <Sparkles size={16} color={colors.accentDark} />
      <Text size="sm" weight="semibold" color="accentDark">
        {label}
      </Text>
    </AnalyticsPressable>
  );
}

interface SystemTipMessageProps {
  text: string;
  /**
   * Reports the whole row, side padding included, not just the text.
   */
  onLayout?: (event: LayoutChangeEvent) => void;
}

export function SystemTipMessage({ text, onLayout }: SystemTipMessageProps) {
  return (
    <View onLayout={onLayout} style={tipRow}>
      <Text size="sm" color="textSecondary" align="center" lineFactor={1.5}>
        {text}
      </Text>
    </View>
  );
}

/**
 * Read only when the tip renders, so standing below the component does no harm. Without "as
 * const", alignItems would widen to string and no longer fit the style type.
 */
const tipRow = { alignItems: "center", paddingHorizontal: spacing.lg } as const;

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    time: {
      alignSelf: "center",
      paddingVertical: 4,
      paddingHorizontal: 12,
      borderRadius: radius.full,
      backgroundColor: colors.surface,
    },
    summary: {
      alignSelf: "center",
      minHeight: 34,
      flexDirection: "row",
      alignItems: "center",
      gap: 6,
      paddingHorizontal: spacing.md,
      borderRadius: radius.full,
      backgroundColor: colors.surface,
    },
  });
