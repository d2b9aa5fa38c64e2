/*
 * Fades and slides its children in whenever place changes, and leaves them still on the first
 * render.
 */
import { type ReactNode, useLayoutEffect, useRef } from "react";
import { Animated } from "react-native";
import { useReduceMotion } from "@/theme/reduceMotion";
import { easeOut, timing, useAnimatedValue } from "@/ui/motion";

const DISTANCE = 12;

/** A new step comes from the right, an earlier one from the left. */
export function StepIn({ place, children }: { place: number; children: ReactNode }) {
  const isStill = useReduceMotion();
  const progress = useAnimatedValue(1);
  const shift = useAnimatedValue(0);
  const before = useRef(place);
  // A layout effect, so the start values are set before the new step is painted and it does not
  // flash in its final position.
  useLayoutEffect(() => {
    if (place === before.current) return;
    // From place 0 to 1 the shift starts at 12, and back again at -12. With reduced motion only
    // the fade remains.
    shift.setValue(isStill ? 0 : place > before.current ? DISTANCE : -DISTANCE);
    before.current = place;
    progress.setValue(0);
    const settings = { duration: 180, easing: easeOut };
    const motion = Animated.parallel([
      timing(progress, { toValue: 1, ...settings }),
      timing(shift, { toValue: 0, ...settings }),
    ]);
    motion.start();
    return () => motion.stop();
  }, [place, isStill, progress, shift]);
  return (
    <Animated.View style={{ opacity: progress, transform: [{ translateX: shift }] }}>
      {children}
    </Animated.View>
  );
}
