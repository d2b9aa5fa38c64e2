import { useEffect, useState } from "react";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";

/**
 * What a view asks for anew at each visit, and again when `ask` or the language changes, in which the server writes.
 * What was there stays when it fails.
 */
export function useFreshAnswer<Answer>(ask: () => Promise<Answer>, { enabled = true } = {}) {
  const { t } = useMobileCoreI18n();
  const [answer, setAnswer] = useState<Answer>();
  const [isLoading, setIsLoading] = useState(true);
  const [failure, setFailure] = useState<unknown>();
  const [attempt, setAttempt] = useState(0);

  useEffect(() => {
    if (!enabled) return;
    let isWanted = true;
    async function load() {
      setIsLoading(true);
      setFailure(undefined);
      try {
        const latest = await ask();
        if (isWanted) setAnswer(latest);
      } catch (error) {
        if (isWanted) setFailure(error);
      }
      if (isWanted) setIsLoading(false);
    }
    void load();
    return () => {
      isWanted = false;
    };
  }, [ask, enabled, t, attempt]);

  return { answer, isLoading, failure, reload: () => setAttempt((count) => count + 1) };
}
