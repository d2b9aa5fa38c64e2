import { StyleSheet } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing, typography } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";

interface ChoiceChipProps {
  label: string;
  /** What a screen reader says instead. */
  spokenLabel?: string;
  isChosen: boolean;
  /** One of several that may be chosen together: filled when it is. */
  many?: boolean;
  disabled?: boolean;
  onPress: () => void;
}

/** A choice that a second tap takes back. */
export function ChoiceChip({
  label,
  spokenLabel = label,
  isChosen,
  many = false,
  disabled = false,
  onPress,
}: ChoiceChipProps) {
  const styles = useThemedStyles(createStyles);
  return (
    <AnalyticsPressable
      accessibilityRole={many ? "checkbox" : "radio"}
      accessibilityLabel={spokenLabel}
      accessibilityState={{ checked: isChosen, disabled }}
      disabled={disabled}
      hitSlop={4}
      onPress={onPress}
      style={dimsWhenPressed([
        styles.chip,
        many && styles.onTint,
        isChosen && (many ? styles.filled : styles.tinted),
        disabled && styles.disabled,
      ])}
    >
      <ControlText
        style={[
          styles.label,
          isChosen && styles.bold,
          isChosen && (many ? styles.onFilled : styles.onTinted),
        ]}
      >
        {label}
      </ControlText>
    </AnalyticsPressable>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    chip: {
      minHeight: 38,
      maxWidth: "100%",
      justifyContent: "center",
      paddingHorizontal: spacing.md,
      paddingVertical: 6,
      borderWidth: 1,
      borderColor: colors.controlFillBorder,
      borderRadius: radius.full,
      backgroundColor: colors.controlFill,
    },
    onTint: { paddingHorizontal: 14, borderColor: colors.border, backgroundColor: colors.surface },
    tinted: { borderColor: colors.accent, backgroundColor: colors.accentSubtle },
    filled: { borderColor: colors.accent, backgroundColor: colors.accent },
    disabled: { opacity: 0.45 },
    label: { fontSize: typography.fontSize.sm, color: colors.textPrimary },
    bold: { fontWeight: typography.fontWeight.bold },
    onTinted: { color: colors.accentDark },
    onFilled: { color: colors.onAccent },
  });
