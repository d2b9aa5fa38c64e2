import { create } from "zustand";
import { createJSONStorage, persist, type StateStorage } from "zustand/middleware";
import { sleep, systemClock } from "@/platform/clock";
import { secureStore } from "@/platform/storage/secureStore";
import { setDiagnosticAccountScope } from "@/services/diagnostics/log";
import { setReportingUser } from "@/services/diagnostics/reporting";
import { createSerialQueue } from "@/services/serialQueue";
import { clearCachedUserSettings } from "@/services/userSettings";
import { getOrCreateDeviceId } from "./deviceId";
import { bindSession, setApiClientCachedSettings } from "./http";
import { unregisterDeviceToken } from "./pushToken";
import { persistOptions, queryClient } from "./queryClient";
import { runSignOutCleanUps } from "./signOut";
import { accountOfToken } from "./tokenAccount";
import { useUserStore } from "./userStore";

interface AuthState {
  /** opaque, sent as "Bearer " and the token */
  token: string | null;
  isLoggedIn: boolean;
  /** The stored session was restored, or could not be. */
  authHydrated: boolean;
  setToken(token: string | null): void;
  /** Never fails. */
  signOut(): Promise<void>;
  setAuthHydrated(hydrated: boolean): void;
}

const inOrder = createSerialQueue();

const STORAGE_KEY = "corvane-auth";
/** How long a sign-out waits for the server. */
const LONGEST_SIGN_OUT_MS = 3000;
const storedText = (token: string | null) => JSON.stringify({ state: { token }, version: 0 });
const SIGNED_OUT = storedText(null);
/** What the secure store holds, as far as is known. */
let kept: string | null = null;

/**
 * A store that cannot be read counts as signed out for this run; the session in it stays, for the next start, until
 * somebody signs in. One that cannot be written keeps the session for this run alone.
 */
const tokenStorage: StateStorage = {
  async getItem(key) {
    kept = await inOrder(() => secureStore.getItem(key)).catch(() => SIGNED_OUT);
    return kept;
  },
  async setItem(key, value) {
    if (value === kept) return;
    kept = value;
    await inOrder(() => secureStore.setItem(key, value)).catch(() => {});
  },
  removeItem: (key) => inOrder(() => secureStore.removeItem(key)).catch(() => {}),
};

export const useAuthStore = create<AuthState>()(
  persist(
    (set, get) => ({
      token: null,
      isLoggedIn: false,
      authHydrated: false,
      setToken(token) {
        const before = get().token;
        if (token !== before) forgetIdentity();
        set({ token, isLoggedIn: Boolean(token) });
        // Also from no token to one: a session that could not be read has left its data behind.
        if (token !== before) forgetAccountData({ isByHand: false });
      },
      signOut: () => signOut({ isByHand: true }),
      setAuthHydrated: (authHydrated) => set({ authHydrated }),
    }),
    {
      name: STORAGE_KEY,
      storage: createJSONStorage(() => tokenStorage),
      partialize: ({ token }) => ({ token }),
      merge(stored, state) {
        const token = (stored as Partial<AuthState> | undefined)?.token || null;
        return { ...state, token, isLoggedIn: Boolean(token) };
      },
      // Also after a text that could not be read: the sign-in screen is better than waiting for ever.
      onRehydrateStorage: () => () => useAuthStore.getState().setAuthHydrated(true),
    },
  ),
);

function forgetIdentity() {
  setReportingUser();
  setDiagnosticAccountScope();
  useUserStore.getState().clearUser();
}

function forgetAccountData(end: { isByHand: boolean }) {
  refusedToken = null;
  // Again: the screens may have asked who it is until the session ended.
  useUserStore.getState().clearUser();
  queryClient.clear();
  void persistOptions.persister.removeClient();
  runSignOutCleanUps(end);
}

interface SignOut {
  token: string | null;
  isByHand: boolean;
  done: Promise<void>;
}

let running: SignOut | null = null;

/** A call for the session that is being ended already joins the running sign-out. */
function signOut({ isByHand }: Pick<SignOut, "isByHand">): Promise<void> {
  const { token } = useAuthStore.getState();
  if (running && running.token === token) {
    running.isByHand ||= isByHand;
    return running.done;
  }
  // After a sign-in that failed there is no session, and what the last one left is not given up.
  const run: SignOut = { token, isByHand: isByHand && token !== null, done: Promise.resolve() };
  running = run;
  run.done = endSession(run).finally(() => {
    if (running === run) running = null;
  });
  return run.done;
}

async function endSession(run: SignOut) {
  forgetIdentity();
  // Whoever closes the app now is signed out.
  void tokenStorage.setItem(STORAGE_KEY, SIGNED_OUT);
  // Sent while the token still stands, so that the server knows whose device it is.
  const removal = getOrCreateDeviceId().then(unregisterDeviceToken);
  await Promise.race([removal, sleep(systemClock, LONGEST_SIGN_OUT_MS)]);
  // Somebody may have signed in while the server took its time; that session is not ours to end.
  if (useAuthStore.getState().token !== run.token) return;
  useAuthStore.setState({ token: null, isLoggedIn: false });
  forgetAccountData(run);
}

function tokenIn(text: string | null): string | null {
  try {
    return JSON.parse(text ?? "").state.token;
  } catch {
    return null;
  }
}

/** All pages of a browser share one session. What the store holds by now is not this page's to change. */
secureStore.onOutsideChange(STORAGE_KEY, (text) => {
  const { token } = useAuthStore.getState();
  if (!token || text === storedText(token)) return;
  // Whoever has signed in once more on the other page has not left this one.
  const account = accountOfToken(token);
  if (account && account === accountOfToken(tokenIn(text))) return;
  forgetIdentity();
  kept = SIGNED_OUT;
  useAuthStore.setState({ token: null, isLoggedIn: false });
  forgetAccountData({ isByHand: false });
});

let refusedToken: string | null = null;

function endRefusedSession() {
  const { token } = useAuthStore.getState();
  // As their data goes, the screens ask anew, and are refused anew until the sign-out is through.
  if (token && token === refusedToken) return;
  refusedToken = token;
  queryClient.clear();
  setApiClientCachedSettings(null);
  void clearCachedUserSettings();
  void signOut({ isByHand: false });
  useUserStore.getState().clearUser();
}

bindSession({
  token: () => useAuthStore.getState().token,
  untilRestored: () =>
    new Promise((resolve) => {
      if (useAuthStore.getState().authHydrated) return resolve();
      const stop = useAuthStore.subscribe(({ authHydrated }) => {
        if (!authHydrated) return;
        stop();
        resolve();
      });
    }),
  onRefused: endRefusedSession,
});
