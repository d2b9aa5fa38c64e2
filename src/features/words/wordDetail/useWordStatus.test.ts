/*
 * Checks that a refused update rolls back to a status heard meanwhile, not to the one the hook was
 * first given.
 */
import { act, renderHook } from "@testing-library/react-native";
import type { WordStatus } from "@/features/words/types";
import { readDetailWord } from "./detailWord";
import { useWordStatus } from "./useWordStatus";

/**
 * Jest lifts `jest.mock` above the imports and lets its factory use outer variables whose names
 * begin with `mock`.
 */
let mockHear: (status: WordStatus) => void;
jest.mock("@/features/words/queries", () => ({
  useStatusChange: (_word: string, hear: typeof mockHear) => {
    mockHear = hear;
  },
  useUpdateWordStatusMutation: () => ({ mutateAsync: () => Promise.reject(new Error()) }),
}));
jest.mock("@react-navigation/native", () => ({ useNavigation: () => ({ isFocused: () => false }) }));

test("a change that is refused brings back the status that was set last", async () => {
  const word = readDetailWord({ word: { word: "fog", id: 9 } });
  const { result } = renderHook(() => useWordStatus(word, "learning"));
  act(() => mockHear("familiar"));
  await act(() => result.current.handleUpdateStatus("mastered"));
  // "learning" is known, "familiar" is heard, "mastered" is refused: "familiar" returns.
  expect(result.current.status).toBe("familiar");
});
