/*
 * Draws the top row of a sheet, with a title and a pill-shaped text button at its end. The pill is
 * exported by itself, so that another header can use the same button without this row. Neither
 * keeps state: a press runs the callback that was passed in.
 */
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing, typography } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";

interface PickerHeaderProps {
  title: string;
  /**
   * Drawn as it is given, so the caller has to translate it first.
   */
  closeLabel: string;
  onClose: () => void;
}

/** Titles a sheet to choose from; its button says in words how to leave. */
export function PickerHeader({ title, closeLabel, onClose }: PickerHeaderProps) {
  const styles = useThemedStyles(createStyles);
  return (
    <View style={styles.header}>
      <Text size="lg" weight="bold" accessibilityRole="header" style={styles.title}>
        {title}
      </Text>
      <PillButton title={closeLabel} onPress={onClose} />
    </View>
  );
}

/**
 * There is no separate accessibility label, so the visible title has to make sense when it is read
 * alone. The pill is at least 36 high, and the hit slop of 8 on both sides makes that 52 to the
 * touch.
 */
export function PillButton({ title, onPress }: { title: string; onPress: () => void }) {
  const styles = useThemedStyles(createStyles);
  return (
    <AnalyticsPressable
      accessibilityRole="button"
      hitSlop={8}
      onPress={onPress}
      style={dimsWhenPressed(styles.pill, 0.75)}
    >
      <ControlText style={styles.pillText}>{title}</ControlText>
    </AnalyticsPressable>
  );
}

/**
 * The title's flex of 1 takes the width that the pill leaves over, which keeps the pill at the far
 * edge.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    header: {
      flexDirection: "row",
      alignItems: "center",
      gap: spacing.md,
      paddingTop: spacing.lg,
      paddingBottom: spacing.md,
      paddingHorizontal: spacing.md,
    },
    title: { flex: 1, marginLeft: spacing.xs },
    pill: {
      minHeight: 36,
      justifyContent: "center",
      paddingHorizontal: 14,
      borderRadius: radius.full,
      backgroundColor: colors.surfaceRaised,
      borderWidth: StyleSheet.hairlineWidth,
      borderColor: colors.surfaceRaisedBorder,
    },
    pillText: {
      fontSize: typography.fontSize.sm,
      fontWeight: typography.fontWeight.semibold,
      color: colors.textPrimary,
    },
  });
