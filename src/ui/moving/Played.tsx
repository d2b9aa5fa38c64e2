import { type ReactNode, useEffect, useEffectEvent } from "react";
import { Animated, Easing, type StyleProp, type ViewStyle } from "react-native";
import { timing, useAnimatedValue } from "@/ui/motion";
import { followMotion } from "./followMotion";
import type { PlayedMotion } from "./loopMotion";

export type { PlayedMotion };

export interface Playback {
  duration: number;
  progress: Animated.Value;
}

/** One clock for many views that move at once. It starts when its owner is mounted. */
export function usePlayback(duration: number, onEnd?: () => void): Playback {
  const progress = useAnimatedValue(0);
  const end = useEffectEvent(() => onEnd?.());
  useEffect(() => {
    const run = timing(progress, { toValue: 1, duration, easing: Easing.linear, isInteraction: false });
    run.start(({ finished }) => {
      if (finished) end();
    });
    return () => run.stop();
  }, [progress, duration]);
  return { duration, progress };
}

interface PlayedProps {
  playback: Playback;
  /** Fixed from the start. */
  motion: PlayedMotion;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

/** Moves by keyframes without any work of the app's own while it plays. */
export function Played({ playback, motion: { path, ...motion }, style, children }: PlayedProps) {
  const translateX = path?.map(([at, x]) => [at, x] as const);
  const translateY = path?.map(([at, , y]) => [at, y] as const);
  const moving = followMotion(playback.progress, { translateX, translateY, ...motion });
  return <Animated.View style={[style, moving]}>{children}</Animated.View>;
}
