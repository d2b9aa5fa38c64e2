import { type ReactNode, useEffect } from "react";
import { Animated } from "react-native";
import { useReduceMotion } from "@/theme/reduceMotion";
import { easeInOut, easeOut, timing, useAnimatedValue } from "@/ui/motion";

interface LiftedProps {
  /** How much higher it stands than its layout says. */
  by: number;
  children: ReactNode;
}

/** Makes room for a sheet: rises with it, and sinks back as it leaves. */
export function Lifted({ by, children }: LiftedProps) {
  const reduceMotion = useReduceMotion();
  const shift = useAnimatedValue(0);
  useEffect(() => {
    const pace = by > 0 ? { duration: 350, easing: easeOut } : { duration: 360, easing: easeInOut };
    const motion = timing(shift, { toValue: -by, ...pace, ...(reduceMotion && { duration: 0 }) });
    motion.start();
    return () => motion.stop();
  }, [shift, by, reduceMotion]);
  return <Animated.View style={{ transform: [{ translateY: shift }] }}>{children}</Animated.View>;
}
