import { useEffect } from "react";
import { Animated } from "react-native";
import { timing, useAnimatedValue } from "@/ui/motion";
import { followMotion } from "./followMotion";
import { type LoopProps, loopEasings } from "./loopMotion";

/** Repeats a motion for as long as it is mounted, also while the app is busy. */
export function Loop({
  duration,
  delay = 0,
  easing = "linear",
  motion,
  once = false,
  style,
  children,
}: LoopProps) {
  const progress = useAnimatedValue(0);
  useEffect(() => {
    const turn = timing(progress, {
      toValue: 1,
      duration,
      easing: loopEasings[easing],
      isInteraction: false,
    });
    const whole = delay ? Animated.sequence([Animated.delay(delay), turn]) : turn;
    const loop = once ? whole : Animated.loop(whole);
    loop.start();
    return () => loop.stop();
  }, [progress, duration, delay, easing, once]);

  return <Animated.View style={[style, followMotion(progress, motion)]}>{children}</Animated.View>;
}
