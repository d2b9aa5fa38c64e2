/*
 * Draws a tab whose accent layer fades in or out when its selection changes. The animated value
 * drives just the opacity of that layer; the label changes its colour and weight at once.
 */
import { useEffect } from "react";
import { Animated, type StyleProp, StyleSheet, type ViewStyle } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing, typography } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { timing, useAnimatedValue } from "@/ui/motion";

interface PillTabProps {
  label: string;
  /**
   * Owned by the parent: a press just calls `onPress`, and the fade begins when this value comes
   * back changed.
   */
  isSelected: boolean;
  onPress: () => void;
  style?: StyleProp<ViewStyle>;
}

const FADE_MS = 140;

/** One of a row of tabs; the colour of the chosen one fades over to the next. */
export function PillTab({ label, isSelected, onPress, style }: PillTabProps) {
  const styles = useThemedStyles(createStyles);
  // Starts at the end value, so a tab that is selected from the beginning does not fade in.
  const fill = useAnimatedValue(isSelected ? 1 : 0);
  useEffect(() => {
    const motion = timing(fill, { toValue: isSelected ? 1 : 0, duration: FADE_MS });
    motion.start();
    // Stops a running fade before the next begins, so that quick changes do not leave two
    // animations on one value.
    return () => motion.stop();
  }, [fill, isSelected]);
  return (
    <AnalyticsPressable
      accessibilityRole="tab"
      accessibilityLabel={label}
      accessibilityState={{ selected: isSelected }}
      hitSlop={4}
      onPress={onPress}
      style={dimsWhenPressed([styles.pill, style])}
    >
      <Animated.View style={[styles.fill, { opacity: fill }]} />
      <ControlText numberOfLines={1} style={[styles.label, isSelected && styles.selectedLabel]}>
        {label}
      </ControlText>
    </AnalyticsPressable>
  );
}

/**
 * The fill covers the pill's own background and lies under the label, because it is rendered
 * first. As its opacity falls to 0, the grey of the pill shows again.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    pill: {
      minHeight: 36,
      alignItems: "center",
      justifyContent: "center",
      paddingHorizontal: spacing.md,
      borderRadius: radius.full,
      backgroundColor: colors.controlFillPressed,
    },
    fill: { ...StyleSheet.absoluteFill, borderRadius: radius.full, backgroundColor: colors.accent },
    label: {
      fontSize: typography.fontSize.sm,
      fontWeight: typography.fontWeight.medium,
      color: colors.textSecondary,
    },
    selectedLabel: { fontWeight: typography.fontWeight.bold, color: colors.textInverse },
  });
