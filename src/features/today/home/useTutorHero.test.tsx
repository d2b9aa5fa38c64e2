import { act, renderHook, waitFor } from "@testing-library/react-native";
import { useAuthStore } from "@/data/authStore";
import { CacheForTests } from "@/data/cacheForTests";
import { scriptServer } from "@/data/scriptedServer";
import { useVoiceSessions } from "@/features/tutors/queries";
import { useTutorHero } from "./useTutorHero";

jest.mock("@react-navigation/native", () => ({ useFocusEffect: () => {} }));

test("what a tutor's card says after a failure stays while the learner's past is asked for again", async () => {
  jest.useFakeTimers({ advanceTimers: true });
  for (const method of ["log", "warn"] as const) jest.spyOn(console, method).mockImplementation(() => {});
  useAuthStore.setState({ token: "token", authHydrated: true });
  let asked = 0;
  scriptServer(({ call }) => {
    if (call.endsWith("/sessions")) {
      asked += 1;
      return asked === 1 ? { status: 400 } : new Promise(() => {});
    }
    return { data: call.endsWith("personas") ? [{ key: "jasmine" }] : { plans: [], summaries: [] } };
  });
  const { result } = renderHook(
    () => ({ hero: useTutorHero("chat"), sessions: useVoiceSessions(1, "jasmine") }),
    { wrapper: CacheForTests },
  );
  // Nobody knows yet whose feedback it would be.
  expect(result.current.hero.feedback.state).toBe("pending");
  await waitFor(() => expect(result.current.hero.state).toBe("meet"));
  expect(result.current.hero.feedback.state).toBe("empty");
  act(() => void result.current.sessions.refetch());
  await waitFor(() => expect(result.current.sessions.isLoading).toBe(true));
  expect(result.current.hero.state).toBe("meet");
});
