import { persistQueryClientSubscribe } from "@tanstack/react-query-persist-client";
import { waitFor } from "@testing-library/react-native";
import { keyValueStore } from "@/platform/storage/keyValueStore";
import { secureStore } from "@/platform/storage/secureStore";
import { saveCachedUserSettings } from "@/services/userSettings";
import { useAuthStore } from "./authStore";
import { compatClient, getApiClientCachedSettingsSnapshot } from "./http";
import { persistOptions, QUERY_PERSIST_KEY, queryClient } from "./queryClient";
import { type ScriptedAnswer, scriptServer } from "./scriptedServer";
import { onSignOutCleanUp } from "./signOut";
import { useUserStore } from "./userStore";

jest.mock("@/platform/storage/secureStore", () => {
  const { secureStore } = jest.requireActual("@/platform/storage/secureStore.web");
  return { secureStore: { ...secureStore, onOutsideChange: jest.fn() } };
});
jest.mock("@/services/diagnostics/reporting", () => ({ setReportingUser: jest.fn() }));
jest.mock("@/services/diagnostics/automaticErrorReporting", () => ({
  captureAutomaticErrorContext: () => ({}),
  reportAutomaticError: jest.fn(async () => {}),
}));

const [[, tellOfOtherPage] = []] = jest.mocked(secureStore.onOutsideChange).mock.calls;
const REMOVAL = "DELETE /v1/user/device-token";
const removed = { data: { code: 0, message: "", data: null } };
const settle = () => new Promise((resolve) => setTimeout(resolve, 20));
const auth = () => useAuthStore.getState();

/** An answer that comes when the test says so. */
function later() {
  let answer = (_: ScriptedAnswer) => {};
  const promise = new Promise<ScriptedAnswer>((resolve) => {
    answer = resolve;
  });
  return { promise, answer };
}

const cleanUps: string[] = [];
onSignOutCleanUp(() => {
  cleanUps.push("learning plan");
  throw new Error("broken step");
});
onSignOutCleanUp(() => void cleanUps.push("speech cache"));

beforeEach(async () => {
  for (const method of ["log", "warn"] as const) jest.spyOn(console, method).mockImplementation(() => {});
  scriptServer(() => removed);
  await auth().signOut();
  cleanUps.length = 0;
});

test("signing out leaves nothing of the account, also once the cache would have been written again", async () => {
  const sent = scriptServer(() => {
    useUserStore.getState().setUserProfile({ name: "Mei", uid: "u1" });
    return removed;
  });
  const stopPersisting = persistQueryClientSubscribe({ queryClient, ...persistOptions });
  auth().setToken("a");
  cleanUps.length = 0;
  queryClient.setQueryData(["user", "info"], { name: "Mei" });
  await settle();

  await auth().signOut();
  expect(queryClient.getQueryCache().getAll()).toEqual([]);
  queryClient.setQueryData(["featureFlags", "mobile"], []);
  await new Promise((resolve) => setTimeout(resolve, 1100));
  stopPersisting();

  expect(sent).toHaveLength(1);
  expect(sent[0]).toMatchObject({
    call: REMOVAL,
    body: { deviceId: await keyValueStore.getItem("selvano_device_id") },
    headers: { Authorization: "Bearer a" },
  });
  expect(auth()).toMatchObject({ token: null, isLoggedIn: false });
  expect(useUserStore.getState()).toMatchObject({ userName: "", avatar: "", uid: "" });
  expect(JSON.parse((await secureStore.getItem("corvane-auth")) ?? "")).toEqual({
    state: { token: null },
    version: 0,
  });
  expect(await keyValueStore.getItem(QUERY_PERSIST_KEY)).toBeNull();
  expect(cleanUps).toEqual(["learning plan", "speech cache"]);
});

test("a refused session ends once, although the server refuses the push-token removal too", async () => {
  const sent = scriptServer(() => ({ status: 401 }));
  auth().setToken("revoked");
  await saveCachedUserSettings({ activeLearningSpaceId: 7 });
  queryClient.setQueryData(["words"], ["shark"]);

  await expect(compatClient.get("/words")).rejects.toMatchObject({ response: { status: 401 } });
  expect(queryClient.getQueryData(["words"])).toBeUndefined();
  expect(getApiClientCachedSettingsSnapshot()).toBeNull();
  await waitFor(() => expect(auth().isLoggedIn).toBe(false));
  await settle();
  expect(sent.map(({ call }) => call)).toEqual(["GET /words", REMOVAL]);
  expect(await keyValueStore.getItem("corvane-user-settings")).toBeNull();
});

test("screens that ask again while a refused session ends do not start its end anew", async () => {
  const removal = later();
  scriptServer(({ call }) => (call === REMOVAL ? removal.promise : { status: 401 }));
  auth().setToken("revoked");
  await expect(compatClient.get("/words")).rejects.toMatchObject({ response: { status: 401 } });
  queryClient.setQueryData(["words"], ["asked again"]);
  await expect(compatClient.get("/words")).rejects.toMatchObject({ response: { status: 401 } });
  expect(queryClient.getQueryData(["words"])).toEqual(["asked again"]);
  removal.answer(removed);
  await waitFor(() => expect(auth().isLoggedIn).toBe(false));
  expect(queryClient.getQueryData(["words"])).toBeUndefined();
});

test("a sign-out takes the session off the device at once and waits for a silent server for three seconds", async () => {
  const removal = later();
  scriptServer(() => removal.promise);
  auth().setToken("a");
  const end = auth().signOut();
  await settle();
  expect(await secureStore.getItem("corvane-auth")).toBe('{"state":{"token":null},"version":0}');
  expect(auth().token).toBe("a");
  await end;
  expect(auth().isLoggedIn).toBe(false);
  removal.answer(removed);
});

test("a slow sign-out ends its own session and not the one that began meanwhile", async () => {
  const removal = later();
  scriptServer(({ headers }) => (headers.Authorization ? removed : removal.promise));
  const endOfFailedSignIn = auth().signOut();
  await settle();
  auth().setToken("next");
  queryClient.setQueryData(["user", "info"], { name: "Next" });
  removal.answer({ status: 401 });
  await endOfFailedSignIn;
  expect(auth().token).toBe("next");
  expect(queryClient.getQueryData(["user", "info"])).toEqual({ name: "Next" });
});

test("the next session can be ended while an earlier sign-out still waits", async () => {
  const removal = later();
  scriptServer(({ headers }) => (headers.Authorization ? removed : removal.promise));
  const endOfFailedSignIn = auth().signOut();
  await settle();
  auth().setToken("next");
  await auth().signOut();
  expect(auth().isLoggedIn).toBe(false);
  removal.answer(removed);
  await endOfFailedSignIn;
});

test("who signs out on one page of a browser, or signs in as somebody else, is signed out on the others", async () => {
  const sent = scriptServer(() => removed);
  const stored = (token: string | null) => JSON.stringify({ state: { token }, version: 0 });
  for (const next of [null, "next"]) {
    auth().setToken("a");
    await settle();
    useUserStore.getState().setUserName("Mei");
    tellOfOtherPage?.(stored("a"));
    expect(auth().isLoggedIn).toBe(true);
    await secureStore.setItem("corvane-auth", stored(next));
    tellOfOtherPage?.(stored(next));
    await settle();
    expect(auth()).toMatchObject({ token: null, isLoggedIn: false });
    expect(useUserStore.getState().userName).toBe("");
    expect(await secureStore.getItem("corvane-auth")).toBe(stored(next));
  }
  expect(sent).toEqual([]);
});

test("who signs in once more on another page stays signed in on this one", async () => {
  const tokenOf = (account: string, session: string) => `head.${btoa(`{"sub":"${account}"}`)}.${session}`;
  const tell = (token: string) => tellOfOtherPage?.(JSON.stringify({ state: { token }, version: 0 }));
  auth().setToken(tokenOf("mei", "first"));
  tell(tokenOf("mei", "second"));
  expect(auth().token).toBe(tokenOf("mei", "first"));
  tell(tokenOf("kai", "first"));
  expect(auth().token).toBeNull();
});

test("only a learner's own sign-out gives up what they were writing", async () => {
  const ends: boolean[] = [];
  onSignOutCleanUp(({ isByHand }) => void ends.push(isByHand));
  auth().setToken("a");
  await auth().signOut();
  // A sign-in that failed.
  await auth().signOut();
  auth().setToken("revoked");
  scriptServer(() => ({ status: 401 }));
  await expect(compatClient.get("/words")).rejects.toMatchObject({ response: { status: 401 } });
  await waitFor(() => expect(auth().isLoggedIn).toBe(false));
  expect(ends).toEqual([false, true, false, false, false]);
});

test("without a network the session ends all the same", async () => {
  auth().setToken("a");
  scriptServer(() => "offline");
  await auth().signOut();
  expect(auth().isLoggedIn).toBe(false);
});

test("another token clears the profile, the same token does not", () => {
  auth().setToken("a");
  useUserStore.getState().setUserName("Mei");
  auth().setToken("a");
  expect(useUserStore.getState().userName).toBe("Mei");
  auth().setToken("b");
  expect(useUserStore.getState().userName).toBe("");
});

test("a session that could not be read this time is there at the next start", async () => {
  await secureStore.setItem("corvane-auth", '{"state":{"token":"kept"},"version":0}');
  jest.spyOn(secureStore, "getItem").mockRejectedValueOnce(new Error("locked"));
  await useAuthStore.persist.rehydrate();
  await settle();
  expect(auth()).toMatchObject({ token: null, authHydrated: true });
  await useAuthStore.persist.rehydrate();
  expect(auth().token).toBe("kept");
});

test("whoever signs in finds nothing of a session that could not be read", async () => {
  await secureStore.setItem("corvane-auth", "{broken");
  await useAuthStore.persist.rehydrate();
  await keyValueStore.setItem(QUERY_PERSIST_KEY, "of the last account");
  auth().setToken("next");
  await settle();
  expect(cleanUps).toEqual(["learning plan", "speech cache"]);
  expect(await keyValueStore.getItem(QUERY_PERSIST_KEY)).toBeNull();
});

test.each([
  ["a stored token", '{"state":{"token":"kept"},"version":0}', { token: "kept", isLoggedIn: true }],
  ["nothing stored", null, { token: null, isLoggedIn: false }],
  ["an unreadable text", "{broken", { token: null, isLoggedIn: false }],
])("at start: %s", async (_name, text, expected) => {
  await (text ? secureStore.setItem("corvane-auth", text) : secureStore.removeItem("corvane-auth"));
  await useAuthStore.persist.rehydrate();
  await waitFor(() => expect(auth()).toMatchObject({ ...expected, authHydrated: true }));
});
