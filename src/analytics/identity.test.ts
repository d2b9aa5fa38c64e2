/*
 * Checks how sign-in state, consent and the account look-up become the gate input handed to
 * syncAnalyticsGate. The auth, user and consent stores are real, while the look-up, the session,
 * the app state and the network are mocked. A test changes a store or fires a captured listener,
 * moves the fake clock and reads the newest gate. The watcher is started before each test, after
 * the stores have their first values, and ended after it.
 */
import { useAuthStore } from "@/data/authStore";
import { getUserInfoWithToken } from "@/data/userApi";
import { useUserStore } from "@/data/userStore";
import { useAnalyticsConsentStore } from "./consent";
import { startAnalyticsIdentity } from "./identity";
import { syncAnalyticsGate } from "./session";

/**
 * Filled in by the mocks below when the watcher subscribes, so a test can play the app's return or
 * a change of network.
 */
let showApp: (state: string) => void;
let tellNetwork: (online: boolean) => void;

jest.mock("./session", () => ({ syncAnalyticsGate: jest.fn() }));
jest.mock("@/platform/appState", () => ({
  ...jest.requireActual("@/platform/appState"),
  onAppStateChange: (listener: typeof showApp) => {
    showApp = listener;
    return () => {};
  },
}));
jest.mock("@/platform/outside/network", () => ({
  onNetworkChange: (listener: typeof tellNetwork) => {
    tellNetwork = listener;
    return () => {};
  },
}));
jest.mock("@/data/userApi", () => ({ getUserInfoWithToken: jest.fn() }));

const lookUp = jest.mocked(getUserInfoWithToken);
const infoOf = (uid: string) => ({
  info: { id: 1, uid, name: "Mei", avatar: "", createdAt: "2026-01-02" },
});
const lastGate = () => jest.mocked(syncAnalyticsGate).mock.lastCall?.[0];
/**
 * Token and flag change in one step, so no subscriber sees one without the other.
 */
const signIn = (token: string | null) => useAuthStore.setState({ token, isLoggedIn: token !== null });

let end: () => void;

beforeEach(async () => {
  jest.useFakeTimers();
  jest.clearAllMocks();
  // Lets promise steps that are already queued finish before the stores get their start values.
  await jest.advanceTimersByTimeAsync(0);
  useAuthStore.setState({ token: null, isLoggedIn: false, authHydrated: true });
  useAnalyticsConsentStore.setState({ consented: false, hydrated: true });
  end = startAnalyticsIdentity();
});
afterEach(() => {
  end();
  jest.useRealTimers();
});

test("signing in looks the account up and makes it known everywhere", async () => {
  lookUp.mockResolvedValue(infoOf("u1"));
  expect(lastGate()).toMatchObject({ consented: false, isLoggedIn: false });
  signIn("t1");
  // The gate opens at once, before the look-up has answered, with the account still unknown.
  expect(lastGate()).toMatchObject({ consented: true, isLoggedIn: true, userId: null, resetIdentity: false });
  await jest.advanceTimersByTimeAsync(0);
  expect(lastGate()).toMatchObject({ userId: "u1", registeredAt: "2026-01-02" });
  expect(useUserStore.getState().uid).toBe("u1");

  signIn(null);
  expect(lastGate()).toMatchObject({ consented: false, userId: null, resetIdentity: true });
});

test("a failing look-up is tried again three times, and anew when the app comes back", async () => {
  // An answer with an empty uid counts as a failure, just like a rejected one.
  lookUp.mockResolvedValue(infoOf(""));
  signIn("t1");
  const calls: number[] = [];
  // The waits add up to 0, 999, 1000, 4000, 14000 and 74000 milliseconds. The retries thus come 1,
  // 3 and 10 seconds after the attempt before, and then stop.
  for (const wait of [0, 999, 1, 3000, 10_000, 60_000]) {
    await jest.advanceTimersByTimeAsync(wait);
    calls.push(lookUp.mock.calls.length);
  }
  expect(calls).toEqual([1, 1, 2, 3, 4, 4]);

  showApp("active");
  await jest.advanceTimersByTimeAsync(1000);
  // Four calls from before, one at once on the app's return and one retry a second later.
  expect(lookUp).toHaveBeenCalledTimes(6);
});

test("who started without a network is known once it is back", async () => {
  lookUp.mockRejectedValue(new Error("no network"));
  signIn("t1");
  // Long enough to use up the retries, so the next call can only come from the network signal.
  await jest.advanceTimersByTimeAsync(60_000);
  lookUp.mockClear().mockResolvedValue(infoOf("u1"));
  tellNetwork(true);
  tellNetwork(true);
  await jest.advanceTimersByTimeAsync(0);
  expect(lastGate()).toMatchObject({ userId: "u1" });
  tellNetwork(true);
  // The second signal comes while a look-up is under way and the third when the account is known;
  // neither starts another.
  expect(lookUp).toHaveBeenCalledTimes(1);
});

test("the answer for an earlier session is dropped", async () => {
  let answerFirst = (_info: ReturnType<typeof infoOf>) => {};
  // Keeps the first answer open until the test gives it, after the second account has been looked
  // up.
  lookUp.mockReturnValueOnce(new Promise((resolve) => (answerFirst = resolve)));
  lookUp.mockResolvedValueOnce(infoOf("u2"));
  signIn("t1");
  signIn("t2");
  await jest.advanceTimersByTimeAsync(0);
  answerFirst(infoOf("u1"));
  await jest.advanceTimersByTimeAsync(0);
  expect(lookUp.mock.calls).toEqual([["t1"], ["t2"]]);
  expect(lastGate()).toMatchObject({ userId: "u2" });
});
