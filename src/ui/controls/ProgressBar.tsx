import { useEffect } from "react";
import { Animated, type StyleProp, View, type ViewStyle } from "react-native";
import type { ThemeColors } from "@/theme/colors";
import { useReduceMotion } from "@/theme/reduceMotion";
import { useTheme } from "@/theme/ThemeProvider";
import { easeOut, timing, useAnimatedValue } from "@/ui/motion";

interface ProgressBarProps {
  /** 0 to 100; what lies beyond fills it */
  percent: number;
  color?: keyof ThemeColors;
  trackColor?: keyof ThemeColors;
  height?: number;
  /** Milliseconds before it fills up; null: it is full from the start. */
  delay?: number | null;
  style?: StyleProp<ViewStyle>;
}

const FILLING_MS = 500;

/** Fills up once, when it is first seen. A text beside it says the same, so screen readers pass it by. */
export function ProgressBar({
  percent,
  color = "accent",
  trackColor = "gray200",
  height = 6,
  delay = 0,
  style,
}: ProgressBarProps) {
  const { colors } = useTheme();
  const isStill = useReduceMotion() || delay === null;
  const filled = useAnimatedValue(isStill ? 1 : 0);
  useEffect(() => {
    const duration = isStill ? 0 : FILLING_MS;
    timing(filled, { toValue: 1, duration, delay: delay ?? 0, easing: easeOut }).start();
  }, [filled, isStill, delay]);
  const round = { height, borderRadius: height / 2 };
  return (
    <View aria-hidden style={[round, { overflow: "hidden", backgroundColor: colors[trackColor] }, style]}>
      <Animated.View
        style={[
          round,
          {
            width: `${Math.min(100, Math.max(0, percent))}%`,
            backgroundColor: colors[color],
            transformOrigin: "left",
            transform: [{ scaleX: filled }],
          },
        ]}
      />
    </View>
  );
}
