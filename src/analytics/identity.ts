/*
 * Works out from the sign-in state, the consent and the account's id what the analytics gate is
 * told. Everything runs through follow: the two stores, the app coming to the front, the network's
 * return, the retry timer and a finished lookup all call it. It reports what is known now and then
 * starts a lookup if the session token still needs one. A lookup that succeeds calls follow again,
 * and this second pass carries the user's id.
 */
import { useAuthStore } from "@/data/authStore";
import { queryClient } from "@/data/queryClient";
import { queryKeys } from "@/data/queryKeys";
import { getUserInfoWithToken, type UserInfo } from "@/data/userApi";
import { useUserStore } from "@/data/userStore";
import { onAppStateChange } from "@/platform/appState";
import { onNetworkChange } from "@/platform/outside/network";
import { useAnalyticsConsentStore } from "./consent";
import { syncAnalyticsGate } from "./session";

const RETRY_DELAYS_MS = [1000, 3000, 10_000];

/**
 * Keeps analytics in step with who is signed in and what they allowed. The account's id is looked up anew for
 * every session token. Returns its end.
 */
export function startAnalyticsIdentity(): () => void {
  // Starting from the token that is already there, the first pass sees no change and asks for no
  // reset.
  let lastToken = useAuthStore.getState().token;
  // The token whose lookup is running or done. Null lets the next pass ask again.
  let requestedToken: string | null = null;
  let resolved: { token: string; info: UserInfo["info"] } | null = null;
  /** Counts the tokens seen; an answer for an earlier one is dropped. */
  let generation = 0;
  let retries = 0;
  let retryTimer: ReturnType<typeof setTimeout> | undefined;
  let ended = false;

  function forgetAccount() {
    requestedToken = null;
    resolved = null;
  }

  function follow() {
    const { token, isLoggedIn, authHydrated } = useAuthStore.getState();
    const { consented, hydrated } = useAnalyticsConsentStore.getState();
    // Only leaving an earlier token resets the identity: null to "a" does not, "a" to "b" or to
    // null does.
    const resetIdentity = token !== lastToken && lastToken !== null;
    if (token !== lastToken) {
      generation += 1;
      retries = 0;
      clearTimeout(retryTimer);
      forgetAccount();
    }
    lastToken = token;

    // An id is passed on only if it was fetched with this very token.
    const info = isLoggedIn && resolved?.token === token ? resolved?.info : undefined;
    syncAnalyticsGate({
      consented: consented || isLoggedIn,
      authHydrated: authHydrated && (hydrated || isLoggedIn),
      isLoggedIn,
      allowAnonymous: consented,
      userId: info?.uid ?? null,
      registeredAt: info?.createdAt ?? info?.created_at,
      resetIdentity,
    });

    if (!isLoggedIn) forgetAccount();
    else if (authHydrated && token && requestedToken !== token) void lookUpAccount(token);
  }

  async function lookUpAccount(token: string) {
    const mine = generation;
    const isCurrent = () => !ended && generation === mine && useAuthStore.getState().token === token;
    // Set before the wait, so that passes made meanwhile do not start a second lookup for the same
    // token.
    requestedToken = token;
    try {
      const { info } = await getUserInfoWithToken(token);
      if (!isCurrent()) return;
      // Thrown into the catch below, so an answer without an id is retried like a failed request.
      if (!info?.uid) throw new Error("Invalid analytics identity");
      resolved = { token, info };
      retries = 0;
      useUserStore.getState().setUserProfile(info);
      queryClient.setQueryData<UserInfo>(queryKeys.user.info(), { info });
      follow();
    } catch {
      if (isCurrent()) retryLater();
    }
  }

  function retryLater() {
    requestedToken = null;
    // Failures one to three wait 1, 3 and 10 seconds. The fourth finds no delay and stops, but
    // requestedToken is null by then, so any later pass can still ask.
    const delay = RETRY_DELAYS_MS[retries];
    if (delay === undefined) return;
    retries += 1;
    clearTimeout(retryTimer);
    retryTimer = setTimeout(follow, delay);
  }

  const ends = [
    useAuthStore.subscribe(follow),
    useAnalyticsConsentStore.subscribe(follow),
    onAppStateChange((state) => {
      if (state !== "active") return;
      if (resolved?.token !== useAuthStore.getState().token) {
        retries = 0;
        requestedToken = null;
      }
      follow();
    }),
    // An app that was started without a network has given up by the time it is back.
    onNetworkChange((online) => {
      if (!online || requestedToken) return;
      retries = 0;
      follow();
    }),
  ];
  follow();

  return () => {
    // Makes isCurrent false, so an answer still under way neither stores anything nor plans a
    // retry.
    ended = true;
    clearTimeout(retryTimer);
    for (const end of ends) end();
  };
}
