import { useEffect, useRef } from "react";
import { haptic } from "@/theme/haptics";

/** A call that is about to end because nobody speaks taps the learner's hand: at first, and shortly before the end. */
export function useCountdownTaps(seconds: number | undefined) {
  const last = useRef<number | undefined>(undefined);
  useEffect(() => {
    const before = last.current ?? Number.POSITIVE_INFINITY;
    last.current = seconds;
    if (seconds && seconds < before && (seconds > 25 || seconds <= 5)) haptic("threshold");
  }, [seconds]);
}
