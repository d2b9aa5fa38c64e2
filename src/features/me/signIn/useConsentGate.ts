import { useRef, useState } from "react";
import { useAnalyticsConsentStore } from "@/analytics/consent";

/** Lets nobody sign in who has not agreed to the terms. The same consent holds for analytics. */
export function useConsentGate() {
  const [agreed, setAgreed] = useState(false);
  const [isAsking, setIsAsking] = useState(false);
  const waitingAction = useRef<(() => void) | null>(null);

  function agree(next: boolean) {
    setAgreed(next);
    useAnalyticsConsentStore.getState().setConsented(next);
  }

  function closeDialog() {
    waitingAction.current = null;
    setIsAsking(false);
  }

  return {
    agreed,
    isAsking,
    agree,
    closeDialog,
    /** Runs the action at once, or when the user agrees in the dialog that this opens. */
    pass(action: () => void) {
      if (agreed) return action();
      waitingAction.current = action;
      setIsAsking(true);
    },
    handleConsentAgreeAndContinue() {
      const action = waitingAction.current;
      agree(true);
      closeDialog();
      action?.();
    },
  };
}
