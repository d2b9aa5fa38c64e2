/*
 * Holds the animated values of the weekly card and turns them into styles for scrim, card and
 * summary. Entrance and summary start on mounting; `leave` only builds the closing animation, and
 * the caller has to start it.
 */
import { useEffect } from "react";
import { Animated, Easing } from "react-native";
import { easeIn, easeOut, timing, useAnimatedValue } from "@/ui/motion";

/** How the card comes, tells its story and leaves. */
export function useCardMotion(animate: boolean) {
  // Without motion all values begin at their end, so the card is simply there. `exit` begins at 0
  // either way, as nothing is leaving yet.
  const start = animate ? 0 : 1;
  const scrim = useAnimatedValue(start);
  const entrance = useAnimatedValue(start);
  const summary = useAnimatedValue(start);
  const exit = useAnimatedValue(0);

  useEffect(() => {
    if (!animate) return;
    // The summary waits for 1600 ms and is fully there at 1960, long after the card has settled at
    // 520.
    const enter = Animated.parallel([
      timing(scrim, { toValue: 1, duration: 260, easing: Easing.linear }),
      timing(entrance, { toValue: 1, duration: 520, easing: Easing.bezier(0.2, 0.9, 0.3, 1) }),
      timing(summary, { toValue: 1, duration: 360, delay: 1600, easing: easeOut }),
    ]);
    enter.start();
    return () => enter.stop();
  }, [animate, scrim, entrance, summary]);

  // The middle value is an overshoot: the card rises from 40 below to 6 above its place, then
  // sinks to 0.
  const coming = (outputRange: number[]) =>
    entrance.interpolate({ inputRange: [0, 0.7, 1], outputRange, extrapolate: "clamp" });
  // Kept apart from the entrance and combined with it by product or sum, so leaving starts from
  // wherever the card is. From rest it ends 24 lower, at 0.96 of its size and transparent.
  const going = (outputRange: number[]) => exit.interpolate({ inputRange: [0, 1], outputRange });
  return {
    scrim,
    card: {
      opacity: Animated.multiply(coming([0, 1, 1]), going([1, 0])),
      transform: [
        { translateY: Animated.add(coming([40, -6, 0]), going([0, 24])) },
        { scale: Animated.multiply(coming([0.86, 1.02, 1]), going([1, 0.96])) },
      ],
    },
    summary: {
      opacity: summary,
      transform: [{ translateY: summary.interpolate({ inputRange: [0, 1], outputRange: [8, 0] }) }],
    },
    // The scrim is gone after 200 ms and the card after 220, so the whole counts as finished with
    // the card.
    leave: () =>
      Animated.parallel([
        timing(scrim, { toValue: 0, duration: 200 }),
        timing(exit, { toValue: 1, duration: 220, easing: easeIn }),
      ]),
  };
}
