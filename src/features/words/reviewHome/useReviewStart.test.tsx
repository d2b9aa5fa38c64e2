/*
 * Checks when a review start may use cards written ahead, and that cards wait for the learner's
 * example setting. Both tests drive the real hook against a scripted server and judge it by the
 * task that is opened or by the requests that were sent.
 */
import { act, renderHook } from "@testing-library/react-native";
import { CacheForTests } from "@/data/cacheForTests";
import { type ScriptedAnswer, scriptServer } from "@/data/scriptedServer";
import { readLexiconReviewOption } from "@/features/words/lexiconTypes";
import type { ReviewHomeOption } from "./homeOptions";
import { useReviewSetupSaves } from "./queries";
import { useReviewStart } from "./useReviewStart";

/**
 * Jest lifts `jest.mock` above the declarations and lets its factory refer to outer variables
 * whose names begin with `mock`, so the prefix has to stay.
 */
const mockNavigate = jest.fn();
jest.mock("@react-navigation/native", () => ({
  ...jest.requireActual("@react-navigation/native"),
  useNavigation: () => ({ isFocused: () => true, navigate: mockNavigate }),
}));

const OPTION = readLexiconReviewOption({ lexicon_id: 7, code: "travel", today_due_count: 3 });

beforeEach(() => {
  jest.useFakeTimers();
  jest.spyOn(console, "log").mockImplementation(() => {});
});
afterEach(() => jest.useRealTimers());

test.each([
  ["stay as they were", false, 1],
  ["are to come from elsewhere", true, 2],
])(
  "cards that were written while the learner chose serve only if their examples %s",
  async (_, other, last) => {
    // Each request other than a status one counts as newly written cards, so the task id tells
    // which writing was used.
    let tasks = 0;
    scriptServer(({ call }) => {
      if (call.endsWith("status")) return { data: { code: 0, data: { status: "completed" } } };
      tasks += 1;
      return { data: { code: 0, data: { task_id: String(tasks), total_words: 3 } } };
    });
    const { result } = renderHook(() => useReviewStart({ isSetupSeen: false, refetchOptions: () => {} }));
    // The setup has not been seen, so the start is held back while the preload already writes task
    // 1.
    await act(async () => result.current.runAfterReviewSetup("start", OPTION as ReviewHomeOption, true));
    // With false, task 1 is opened. With true, the preload is dropped and the start writes task 2.
    await act(async () => result.current.setup.onConfirm(other));
    expect(mockNavigate).toHaveBeenLastCalledWith(
      "ReviewSession",
      expect.objectContaining({ taskId: String(last) }),
    );
  },
);

test("cards are written once the server knows where their examples are to come from", async () => {
  // Replaced by the resolver of the PUT's promise once that request arrives, which lets the test
  // decide when saving ends.
  let save = (_: ScriptedAnswer) => {};
  const sent = scriptServer(({ call }) =>
    call.startsWith("PUT") ? new Promise((resolve) => (save = resolve)) : { data: { code: 0, data: {} } },
  );
  const { result } = renderHook(
    () => ({
      saves: useReviewSetupSaves(7),
      start: useReviewStart({ isSetupSeen: true, refetchOptions: () => {} }),
    }),
    { wrapper: CacheForTests },
  );
  const { saves, start } = result.current;
  await act(async () => saves.saveExamples({ lexiconId: 7, mode: "corpus_first" }, {}));
  await act(async () => start.runAfterReviewSetup("start", OPTION as ReviewHomeOption));
  // So far just the PUT has gone out; the start is waiting for it.
  expect(sent).toHaveLength(1);
  await act(async () => save({}));
  expect(sent.at(-1)?.call).toBe("GET /vocabulary/review-content");
});
