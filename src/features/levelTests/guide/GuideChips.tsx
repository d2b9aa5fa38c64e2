/*
 * Draws a row of chips that works as a single choice or as a set of check boxes, depending on
 * whether `value` is an array. It keeps no choice of its own: a tap reports the chip's value, and
 * the caller passes the new `value` back.
 */
import type { LucideIcon } from "lucide-react-native";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing, typography } from "@/theme/tokens";
import { MIN_TOUCH_SIZE } from "@/theme/touch";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";

interface GuideChipsProps<Value> {
  /**
   * Names the group for screen readers; it is not drawn, so a visible heading is up to the caller.
   */
  label: string;
  /**
   * Values must differ from one another, as they are the React keys too.
   */
  options: { value: Value; label: string; icon?: LucideIcon }[];
  /** One choice, or a list of those that hold together. */
  value: Value | Value[];
  disabled?: boolean;
  /** Two even columns. */
  inColumns?: boolean;
  /**
   * Gets the tapped value even if it is chosen already; with a list, adding or removing it is the
   * caller's work.
   */
  onPress: (value: Value) => void;
}

/** The choices of the guide, side by side as far as there is room. */
export function GuideChips<Value extends string | number>({
  label,
  options,
  value,
  disabled = false,
  inColumns = false,
  onPress,
}: GuideChipsProps<Value>) {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  // An empty list still counts as many, so the chips stay check boxes when nothing is chosen.
  const isMany = Array.isArray(value);
  return (
    <View role={isMany ? "group" : "radiogroup"} accessibilityLabel={label} style={styles.chips}>
      {options.map(({ icon: Icon, ...option }) => {
        // With ["a", "b"] the chips a and b are both chosen; with "a" only that one is.
        const isChosen = isMany ? value.includes(option.value) : option.value === value;
        return (
          <AnalyticsPressable
            key={option.value}
            accessibilityRole={isMany ? "checkbox" : "radio"}
            accessibilityState={{ checked: isChosen, disabled }}
            disabled={disabled}
            onPress={() => onPress(option.value)}
            style={dimsWhenPressed([
              styles.chip,
              inColumns && styles.column,
              isChosen && styles.chosen,
              disabled && styles.disabled,
            ])}
          >
            {Icon ? <Icon size={18} color={isChosen ? colors.textInverse : colors.textSecondary} /> : null}
            <ControlText style={[styles.label, isChosen && styles.chosenLabel]}>{option.label}</ControlText>
          </AnalyticsPressable>
        );
      })}
    </View>
  );
}

/**
 * In columns, two chips of 45% fit beside the gap and a third would need 135%, so it wraps.
 * `flexGrow` fills each line, which lets a lone last chip take the full width.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    chips: { flexDirection: "row", flexWrap: "wrap", gap: spacing.sm },
    chip: {
      minHeight: MIN_TOUCH_SIZE,
      maxWidth: "100%",
      flexDirection: "row",
      alignItems: "center",
      justifyContent: "center",
      gap: spacing.sm,
      paddingVertical: 6,
      paddingHorizontal: 15,
      borderRadius: radius.full,
      backgroundColor: colors.controlFill,
    },
    column: { flexGrow: 1, flexBasis: "45%", paddingHorizontal: spacing.sm },
    chosen: { backgroundColor: colors.accent },
    disabled: { opacity: 0.45 },
    label: {
      flexShrink: 1,
      fontSize: typography.fontSize.sm,
      fontWeight: typography.fontWeight.semibold,
      textAlign: "center",
      color: colors.textPrimary,
    },
    // The ink of the primary buttons: side by side, they are one kind of green.
    chosenLabel: { color: colors.textInverse },
  });
