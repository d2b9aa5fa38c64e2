import { type ReactNode, useEffect, useRef } from "react";
import { Animated, type StyleProp, type ViewStyle } from "react-native";
import { easeOut, spring, timing, useAnimatedValue } from "@/ui/motion";
import { useCelebrationSettings } from "./settings";

interface CelebratePopProps {
  /** Each time this turns true, the element pops once. */
  active: boolean;
  /** Milliseconds before it does. */
  delay?: number;
  /** How large it grows. */
  peak?: number;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

/** Whether celebrations may move what is on the screen. */
export function useCelebrationMotion(): boolean {
  const { mode, reduceMotion } = useCelebrationSettings();
  return mode !== "off" && !reduceMotion;
}

/** Shows a completion on the very thing that was completed. */
export function CelebratePop({ active, delay = 0, peak = 1.4, style, children }: CelebratePopProps) {
  const mayMove = useCelebrationMotion();
  const scale = useAnimatedValue(1);
  const hasPopped = useRef(false);

  useEffect(() => {
    if (!active) hasPopped.current = false;
    if (!active || !mayMove || hasPopped.current) return;
    hasPopped.current = true;
    scale.setValue(0.25);
    Animated.sequence([
      Animated.delay(delay),
      timing(scale, { toValue: peak, duration: 190, easing: easeOut }),
      spring(scale, { toValue: 1, friction: 4, tension: 190 }),
    ]).start();
  }, [active, mayMove, delay, peak, scale]);

  return <Animated.View style={[{ transform: [{ scale }] }, style]}>{children}</Animated.View>;
}
