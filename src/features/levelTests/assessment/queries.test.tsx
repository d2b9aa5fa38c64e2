/*
 * Runs the query hooks against a scripted server with fake timers, to pin down how slow answers
 * and repeated requests overlap. `pass` moves the clock inside `act`, so that React has settled
 * before the next check.
 */
import { act, renderHook } from "@testing-library/react-native";
import { useAuthStore } from "@/data/authStore";
import { CacheForTests } from "@/data/cacheForTests";
import { scriptServer } from "@/data/scriptedServer";
import { useAssessmentHistory, useAssessmentOverview, useScoringWatch } from "./queries";

beforeEach(() => {
  jest.useFakeTimers();
  jest.spyOn(console, "log").mockImplementation(() => {});
  useAuthStore.setState({ token: "mei", authHydrated: true });
});
afterEach(() => jest.useRealTimers());

const pass = (ms: number) => act(async () => void (await jest.advanceTimersByTimeAsync(ms)));

test("a list of results that takes its time still tells that a test has been scored", async () => {
  let status = "scoring";
  // `data` is built before the wait of 4 s, so a list tells the status from when it was asked for,
  // not from when it arrives.
  scriptServer(async ({ call }) => {
    if (!call.endsWith("/history")) return { data: { status } };
    const data = { items: [{ sessionId: "last", status }] };
    await new Promise((resolve) => setTimeout(resolve, 4000));
    return { data };
  });

  const { result } = renderHook(
    () => {
      // As in a screen, the list decides what is watched: once it no longer says "scoring", the id
      // is undefined and the watch stops.
      const shown = useAssessmentHistory("speaking").data?.items[0];
      useScoringWatch("speaking", shown?.status === "scoring" ? shown.sessionId : undefined);
      return shown?.status;
    },
    { wrapper: CacheForTests },
  );
  await pass(5000);
  expect(result.current).toBe("scoring");
  status = "completed";
  // The first list arrives at 4 s and starts the watch, which asks again at 6.5 s and finds
  // "completed". The new list needs until 10.5 s, but the next poll comes at 9 s; if that one
  // began the list anew, it would never arrive.
  await pass(10_000);
  expect(result.current).toBe("completed");
});

test("whoever may start a test without an answer still may while it is asked again", async () => {
  jest.spyOn(console, "warn").mockImplementation(() => {});
  scriptServer(() => new Promise((resolve) => setTimeout(resolve, 1000, "offline")));
  // The request fails after 1 s. The second look, at 1.5 s, comes after that; the third, at 2 s,
  // falls into the repeated request, which must not count as a first load.
  const { result } = renderHook(useAssessmentOverview, { wrapper: CacheForTests });
  const seen = [result.current.isLoading];
  await pass(1500);
  seen.push(result.current.isLoading);
  void result.current.refetch();
  await pass(500);
  seen.push(result.current.isLoading);
  expect(seen).toEqual([true, false, false]);
});
