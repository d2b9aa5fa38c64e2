import { useQueryClient } from "@tanstack/react-query";
import { act, renderHook, waitFor } from "@testing-library/react-native";
import { useAuthStore } from "@/data/authStore";
import { CacheForTests } from "@/data/cacheForTests";
import { queryKeys } from "@/data/queryKeys";
import { scriptServer } from "@/data/scriptedServer";
import { useTutorHero } from "./useTutorHero";

jest.mock("@react-navigation/native", () => ({ useFocusEffect: () => {} }));

test("what a tutor's card says after a failure stays while the learner's past is asked for again", async () => {
  jest.useFakeTimers({ advanceTimers: true });
  for (const method of ["log", "warn"] as const) jest.spyOn(console, method).mockImplementation(() => {});
  useAuthStore.setState({ token: "token", authHydrated: true });
  let isSlow = false;
  scriptServer(({ call }) => {
    if (call.endsWith("/sessions")) return isSlow ? new Promise(() => {}) : { status: 400 };
    return { data: call.endsWith("personas") ? [{ key: "jasmine" }] : { plans: [], summaries: [] } };
  });
  const { result } = renderHook(() => ({ hero: useTutorHero("chat"), client: useQueryClient() }), {
    wrapper: CacheForTests,
  });
  // Nobody knows yet whose feedback it would be.
  expect(result.current.hero.feedback.state).toBe("pending");
  await waitFor(() => expect(result.current.hero.state).toBe("meet"));
  expect(result.current.hero.feedback.state).toBe("empty");
  isSlow = true;
  const queryKey = queryKeys.voice.sessions();
  void result.current.client.invalidateQueries({ queryKey });
  await act(async () => void (await jest.advanceTimersByTimeAsync(100)));
  expect(result.current.client.isFetching({ queryKey })).toBe(1);
  expect(result.current.hero.state).toBe("meet");
});
