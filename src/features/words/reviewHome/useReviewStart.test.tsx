import { act, renderHook } from "@testing-library/react-native";
import { scriptServer } from "@/data/scriptedServer";
import { readLexiconReviewOption } from "@/features/words/lexiconTypes";
import type { ReviewHomeOption } from "./homeOptions";
import { useReviewStart } from "./useReviewStart";

const mockNavigate = jest.fn();
jest.mock("@react-navigation/native", () => ({
  ...jest.requireActual("@react-navigation/native"),
  useNavigation: () => ({ isFocused: () => true, navigate: mockNavigate }),
}));

const OPTION = readLexiconReviewOption({ lexicon_id: 7, code: "travel", today_due_count: 3 });

test.each([
  ["stay as they were", false, 1],
  ["are to come from elsewhere", true, 2],
])(
  "cards that were written while the learner chose serve only if their examples %s",
  async (_, other, last) => {
    jest.spyOn(console, "log").mockImplementation(() => {});
    let tasks = 0;
    scriptServer(({ call }) => {
      if (call.endsWith("status")) return { data: { code: 0, data: { status: "completed" } } };
      tasks += 1;
      return { data: { code: 0, data: { task_id: String(tasks), total_words: 3 } } };
    });
    const { result } = renderHook(() => useReviewStart({ isSetupSeen: false, refetchOptions: () => {} }));
    await act(async () => result.current.runAfterReviewSetup("start", OPTION as ReviewHomeOption, true));
    await act(async () => result.current.setup.onConfirm(other));
    expect(mockNavigate).toHaveBeenLastCalledWith(
      "ReviewSession",
      expect.objectContaining({ taskId: String(last) }),
    );
  },
);
