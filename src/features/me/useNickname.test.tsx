/*
 * Checks that a saved nickname shows at once, without waiting for the profile to be fetched again.
 * The hook runs beside the profile query against a scripted server.
 */
import { act, renderHook } from "@testing-library/react-native";
import { useAuthStore } from "@/data/authStore";
import { CacheForTests } from "@/data/cacheForTests";
import { scriptServer } from "@/data/scriptedServer";
import { useUserInfo } from "@/features/progress/queries";
import { useNickname } from "./useNickname";

test("a name that was saved is there, however long the profile takes to come again", async () => {
  jest.useFakeTimers();
  jest.spyOn(console, "log").mockImplementation(() => {});
  useAuthStore.setState({ token: "mei", authHydrated: true });
  // Only the PUT is answered; other requests stay open for good, so the new name can come from
  // nowhere but the save itself.
  const sent = scriptServer(({ call }) => (call.startsWith("PUT") ? {} : new Promise(() => {})));
  const { result } = renderHook(() => ({ ...useNickname(), info: useUserInfo() }), {
    wrapper: CacheForTests,
  });
  act(() => result.current.edit());
  // The spaces are trimmed on confirm, hence "Meili" below.
  act(() => result.current.type(" Meili "));
  act(() => result.current.confirm());
  await act(async () => jest.advanceTimersByTimeAsync(100));
  expect(sent.map(({ call }) => call)).toContain("PUT /front/user/v1/me");
  expect(result.current).toMatchObject({ name: "Meili", draft: null, isSaving: false });
});
