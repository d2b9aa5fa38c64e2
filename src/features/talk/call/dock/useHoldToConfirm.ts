/*
 * Measures a hold by the clock and reports its progress at each tick until it confirms or is
 * cancelled. Unmounting clears the timer and calls neither callback.
 */
import { useEffect, useRef, useState } from "react";
import { haptic } from "@/theme/haptics";
import { useLatest } from "@/ui/useLatest";

const HOLD_MS = 1200;
const TICK_MS = 50;

/** Confirms once the finger has stayed for a while. The progress goes from 0 to 1. */
export function useHoldToConfirm(onConfirm: () => void, onHoldingChange: (isHolding: boolean) => void) {
  const [progress, setProgress] = useState(0);
  const timer = useRef<ReturnType<typeof setInterval>>(undefined);
  const latest = useLatest({ onConfirm, onHoldingChange });
  useEffect(() => () => clearInterval(timer.current), []);

  function cancelHold() {
    clearInterval(timer.current);
    timer.current = undefined;
    setProgress(0);
    latest.current.onHoldingChange(false);
  }

  function beginHold() {
    // The timer's id doubles as the sign of a running hold, so `cancelHold` must reset it, or no
    // further hold could begin.
    if (timer.current !== undefined) return;
    latest.current.onHoldingChange(true);
    const beganAt = Date.now();
    timer.current = setInterval(() => {
      const held = Math.min(1, (Date.now() - beganAt) / HOLD_MS);
      if (held < 1) return setProgress(held);
      // Clears the timer before confirming, so no later tick can confirm again.
      cancelHold();
      haptic("success");
      latest.current.onConfirm();
    }, TICK_MS);
  }

  return { progress, beginHold, cancelHold };
}
