import { type ReactNode, useEffect } from "react";
import { Animated, type StyleProp, type ViewStyle } from "react-native";
import { easeOut, timing, useAnimatedValue } from "@/ui/motion";

interface PopInProps {
  /** Without it the element stands there from the start. */
  animate: boolean;
  delay: number;
  duration: number;
  /** How large it is at first, and at its largest. */
  from: number;
  peak: number;
  /** The share of the way at which it is largest. */
  peakAt?: number;
  /** How much of it can be seen at first, and the share of the way from which all of it can. */
  faint?: number;
  seenAt?: number;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

/** Comes into sight larger than it is, and settles. */
export function PopIn({
  animate,
  delay,
  duration,
  from,
  peak,
  peakAt = 0.6,
  faint = 0,
  seenAt = 0.2,
  style,
  children,
}: PopInProps) {
  const progress = useAnimatedValue(animate ? 0 : 1);
  useEffect(() => {
    if (!animate) return;
    const pop = timing(progress, { toValue: 1, delay, duration, easing: easeOut });
    pop.start();
    return () => pop.stop();
  }, [animate, delay, duration, progress]);

  const opacity = progress.interpolate({ inputRange: [0, seenAt, 1], outputRange: [faint, 1, 1] });
  const scale = progress.interpolate({ inputRange: [0, peakAt, 1], outputRange: [from, peak, 1] });
  return <Animated.View style={[style, { opacity, transform: [{ scale }] }]}>{children}</Animated.View>;
}
