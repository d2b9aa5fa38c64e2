import { act, renderHook } from "@testing-library/react-native";
import { useAuthStore } from "@/data/authStore";
import { CacheForTests } from "@/data/cacheForTests";
import { scriptServer } from "@/data/scriptedServer";
import { useAssessmentHistory, useScoringWatch } from "./queries";

test("a list of results that takes its time still tells that a test has been scored", async () => {
  jest.useFakeTimers();
  jest.spyOn(console, "log").mockImplementation(() => {});
  let status = "scoring";
  scriptServer(async ({ call }) => {
    if (!call.endsWith("/history")) return { data: { status } };
    const data = { items: [{ sessionId: "last", status }] };
    await new Promise((resolve) => setTimeout(resolve, 4000));
    return { data };
  });
  useAuthStore.setState({ token: "mei", authHydrated: true });
  const pass = (ms: number) => act(async () => void (await jest.advanceTimersByTimeAsync(ms)));

  const { result, unmount } = renderHook(
    () => {
      const shown = useAssessmentHistory("speaking").data?.items[0];
      useScoringWatch("speaking", shown?.status === "scoring" ? shown.sessionId : undefined);
      return shown?.status;
    },
    { wrapper: CacheForTests },
  );
  await pass(5000);
  expect(result.current).toBe("scoring");
  status = "completed";
  await pass(10_000);
  expect(result.current).toBe("completed");
  unmount();
  jest.useRealTimers();
});
