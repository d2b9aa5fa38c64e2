/*
 * Keeps the number on the screen apart from the one passed in, so that the old one stays drawn
 * until it has faded out. One animated value drives both opacity and shift.
 */
import { type ReactNode, useEffect, useRef, useState } from "react";
import { Animated, Easing } from "react-native";
import { spring, timing, useAnimatedValue } from "@/ui/motion";
import { useCelebrationMotion } from "./CelebratePop";

interface FlipNumberProps {
  value: number;
  /** Otherwise a new value just stands there. */
  active: boolean;
  children: (shown: number) => ReactNode;
}

/** The old number leaves upwards, and the new one settles into its place. */
export function FlipNumber({ value, active, children }: FlipNumberProps) {
  const mayFlip = useCelebrationMotion() && active;
  const [shown, setShown] = useState(value);
  const latest = useRef(value);
  const presence = useAnimatedValue(1);

  useEffect(() => {
    // The effect also runs when only `mayFlip` changes, which must not start a flip.
    if (value === latest.current) return;
    latest.current = value;
    if (!mayFlip) {
      setShown(value);
      return;
    }
    timing(presence, { toValue: 0, duration: 150, easing: Easing.in(Easing.quad) }).start(({ finished }) => {
      // A newer value starts its own animation and so stops this one; only the last to finish
      // swaps the number.
      if (!finished) return;
      setShown(latest.current);
      spring(presence, { toValue: 1, friction: 5, tension: 170 }).start();
    });
  }, [value, mayFlip, presence]);

  // Halfway, the number is half visible and 4 points up.
  const translateY = presence.interpolate({ inputRange: [0, 1], outputRange: [-8, 0] });
  return (
    <Animated.View style={{ opacity: presence, transform: [{ translateY }] }}>
      {children(shown)}
    </Animated.View>
  );
}
