import { startAnalyticsIdentity } from "@/analytics/identity";
import { useAuthStore } from "@/data/authStore";
import { registerPushTokenIfNeeded } from "@/data/pushToken";
import { useUserStore } from "@/data/userStore";
import { beginBadgeNews } from "@/features/achievements/seen";
import { currentAppState, onAppStateChange } from "@/platform/appState";
import { initialUrl } from "@/platform/outside/links";
import { uploadCrashDiagnosticsIfNeeded } from "@/services/diagnostics/automaticErrorReporting";
import {
  flushAppDiagnostics,
  initializeAppDiagnostics,
  recordDiagnostic,
  setDiagnosticAccountScope,
} from "@/services/diagnostics/log";
import { errorReporting, setReportingUser } from "@/services/diagnostics/reporting";
import { untilSettled } from "@/ui/settled";
import { reportOtaFailuresOnce } from "./otaFailures";
import { loadFirstScreens } from "./screens";

/** What runs beside the screens for as long as the app is mounted. Returns its end. */
export function startAppEffects(): () => void {
  const ends = [followIdentity(), startAnalyticsIdentity(), followAppState(), followSignIn()];
  return () => {
    for (const end of ends) end();
  };
}

/** Tells crash reporting and the diagnostics log who is signed in. */
function followIdentity() {
  const sendWaitingReports = () => {
    void uploadCrashDiagnosticsIfNeeded();
    void reportOtaFailuresOnce();
  };
  const identify = () => {
    const { authHydrated, isLoggedIn } = useAuthStore.getState();
    const accountId = (authHydrated && isLoggedIn && useUserStore.getState().uid) || undefined;
    setReportingUser(accountId);
    setDiagnosticAccountScope(accountId);
    sendWaitingReports();
  };
  identify();
  const ends = [
    useAuthStore.subscribe(identify),
    useUserStore.subscribe(identify),
    errorReporting.subscribe(sendWaitingReports),
  ];
  return () => {
    for (const end of ends) end();
  };
}

/** Silences the app; a running call keeps its sound. */
const suspendAudio = async () => (await import("@/audio/session")).suspendAudioSession();

function followAppState() {
  initializeAppDiagnostics();
  recordDiagnostic("app", "app_inner_mounted");
  let inForeground = currentAppState() === "active";
  const stop = onAppStateChange((state) => {
    recordDiagnostic("app.lifecycle", "app_state_changed", { state });
    if (inForeground && state !== "active") {
      suspendAudio().catch((failure: unknown) => {
        const errorClass = failure instanceof Error ? failure.name : "UnknownError";
        recordDiagnostic("audio.session", "background_suspend_failed", { result: "failed", errorClass });
      });
      flushAppDiagnostics();
    }
    inForeground = state === "active";
  });
  return () => {
    stop();
    recordDiagnostic("app", "app_inner_unmounted");
    flushAppDiagnostics();
  };
}

/** What was reviewed and read while the server could not hear of it. Whoever opens a review or a text loads it, too. */
const sendWaitingAnswers = () =>
  untilSettled()
    .then(() =>
      Promise.all([
        import("@/features/words/review/reviewOutbox"),
        import("@/features/articles/reading/finishedArticles"),
        import("@/features/stories/dramaReading/places"),
      ]),
    )
    .catch(() => {});

function followSignIn() {
  let wasLoggedIn = false;
  const follow = () => {
    const { isLoggedIn } = useAuthStore.getState();
    if (isLoggedIn && !wasLoggedIn) {
      loadFirstScreens();
      void registerPushTokenIfNeeded();
      beginBadgeNews().catch(() => {});
      void sendWaitingAnswers();
      // The link that started the app has had its time: a sign-in screen that comes later must not act on it.
      void initialUrl();
    }
    wasLoggedIn = isLoggedIn;
  };
  follow();
  return useAuthStore.subscribe(follow);
}
