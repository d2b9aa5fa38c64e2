import { useEffect } from "react";
import { Animated, type StyleProp, type ViewProps, type ViewStyle } from "react-native";
import { useReduceMotion } from "@/theme/reduceMotion";
import { easeOut, timing, useAnimatedValue } from "@/ui/motion";

interface FadeInViewProps extends ViewProps {
  /** Milliseconds before the view appears. */
  delay?: number;
  duration?: number;
  /** How far below its place the view starts. */
  offsetY?: number;
  style?: StyleProp<ViewStyle>;
}

/** Lets a card fade in once while it rises into its place. */
export function FadeInView({ delay = 0, duration = 380, offsetY = 10, style, ...view }: FadeInViewProps) {
  const reduceMotion = useReduceMotion();
  const progress = useAnimatedValue(0);

  useEffect(() => {
    if (reduceMotion) {
      progress.setValue(1);
      return;
    }
    const motion = timing(progress, { toValue: 1, duration, delay, easing: easeOut });
    motion.start();
    return () => motion.stop();
  }, [progress, delay, duration, reduceMotion]);

  const translateY = progress.interpolate({ inputRange: [0, 1], outputRange: [offsetY, 0] });
  return <Animated.View {...view} style={[{ opacity: progress, transform: [{ translateY }] }, style]} />;
}
