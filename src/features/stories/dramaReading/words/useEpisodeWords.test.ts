/*
 * Checks that useEpisodeWords reports a failed request as a failure, not as an empty word list,
 * and that retry recovers from it. Each run breaks one of the two requests and then mends the
 * server.
 */
import { act, renderHook, waitFor } from "@testing-library/react-native";
import { CacheForTests } from "@/data/cacheForTests";
import { scriptServer } from "@/data/scriptedServer";
import { useEpisodeWords } from "./useEpisodeWords";

beforeEach(() => {
  for (const method of ["log", "warn"] as const) jest.spyOn(console, method).mockImplementation(() => {});
});

test.each(["lexicons", "vocab"])(
  "an episode whose %s did not come is not one without words",
  async (part) => {
    // The server script reads this flag on each call, so clearing it later lets the same script
    // answer the retry.
    let isBroken = true;
    scriptServer(({ call }) => {
      if (isBroken && call.endsWith(part)) return { status: 500 };
      return { data: { lexicons: [{ code: "cet4", name: "CET-4" }], vocab: [{ word: "rain" }] } };
    });
    const { result } = renderHook(() => useEpisodeWords("42", "en"), { wrapper: CacheForTests });
    await waitFor(() => expect(result.current.isLoading).toBe(false));
    // An empty array here would read as an episode without words, so undefined is expected.
    expect(result.current).toMatchObject({ words: undefined, hasFailed: true });

    isBroken = false;
    act(() => result.current.retry());
    await waitFor(() => expect(result.current.words).toHaveLength(1));
    expect(result.current.hasFailed).toBe(false);
  },
);
