import { useEffect, useState } from "react";
import { Animated } from "react-native";
import { easeOut, useAnimatedValue } from "@/ui/motion";

export const GLIDE_MS = 900;

/** A value on its way to each new one, at first from 0. `round` spares redraws that would show the same. */
export function useGliding(value: number, round = (shown: number) => shown): number {
  const animated = useAnimatedValue(0);
  const [shown, setShown] = useState(0);

  useEffect(() => {
    const id = animated.addListener((at) => setShown(round(at.value)));
    return () => animated.removeListener(id);
  }, [animated, round]);

  useEffect(() => {
    const motion = Animated.timing(animated, {
      toValue: value,
      duration: GLIDE_MS,
      easing: easeOut,
      useNativeDriver: false,
    });
    motion.start();
    return () => motion.stop();
  }, [animated, value]);

  return shown;
}
