import { StyleSheet } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing, typography } from "@/theme/tokens";
import { hitSlopForSize } from "@/theme/touch";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";

interface OutlineChipProps {
  label: string;
  active: boolean;
  onPress: () => void;
}

const HEIGHT = 34;

/** One choice out of a few that stand in a dialog. */
export function OutlineChip({ label, active, onPress }: OutlineChipProps) {
  const styles = useThemedStyles(createStyles);
  return (
    <AnalyticsPressable
      accessibilityRole="radio"
      accessibilityState={{ checked: active }}
      hitSlop={hitSlopForSize(HEIGHT)}
      onPress={onPress}
      style={dimsWhenPressed([styles.chip, active && styles.active])}
    >
      <ControlText style={[styles.label, active && styles.activeLabel]}>{label}</ControlText>
    </AnalyticsPressable>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    chip: {
      minHeight: HEIGHT,
      justifyContent: "center",
      paddingHorizontal: spacing.md,
      borderWidth: 1,
      borderColor: colors.border,
      borderRadius: radius.full,
    },
    active: { borderColor: colors.accent, backgroundColor: colors.accentSubtle },
    label: {
      fontSize: typography.fontSize.sm,
      fontWeight: typography.fontWeight.semibold,
      color: colors.textSecondary,
    },
    activeLabel: { color: colors.accentDark },
  });
