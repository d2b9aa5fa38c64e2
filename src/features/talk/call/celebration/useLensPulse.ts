import { Animated, Easing } from "react-native";
import { timing, useAnimatedValue } from "@/ui/motion";
import { usePlayOnce } from "./usePlayOnce";

/** A scale for a lens, which opens for a moment with each new trigger. */
export function useLensPulse(trigger: number, animate: boolean): Animated.Value {
  const scale = useAnimatedValue(1);
  usePlayOnce(trigger, () =>
    animate
      ? Animated.sequence([
          timing(scale, { toValue: 1.8, duration: 300, easing: Easing.out(Easing.quad) }),
          timing(scale, { toValue: 1, duration: 600, easing: Easing.inOut(Easing.quad) }),
        ])
      : null,
  );
  return scale;
}
