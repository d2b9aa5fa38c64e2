import { act, renderHook } from "@testing-library/react-native";
import { useAuthStore } from "@/data/authStore";
import { getLeaderboardData, type LeaderboardCategory } from "./api";
import { useLeaderboard } from "./useLeaderboard";

jest.mock("./api", () => ({ getLeaderboardData: jest.fn() }));
const ask = jest.mocked(getLeaderboardData);

const boardOf = (name: string) => ({
  entries: [],
  totalCount: 0,
  beatPercent: 0,
  neighbors: [],
  learningLanguage: name,
});

test("an answer belongs to the board it was asked for, and the board wanted by then follows", async () => {
  useAuthStore.setState({ authHydrated: true, token: "one" });
  const answers: Record<string, (board: ReturnType<typeof boardOf>) => void> = {};
  ask.mockImplementation(
    (category = "") =>
      new Promise((resolve) => {
        answers[category] = resolve;
      }),
  );
  const { result, rerender } = renderHook(
    ({ category }: { category: LeaderboardCategory }) => useLeaderboard(category),
    { initialProps: { category: "weekly_xp" } },
  );
  rerender({ category: "vocabulary" });
  expect(ask.mock.calls).toEqual([["weekly_xp"]]);
  await act(async () => answers.weekly_xp?.(boardOf("first")));
  expect(result.current).toMatchObject({ board: undefined, isLoading: true });
  expect(ask.mock.calls).toEqual([["weekly_xp"], ["vocabulary"]]);
  await act(async () => answers.vocabulary?.(boardOf("second")));
  expect(result.current).toMatchObject({ board: { learningLanguage: "second" }, isLoading: false });

  // What was seen a moment ago needs no request.
  rerender({ category: "weekly_xp" });
  expect(result.current).toMatchObject({ board: { learningLanguage: "first" }, isLoading: false });
  expect(ask).toHaveBeenCalledTimes(2);

  // A cheer shows on every board.
  await act(async () => {
    void result.current.reloadAll();
    answers.weekly_xp?.(boardOf("third"));
  });
  rerender({ category: "vocabulary" });
  expect(ask.mock.calls.slice(2)).toEqual([["weekly_xp"], ["vocabulary"]]);
  await act(async () => answers.vocabulary?.(boardOf("fourth")));

  // Whoever comes back goes on reading until the answer is there.
  ask.mockClear();
  await act(async () => void result.current.comeBack());
  expect(ask).toHaveBeenCalledTimes(1);
  expect(result.current).toMatchObject({ board: { learningLanguage: "fourth" }, isLoading: false });
  await act(async () => answers.vocabulary?.(boardOf("fifth")));
  expect(result.current.board).toMatchObject({ learningLanguage: "fifth" });
});
