import { StyleSheet } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius, typography } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";

interface StatusFilterChipProps {
  label: string;
  isChosen: boolean;
  onPress: () => void;
}

export function StatusFilterChip({ label, isChosen, onPress }: StatusFilterChipProps) {
  const styles = useThemedStyles(createStyles);
  return (
    <AnalyticsPressable
      accessibilityRole="button"
      accessibilityState={{ selected: isChosen }}
      hitSlop={{ top: 5, bottom: 5 }}
      onPress={onPress}
      style={dimsWhenPressed([styles.chip, isChosen && styles.chosen])}
    >
      <ControlText style={[styles.label, isChosen && styles.chosenLabel]}>{label}</ControlText>
    </AnalyticsPressable>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    chip: {
      minHeight: 34,
      justifyContent: "center",
      paddingHorizontal: 14,
      borderWidth: 1,
      borderColor: colors.border,
      borderRadius: radius.full,
      backgroundColor: colors.surface,
    },
    chosen: { borderColor: colors.accent, backgroundColor: colors.accentSubtle },
    label: { fontSize: typography.fontSize.sm, color: colors.textSecondary },
    chosenLabel: { fontWeight: typography.fontWeight.semibold, color: colors.accentDark },
  });
