import { useEffect, useState } from "react";
import type { Animated } from "react-native";
import { useReduceMotion } from "@/theme/reduceMotion";
import { timing, useAnimatedValue } from "@/ui/motion";

export const FRAME_MS = 4000;
const FADE_MS = 220;

/**
 * Shows one frame after the other, with a short fade between them. `durations` is how long each stays, or one for
 * all. The caller applies the opacity.
 */
export function useFadeRotation(
  count: number,
  durations: number | readonly number[] = FRAME_MS,
): { index: number; opacity: Animated.Value } {
  const reduceMotion = useReduceMotion();
  const [shown, setShown] = useState(0);
  const opacity = useAnimatedValue(1);
  const list = [durations].flat().join();

  useEffect(() => {
    if (count < 2) return;
    const frameMs = list.split(",").map(Number);
    let isRunning = true;
    let timer: ReturnType<typeof setTimeout>;

    const wait = (frame: number) => {
      timer = setTimeout(() => leave((frame + 1) % count), frameMs[frame] || frameMs[0] || FRAME_MS);
    };
    const leave = (next: number) => {
      if (reduceMotion) {
        show(next);
        return;
      }
      timing(opacity, { toValue: 0, duration: FADE_MS }).start(({ finished }) => {
        if (!isRunning || !finished) return;
        show(next);
        timing(opacity, { toValue: 1, duration: FADE_MS }).start();
      });
    };
    const show = (frame: number) => {
      setShown(frame);
      wait(frame);
    };

    wait(0);
    return () => {
      isRunning = false;
      clearTimeout(timer);
      // Whatever shows now is seen.
      opacity.stopAnimation();
      opacity.setValue(1);
    };
  }, [count, list, reduceMotion, opacity]);

  return { index: count > 0 ? shown % count : 0, opacity };
}
