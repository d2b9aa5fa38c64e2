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
  style?: StyleProp<ViewStyle>;
}

const FILLING_MS = 500;

/** Fills up once, when it is first seen. A text beside it says the same, so screen readers pass it by. */
export function ProgressBar({
  percent,
  color = "accent",
  trackColor = "gray200",
  height = 6,
  style,
}: ProgressBarProps) {
  const { colors } = useTheme();
  const reduceMotion = useReduceMotion();
  const filled = useAnimatedValue(reduceMotion ? 1 : 0);
  useEffect(() => {
    timing(filled, { toValue: 1, duration: reduceMotion ? 0 : FILLING_MS, easing: easeOut }).start();
  }, [filled, reduceMotion]);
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
