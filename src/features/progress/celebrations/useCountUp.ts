import { useEffect, useState } from "react";

/** The number to show now, on its way from 0 to the target; the steps grow smaller towards its end. */
export function useCountUp(target: number, duration: number, delay: number, animate: boolean): number {
  const [shown, setShown] = useState(animate ? 0 : target);
  useEffect(() => {
    if (!animate) {
      setShown(target);
      return;
    }
    setShown(0);
    let frame = 0;
    let start: number | undefined;
    const count = (now: number) => {
      start ??= now;
      const progress = Math.min(1, (now - start) / duration);
      setShown(Math.round(target * (1 - (1 - progress) ** 3)));
      if (progress < 1) frame = requestAnimationFrame(count);
    };
    const timer = setTimeout(() => {
      frame = requestAnimationFrame(count);
    }, delay);
    return () => {
      clearTimeout(timer);
      cancelAnimationFrame(frame);
    };
  }, [target, duration, delay, animate]);
  return shown;
}
