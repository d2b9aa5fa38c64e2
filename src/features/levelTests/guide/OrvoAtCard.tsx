/*
 * Wraps a card between two drawings of the mascot: the body is rendered before the card and the
 * fins after it, so the card covers one and is covered by the other. Two animated values run in
 * sequence, first the rise, then the landing.
 */
import { type ReactNode, useEffect } from "react";
import { Animated, StyleSheet, View } from "react-native";
import { useReduceMotion } from "@/theme/reduceMotion";
import { OrvoBehindCard, OrvoFins, orvoHeight } from "@/ui/drawings/OrvoHolding";
import { spring, timing, useAnimatedValue } from "@/ui/motion";

const WIDTH = 128;
export const ORVO_HEIGHT = orvoHeight(WIDTH);
export const ORVO_RIGHT = 20;

/** The mascot comes up behind a card and looks over its edge; then his fins land on it. */
export function OrvoAtCard({ children }: { children: ReactNode }) {
  const isStill = useReduceMotion();
  const rise = useAnimatedValue(0);
  const landing = useAnimatedValue(0);
  useEffect(() => {
    // With reduced motion both values jump to their end, which gives the final picture at once.
    if (isStill) {
      rise.setValue(1);
      landing.setValue(1);
      return;
    }
    const motion = Animated.sequence([
      spring(rise, { toValue: 1, tension: 90, friction: 9 }),
      timing(landing, { toValue: 1, duration: 120 }),
    ]);
    motion.start();
    return () => motion.stop();
  }, [rise, landing, isStill]);

  // At rise 0 the body sits 24 lower, at 0.5 it sits 12 lower, and at 1 it is in place.
  const up = rise.interpolate({ inputRange: [0, 1], outputRange: [24, 0] });
  return (
    <View>
      <Animated.View aria-hidden style={[styles.orvo, styles.behind, { transform: [{ translateY: up }] }]}>
        <OrvoBehindCard width={WIDTH} />
      </Animated.View>
      {children}
      <Animated.View aria-hidden style={[styles.orvo, { opacity: landing }]}>
        <OrvoFins width={WIDTH} />
      </Animated.View>
    </View>
  );
}

const styles = StyleSheet.create({
  orvo: { position: "absolute", top: 0, right: ORVO_RIGHT, width: WIDTH, pointerEvents: "none" },
  behind: { top: -ORVO_HEIGHT },
});
