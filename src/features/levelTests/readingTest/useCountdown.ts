import { useEffect, useState } from "react";
import { useLatest } from "@/ui/useLatest";

/** Counts seconds down, and then acts once. It stands still while the app sleeps. */
export function useCountdown(seconds: number, onEnd: () => void) {
  const [left, setLeft] = useState<number | undefined>(seconds);
  const end = useLatest(onEnd);

  useEffect(() => {
    if (left === undefined) return;
    if (left <= 0) {
      setLeft(undefined);
      end.current();
      return;
    }
    const timer = setTimeout(() => setLeft(left - 1), 1000);
    return () => clearTimeout(timer);
  }, [left, end]);

  return {
    /** Undefined once nothing is counted any more. */
    left,
    restart: (from: number) => setLeft(from),
    stop: () => setLeft(undefined),
  };
}
