import { useEffect } from "react";
import type { Animated } from "react-native";
import { useReduceMotion } from "@/theme/reduceMotion";
import { timing, useAnimatedValue } from "@/ui/motion";

/** A value that runs to 1 while something holds, and back to 0. With reduced motion it jumps. */
export function useFactor(holds: boolean, [toOneMs, toZeroMs]: readonly [number, number]): Animated.Value {
  const factor = useAnimatedValue(holds ? 1 : 0);
  const reduceMotion = useReduceMotion();
  useEffect(() => {
    const duration = reduceMotion ? 0 : holds ? toOneMs : toZeroMs;
    timing(factor, { toValue: holds ? 1 : 0, duration }).start();
  }, [factor, holds, reduceMotion, toOneMs, toZeroMs]);
  return factor;
}
