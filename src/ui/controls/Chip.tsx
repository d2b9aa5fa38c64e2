import { StyleSheet } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius, typography } from "@/theme/tokens";
import { HIT_SLOP_ICON_36 } from "@/theme/touch";
import { ControlText } from "./ControlText";
import { dimsWhenPressed } from "./dimsWhenPressed";

interface ChipProps {
  label: string;
  active: boolean;
  /** Whether others of the row stay chosen besides it. */
  many?: boolean;
  /** It looks the same: the row fades as a whole. */
  disabled?: boolean;
  onPress: () => void;
}

/** One choice out of a row of them. */
export function Chip({ label, active, many = false, disabled = false, onPress }: ChipProps) {
  const styles = useThemedStyles(createStyles);
  return (
    <AnalyticsPressable
      accessibilityRole={many ? "checkbox" : "radio"}
      accessibilityState={{ checked: active, disabled }}
      disabled={disabled}
      hitSlop={HIT_SLOP_ICON_36}
      onPress={onPress}
      style={dimsWhenPressed([styles.chip, active && styles.active])}
    >
      <ControlText numberOfLines={1} style={[styles.label, active && styles.activeLabel]}>
        {label}
      </ControlText>
    </AnalyticsPressable>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    chip: {
      minHeight: 36,
      justifyContent: "center",
      paddingHorizontal: 11,
      borderWidth: 1,
      borderColor: colors.controlFillBorder,
      borderRadius: radius.full,
      backgroundColor: colors.controlFill,
    },
    active: { borderColor: colors.accent, backgroundColor: colors.accent },
    label: {
      fontSize: typography.fontSize.sm,
      fontWeight: typography.fontWeight.medium,
      color: colors.textSecondary,
    },
    activeLabel: { fontWeight: typography.fontWeight.semibold, color: colors.onAccent },
  });
