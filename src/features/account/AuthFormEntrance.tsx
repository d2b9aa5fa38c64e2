import { type ReactNode, useEffect } from "react";
import { Animated } from "react-native";
import { useReduceMotion } from "@/theme/reduceMotion";
import { easeOut, timing, useAnimatedValue } from "@/ui/motion";

/** A form rises softly into its place. */
export function AuthFormEntrance({ children }: { children: ReactNode }) {
  const reduceMotion = useReduceMotion();
  const progress = useAnimatedValue(0);

  useEffect(() => {
    if (reduceMotion) {
      progress.setValue(1);
      return;
    }
    const entrance = timing(progress, { toValue: 1, duration: 170, easing: easeOut });
    entrance.start();
    return () => entrance.stop();
  }, [reduceMotion, progress]);

  const translateY = progress.interpolate({ inputRange: [0, 1], outputRange: [6, 0] });
  return <Animated.View style={{ opacity: progress, transform: [{ translateY }] }}>{children}</Animated.View>;
}
