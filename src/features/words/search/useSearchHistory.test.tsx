/*
 * Checks what becomes of the entries when the request to clear them fails. The list that is read
 * afterwards decides: an entry that is still there comes back with a toast, one that is gone stays
 * away silently.
 */
import { act, renderHook, waitFor } from "@testing-library/react-native";
import { type ScriptedAnswer, scriptServer } from "@/data/scriptedServer";
import { showToast } from "@/ui/Toast";
import { useSearchHistory } from "./useSearchHistory";

jest.mock("@/ui/Toast", () => ({ showToast: jest.fn() }));

beforeEach(() => {
  jest.clearAllMocks();
  for (const method of ["log", "warn"] as const) jest.spyOn(console, method).mockImplementation(() => {});
});

test.each<[string, ScriptedAnswer | "offline", boolean]>([
  ["refused", { status: 500 }, false],
  ["done, although its answer was lost", "offline", true],
])("clearing the history is %s", async (_, answer, isDone) => {
  let items = [{ id: "1", query: "wind", intent: "word" }];
  scriptServer(({ call }) => {
    if (call.startsWith("GET")) return { data: { items } };
    // The server does its work before the answer is lost, so the next GET finds an empty list.
    if (isDone) items = [];
    return answer;
  });
  const history = renderHook(() => useSearchHistory(true)).result;
  await waitFor(() => expect(history.current.entries).toHaveLength(1));
  await act(() => history.current.clear());
  expect(history.current.entries).toHaveLength(isDone ? 0 : 1);
  expect(showToast).toHaveBeenCalledTimes(isDone ? 0 : 1);
});
