import { useEffect, useEffectEvent, useState } from "react";

/**
 * An answer of the server that only the screen on show keeps. It is asked for anew under each key, and not at all
 * under an empty one; until then the one before stays.
 */
export function useAnswer<T>(key: string, load: () => Promise<T>) {
  const [outcome, setOutcome] = useState<{ key: string; data?: T; hasFailed?: boolean }>({ key: "" });
  const [retries, setRetries] = useState(0);
  const loadNow = useEffectEvent(load);
  useEffect(() => {
    if (!key) return;
    let isWanted = true;
    const keep = (answer: { data?: T; hasFailed?: boolean }) => {
      if (isWanted) setOutcome({ key, ...answer });
    };
    loadNow().then(
      (data) => keep({ data }),
      () => keep({ hasFailed: true }),
    );
    return () => {
      isWanted = false;
    };
  }, [key, retries]);
  return {
    data: key ? outcome.data : undefined,
    isLoading: outcome.key !== key && key !== "",
    hasFailed: outcome.key === key && outcome.hasFailed === true,
    retry() {
      setOutcome({ key: "" });
      setRetries(retries + 1);
    },
  };
}
