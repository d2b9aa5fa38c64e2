import { type ReactNode, useEffect } from "react";
import { Animated } from "react-native";
import { useReduceMotion } from "@/theme/reduceMotion";
import { easeIn, easeOut, timing, useAnimatedValue } from "./motion";

interface LiftedProps {
  /** How much higher it stands than its layout says. */
  by: number;
  children: ReactNode;
}

/** Makes room for a sheet: rises as the sheet does, and sinks back with it. */
export function Lifted({ by, children }: LiftedProps) {
  const reduceMotion = useReduceMotion();
  const shift = useAnimatedValue(0);
  useEffect(() => {
    const pace = by > 0 ? { duration: 350, easing: easeOut } : { duration: 280, easing: easeIn };
    const motion = timing(shift, { toValue: -by, ...pace, ...(reduceMotion && { duration: 0 }) });
    motion.start();
    return () => motion.stop();
  }, [shift, by, reduceMotion]);
  return <Animated.View style={{ transform: [{ translateY: shift }] }}>{children}</Animated.View>;
}
