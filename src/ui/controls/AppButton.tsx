import type { ComponentProps, ReactNode } from "react";
import { Animated, type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { ThemeColors } from "@/theme/colors";
import { type HapticTone, haptic } from "@/theme/haptics";
import { useTheme } from "@/theme/ThemeProvider";
import { spacing, typography } from "@/theme/tokens";
import { spring, timing, useAnimatedValue } from "@/ui/motion";
import { ControlText } from "./ControlText";
import { Spinner } from "./Spinner";

type ButtonVariant = "primary" | "secondary" | "danger" | "muted" | "ghost";

interface AppButtonProps
  extends Omit<ComponentProps<typeof AnalyticsPressable>, "children" | "style" | "disabled"> {
  title: string;
  /** A smaller second line. */
  subtitle?: string;
  variant?: ButtonVariant;
  /** Shows a spinner in the icon's place; the button takes no presses. */
  loading?: boolean;
  disabled?: boolean;
  leftIcon?: ReactNode;
  rightIcon?: ReactNode;
  hapticFeedback?: HapticTone | "none";
  numberOfLines?: number;
  adjustsFontSizeToFit?: boolean;
  /** The touch area: position, margins, share of a row. */
  style?: StyleProp<ViewStyle>;
  /** The visible body. */
  containerStyle?: StyleProp<ViewStyle>;
  textStyle?: StyleProp<TextStyle>;
  subtitleStyle?: StyleProp<TextStyle>;
}

export function AppButton({
  title,
  subtitle,
  variant = "primary",
  loading = false,
  disabled = false,
  leftIcon,
  rightIcon,
  hapticFeedback = "none",
  numberOfLines,
  adjustsFontSizeToFit,
  onPress,
  onPressIn,
  onPressOut,
  style,
  containerStyle,
  textStyle,
  subtitleStyle,
  ...pressable
}: AppButtonProps) {
  const { colors } = useTheme();
  const scale = useAnimatedValue(1);
  const opacity = useAnimatedValue(1);
  const inert = disabled || loading;
  const { fill, ink } = inert ? inertColors : variantColors[variant];
  const text = colors[ink];
  const body = StyleSheet.flatten([styles.body, growing(containerStyle)]);

  return (
    <AnalyticsPressable
      accessibilityRole="button"
      // Without it the spinner's own name would stand before the title.
      accessibilityLabel={loading ? title : undefined}
      accessibilityState={{ disabled: inert, busy: loading }}
      {...pressable}
      disabled={inert}
      // The focus is drawn about the touch area, in the shape of the body.
      style={[{ borderRadius: body.borderRadius }, style]}
      onPressIn={(event) => {
        timing(scale, { toValue: 0.96, duration: 100 }).start();
        timing(opacity, { toValue: 0.7, duration: 100 }).start();
        onPressIn?.(event);
      }}
      onPressOut={(event) => {
        spring(scale, { toValue: 1, friction: 5, tension: 40 }).start();
        timing(opacity, { toValue: 1, duration: 200 }).start();
        onPressOut?.(event);
      }}
      onPress={(event) => {
        if (hapticFeedback !== "none") haptic(hapticFeedback);
        onPress?.(event);
      }}
    >
      <Animated.View style={[{ backgroundColor: fill(colors), opacity, transform: [{ scale }] }, body]}>
        <View style={styles.row}>
          {loading ? <Spinner size="small" color={ink} /> : leftIcon}
          <ControlText
            numberOfLines={numberOfLines}
            adjustsFontSizeToFit={adjustsFontSizeToFit}
            minimumFontScale={adjustsFontSizeToFit ? 0.7 : undefined}
            style={[styles.title, { color: text }, textStyle]}
          >
            {title}
          </ControlText>
          {rightIcon}
        </View>
        {subtitle ? (
          <ControlText style={[styles.subtitle, { color: text }, subtitleStyle]}>{subtitle}</ControlText>
        ) : null}
      </Animated.View>
    </AnalyticsPressable>
  );
}

interface VariantColors {
  fill: (colors: ThemeColors) => string;
  ink: keyof ThemeColors;
}

const inertColors: VariantColors = { fill: (colors) => colors.border, ink: "textSecondary" };

const variantColors: Record<ButtonVariant, VariantColors> = {
  primary: { fill: (colors) => colors.accent, ink: "textInverse" },
  secondary: { fill: (colors) => `${colors.accent}1F`, ink: "accent" },
  danger: { fill: (colors) => colors.danger, ink: "textInverse" },
  muted: { fill: (colors) => colors.border, ink: "textSecondary" },
  ghost: { fill: () => "transparent", ink: "textSecondary" },
};

/** A caller's fixed height is only the least height, so that larger letters or a second line never spill out. */
function growing(containerStyle: StyleProp<ViewStyle>): ViewStyle {
  const { height, ...look } = StyleSheet.flatten(containerStyle) ?? {};
  return typeof height === "number" ? { ...look, minHeight: height } : { ...look, height };
}

const styles = StyleSheet.create({
  body: {
    minHeight: 52,
    paddingVertical: spacing.sm,
    paddingHorizontal: spacing.md,
    borderRadius: 14,
    borderCurve: "continuous",
    alignItems: "center",
    justifyContent: "center",
  },
  row: {
    maxWidth: "100%",
    flexDirection: "row",
    alignItems: "center",
    justifyContent: "center",
    gap: spacing.sm,
  },
  title: {
    flexShrink: 1,
    fontFamily: typography.fontFamily.medium,
    fontSize: typography.fontSize.md,
    fontWeight: typography.fontWeight.semibold,
    textAlign: "center",
  },
  subtitle: {
    marginTop: 1,
    fontSize: typography.fontSize.xs,
    fontWeight: typography.fontWeight.regular,
    textAlign: "center",
    opacity: 0.9,
  },
});
