import { useRef, useState } from "react";
import type { LayoutChangeEvent, NativeScrollEvent, NativeSyntheticEvent } from "react-native";
import { reducesMotion } from "@/theme/reduceMotion";
import { timing, useAnimatedValue } from "./motion";

/** Without this band the bar would flicker where the hero ends. */
const BAND = 2;

/** Whether the bar takes the place of the hero, which ends `heroHeight` below the top of the content. */
export function isBarWanted(isShown: boolean, y: number, heroHeight: number, barHeight: number): boolean {
  if (heroHeight <= 0 || barHeight <= 0) return isShown;
  const threshold = Math.max(heroHeight - barHeight, 0);
  return isShown ? y >= threshold - BAND : y > threshold + BAND;
}

/** A bar at the top of the screen that shows while the hero is scrolled away. */
export function useStickyBar() {
  const [isShown, setIsShown] = useState(false);
  const progress = useAnimatedValue(0);
  // Measuring them draws nothing anew.
  const heroHeight = useRef(0);
  const barHeight = useRef(0);

  function show(next: boolean) {
    if (next === isShown) return;
    setIsShown(next);
    timing(progress, { toValue: next ? 1 : 0, duration: reducesMotion() ? 0 : 160 }).start();
  }

  return {
    isShown,
    progress,
    hide: () => show(false),
    handleScroll: ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) =>
      show(isBarWanted(isShown, nativeEvent.contentOffset.y, heroHeight.current, barHeight.current)),
    handleHeroHeight: (height: number) => {
      heroHeight.current = height;
    },
    handleBarLayout: ({ nativeEvent }: LayoutChangeEvent) => {
      barHeight.current = nativeEvent.layout.height;
    },
  };
}
