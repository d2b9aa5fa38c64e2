import { useEffect, useEffectEvent } from "react";

/** What happens at which time after the first look; nothing more once the view is gone. */
export function useSteps(steps: readonly (readonly [ms: number, step: () => void])[]): void {
  const take = useEffectEvent((index: number) => steps[index]?.[1]());
  useEffect(() => {
    const timers = steps.map(([ms], index) => setTimeout(() => take(index), ms));
    return () => timers.forEach(clearTimeout);
  }, []);
}
