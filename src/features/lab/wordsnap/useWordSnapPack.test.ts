/*
 * Takes the pack hook through three difficulties against a mocked server call, in one story whose
 * steps build on each other. The empty difficulty loads, "easy" hangs until it is aborted, and
 * "hard" fails without a network, then loads on reload.
 */
import { act, renderHook, waitFor } from "@testing-library/react-native";
import { CacheForTests } from "@/data/cacheForTests";
import { getWordSnapPack } from "./api";
import { useWordSnapPack } from "./useWordSnapPack";

jest.mock("./api", () => ({ getWordSnapPack: jest.fn() }));

type Difficulty = Parameters<typeof useWordSnapPack>[2];

test("a pack comes with the difficulty that was chosen last, and after a failure at the next attempt", async () => {
  const warn = jest.spyOn(console, "warn").mockImplementation(() => {});
  const given: AbortSignal[] = [];
  let isOnline = true;
  jest.mocked(getWordSnapPack).mockImplementation(async (_slug, difficulty, _space, signal) => {
    if (signal) given.push(signal);
    // This never resolves: it ends only by rejecting when its signal is aborted, as happens once
    // the hook moves on to "hard".
    if (difficulty === "easy") await new Promise((_, fail) => signal?.addEventListener("abort", fail));
    if (!isOnline) throw new Error("no network");
    return { difficulty } as Awaited<ReturnType<typeof getWordSnapPack>>;
  });
  const { result, rerender } = renderHook(
    (difficulty: Difficulty) => useWordSnapPack("kitchen", 1, difficulty),
    {
      initialProps: "" as Difficulty,
      wrapper: CacheForTests,
    },
  );
  await waitFor(() => expect(result.current.pack?.difficulty).toBe(""));

  rerender("easy");
  expect(result.current.pack).toBeUndefined();
  isOnline = false;
  rerender("hard");
  await waitFor(() => expect(result.current.failure).toBeTruthy());
  // One signal for each request, in order: "" had finished, "easy" was cancelled by the switch,
  // "hard" failed by itself.
  expect(given.map(({ aborted }) => aborted)).toEqual([false, true, false]);
  // The single warning belongs to "hard"; a cancelled request stays silent.
  expect(warn).toHaveBeenCalledTimes(1);

  isOnline = true;
  act(() => result.current.reload());
  await waitFor(() => expect(result.current.pack?.difficulty).toBe("hard"));
  expect(result.current.failure).toBeNull();
});
