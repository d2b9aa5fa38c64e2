import { act, renderHook } from "@testing-library/react-native";
import { useAuthStore } from "@/data/authStore";
import { keyValueStore } from "@/platform/storage/keyValueStore";
import type { ShownArticle } from "./shownArticle";
import { useCompleteReading } from "./useCompleteReading";

jest.mock("@react-navigation/native", () => ({
  ...jest.requireActual("@react-navigation/native"),
  useNavigation: () => ({ dispatch: jest.fn() }),
}));
jest.mock("./finishedArticles", () => ({ tellFinished: jest.fn() }));

const signIn = (uid: string) =>
  useAuthStore.setState({ token: `.${btoa(JSON.stringify({ public_uid: uid }))}.` });

/** Whether somebody who finishes a text is told first what that does. */
async function isAskedFirst({ isLastTime = false } = {}) {
  const { result } = renderHook(() => useCompleteReading({ ref: "7" } as ShownArticle, () => []));
  await act(() => result.current.handleCompleteReading());
  const { isAsking } = result.current;
  if (isAsking) act(() => result.current.handleConfirmComplete(isLastTime));
  return isAsking;
}

test("who does not want to be asked again is not, and the next account is", async () => {
  signIn("mei");
  expect(await isAskedFirst({ isLastTime: true })).toBe(true);
  expect(await isAskedFirst()).toBe(false);
  signIn("tom");
  expect(await isAskedFirst()).toBe(true);
  signIn("mei");
  expect(await isAskedFirst()).toBe(false);
});

test("an answer from when the device had one for all counts for one account", async () => {
  await keyValueStore.setItem("selvano_complete_reading_dismiss_count", "1");
  signIn("ren");
  expect(await isAskedFirst()).toBe(false);
  signIn("lin");
  expect(await isAskedFirst()).toBe(true);
  signIn("ren");
  expect(await isAskedFirst()).toBe(false);
});
