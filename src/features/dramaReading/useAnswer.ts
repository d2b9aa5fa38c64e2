import { useEffect, useEffectEvent, useState } from "react";

/**
 * An answer of the server that only the screen on show keeps. It is asked for anew under each key, and not at all
 * under an empty one; until then the one before stays.
 */
export function useAnswer<T>(key: string, load: () => Promise<T>) {
  const [outcome, setOutcome] = useState<{ key: string; data?: T }>({ key: "" });
  const loadNow = useEffectEvent(load);
  useEffect(() => {
    if (!key) return;
    let isWanted = true;
    const keep = (data?: T) => {
      if (isWanted) setOutcome({ key, data });
    };
    loadNow().then(keep, () => keep());
    return () => {
      isWanted = false;
    };
  }, [key]);
  return { data: key ? outcome.data : undefined, isLoading: outcome.key !== key && key !== "" };
}
