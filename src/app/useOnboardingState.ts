import { useEffect, useEffectEvent, useState } from "react";
import { useAuthStore } from "@/data/authStore";
import { failureMessage } from "@/data/failureMessage";
import { getApiClientCachedSettingsSnapshot, isCancelled } from "@/data/http";
import { isTransientNetworkError } from "@/data/queryClient";
import { getUserSettings } from "@/data/userApi";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { currentAppState, onAppStateChange } from "@/platform/appState";
import { sleep, systemClock } from "@/platform/clock";
import { loadCachedUserSettings } from "@/services/userSettings";
import {
  type OnboardingState,
  resolveLearningSpaceOnboardingState,
  resolveNeedsLearningSpaceOnboarding,
  undecided,
} from "./onboardingState";

/** The start-up load for whoever is signed in, begun anew with every session and press of Retry. */
export function useOnboardingState() {
  const { t } = useMobileCoreI18n();
  const token = useAuthStore((state) => state.token);
  const isLoggedIn = useAuthStore((state) => state.isLoggedIn);
  const authHydrated = useAuthStore((state) => state.authHydrated);
  const [state, setState] = useState<OnboardingState>(undecided);
  const [retries, setRetries] = useState(0);
  /** The session in which the onboarding was gone through. The server may go on calling it unfinished. */
  const [finishedIn, setFinishedIn] = useState<string | null>(null);
  const signedIn = authHydrated && isLoggedIn && Boolean(token);
  const describe = useEffectEvent((failure: unknown) =>
    failureMessage(failure, t("core_please_try_again_later")),
  );

  useEffect(() => {
    if (!signedIn) {
      setState(undecided);
      return;
    }
    let cancelled = false;
    let releaseForegroundWait = () => {};
    resolveLearningSpaceOnboardingState({
      isCurrent: () => !cancelled && useAuthStore.getState().token === token,
      snapshot: getApiClientCachedSettingsSnapshot,
      loadCached: loadCachedUserSettings,
      // The snapshot has the whole record, also what another request is changing right now.
      fetchSettings: () =>
        getUserSettings().then(getApiClientCachedSettingsSnapshot, (failure) => {
          // The server no longer knows this session, which is being ended.
          cancelled ||= isCancelled(failure);
          throw failure;
        }),
      isTransient: isTransientNetworkError,
      wait: (ms) => sleep(systemClock, ms),
      untilForeground: () =>
        new Promise((resolve) => {
          if (currentAppState() === "active") return resolve();
          const stop = onAppStateChange((next) => next === "active" && releaseForegroundWait());
          releaseForegroundWait = () => {
            stop();
            resolve();
          };
        }),
      update: (change) => setState((before) => ({ ...before, ...change })),
      describe: (failure) => describe(failure),
    });
    return () => {
      cancelled = true;
      releaseForegroundWait();
    };
  }, [signedIn, token, retries]);

  const known =
    state.needsOnboarding ??
    (signedIn ? resolveNeedsLearningSpaceOnboarding(getApiClientCachedSettingsSnapshot()) : null);

  return {
    ...state,
    needsOnboarding: signedIn && finishedIn === token ? false : known,
    retry: () => setRetries((count) => count + 1),
    finishOnboarding: () => setFinishedIn(token),
  };
}
