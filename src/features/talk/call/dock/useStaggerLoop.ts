import { useMemo } from "react";
import { Easing } from "react-native";
import type { LoopMotion, LoopTiming, Stops } from "@/ui/moving/loopMotion";

const FAINT = 0.3;
const STEPS = 8;
const ease = Easing.inOut(Easing.quad);

/** Up and down again, both gently. */
const pulse: Stops = Array.from({ length: 2 * STEPS + 1 }, (_, step) => {
  const height = step <= STEPS ? ease(step / STEPS) : ease((2 * STEPS - step) / STEPS);
  return [step / (2 * STEPS), FAINT + (1 - FAINT) * height];
});
const motion: LoopMotion = { opacity: pulse };

/** Pulses for so many `Loop`s, one after another. Each waits again before every turn, so that they drift apart. */
export const useStaggerLoop = (
  count: number,
  stagger: number,
  period: number,
): (LoopTiming & { motion: LoopMotion })[] =>
  useMemo(
    () => Array.from({ length: count }, (_, index) => ({ motion, duration: period, delay: index * stagger })),
    [count, stagger, period],
  );
