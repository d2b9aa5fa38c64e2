/*
 * Shows three dots that swell and fade one after another while an answer is awaited. All share one
 * looping motion, and the wave comes from starting each dot a little later than the one before.
 * Since the loops are equally long, the dots keep that distance.
 */
import { useEffect, useState } from "react";
import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { useTheme } from "@/theme/ThemeProvider";
import { Loop } from "@/ui/moving/Loop";
import type { LoopMotion, Stops } from "@/ui/moving/loopMotion";

interface TypingDotsProps {
  color?: string;
  dotSize?: number;
  gap?: number;
  style?: StyleProp<ViewStyle>;
}

const RISE_MS = 380;
const REST_MS = 260;
/**
 * Up, down and a rest: 2 * 380 + 260 = 1020 ms.
 */
const TURN_MS = 2 * RISE_MS + REST_MS;
/**
 * The dots start after 0, 170 and 340 ms.
 */
const STEP_MS = 170;

/**
 * Each stop is a share of the turn and a value: the peak comes at 380 / 1020, about 0.37, and the
 * low at 760 / 1020, about 0.75. First and last value must be equal, or the dot would jump when
 * the loop begins again.
 */
const PULSE: Stops = [
  [0, 0.2],
  [RISE_MS / TURN_MS, 1],
  [(2 * RISE_MS) / TURN_MS, 0.2],
  [1, 0.2],
];
const MOTION: LoopMotion = { opacity: PULSE, scale: PULSE };

/** Somebody is about to answer. */
export function TypingDots({ color, dotSize = 6, gap = 5, style }: TypingDotsProps) {
  const { colors } = useTheme();
  const dot = {
    width: dotSize,
    height: dotSize,
    borderRadius: dotSize / 2,
    backgroundColor: color ?? colors.accentDark,
  };
  return (
    <View style={[styles.dots, { gap }, style]}>
      {[0, 1, 2].map((index) => (
        <Dot key={index} delay={index * STEP_MS} style={dot} />
      ))}
    </View>
  );
}

/** It begins later, and never waits again. */
function Dot({ delay, style }: { delay: number; style: ViewStyle }) {
  // The first dot has no delay and pulses from its first render.
  const [isPulsing, setIsPulsing] = useState(delay === 0);
  useEffect(() => {
    const timer = setTimeout(() => setIsPulsing(true), delay);
    return () => clearTimeout(timer);
  }, [delay]);
  if (!isPulsing) return <View style={[style, styles.waiting]} />;
  return <Loop duration={TURN_MS} motion={MOTION} style={style} />;
}

/**
 * A waiting dot looks just like the first stop of PULSE, so nothing jumps when its loop takes
 * over. Change both together.
 */
const styles = StyleSheet.create({
  dots: { flexDirection: "row", alignItems: "center", justifyContent: "center" },
  waiting: { opacity: 0.2, transform: [{ scale: 0.2 }] },
});
