/*
 * Runs the wordbook API functions and the query hooks built on them against a scripted server,
 * which answers each request with a function and records what was sent. The first tests call the
 * API functions directly and check defaults, refusals, sent parameters and normalised bodies. The
 * later ones render hooks inside a provider and compare the recorded requests with the hook
 * results or the cache. All tests share one client variable that is refilled before each of them,
 * so no cached data passes from one test to the next.
 */
import { QueryClient, QueryClientProvider } from "@tanstack/react-query";
import { act, renderHook, waitFor } from "@testing-library/react-native";
import type { ReactNode } from "react";
import { queryKeys } from "@/data/queryKeys";
import { type ScriptedAnswer, scriptServer } from "@/data/scriptedServer";
import {
  getLexicons,
  getLexiconWords,
  getReviewOptions,
  normalizeReleaseNewWordsResult,
  releaseNewWords,
  startReviewContent,
} from "./lexiconApi";
import {
  useLexiconGrowthTrend,
  useLexiconWordList,
  useUpdateUserLexiconsMutation,
  useWordCounts,
} from "./lexiconQueries";

/**
 * Builds the envelope the API functions unwrap. Code 0 counts as success; another code, such as
 * the 4 used below, makes the call reject.
 */
const answered = (data?: unknown, code = 0): ScriptedAnswer => ({ data: { code, message: "", data } });

/**
 * The wrapper reads this variable when it renders, not when it is defined, so it picks up the
 * client made for the current test.
 */
let client: QueryClient;
const wrapper = ({ children }: { children: ReactNode }) => (
  <QueryClientProvider client={client}>{children}</QueryClientProvider>
);

beforeEach(() => {
  for (const method of ["log", "warn"] as const) jest.spyOn(console, method).mockImplementation(() => {});
  // With an infinite gcTime the client schedules no collection timers, which could otherwise
  // outlive the test and keep Jest waiting.
  client = new QueryClient({
    defaultOptions: {
      queries: { gcTime: Number.POSITIVE_INFINITY },
      mutations: { gcTime: Number.POSITIVE_INFINITY },
    },
  });
});

test("answers without lists read as empty ones, a refusal has a text", async () => {
  scriptServer(() => answered());
  expect(await getLexicons()).toEqual([]);
  expect(await getLexiconWords(7, { status: "learning", offset: 0, limit: 50 })).toEqual({
    total: 0,
    list: [],
  });
  // The message in this envelope is empty, so the error has to carry the call's own fallback text.
  scriptServer(() => answered(null, 4));
  await expect(getReviewOptions()).rejects.toThrow("Failed to load review options");
});

test("only what is chosen is sent along", async () => {
  // The GET calls get an envelope with a task id, while the release calls get a bare null body,
  // which must not make them throw.
  const sent = scriptServer(({ call }) =>
    call.startsWith("GET") ? answered({ task_id: 1 }) : { data: null },
  );
  await startReviewContent();
  // An empty session id and zeros for offset and size count as not chosen; only the wordbook id is
  // left in the query.
  await startReviewContent("", 0, 0, 7);
  await startReviewContent("review-1", 5, 5, 7);
  await releaseNewWords(7, 0);
  await releaseNewWords(7, 5);
  // The JSON round trip drops keys whose value is undefined, leaving just what would be written
  // out.
  const given = (query: unknown) => JSON.parse(JSON.stringify(query));
  expect(sent.slice(0, 3).map(({ query }) => given(query))).toEqual([
    {},
    { lexicon_id: 7 },
    { session_id: "review-1", batch_offset: 5, batch_size: 5, lexicon_id: 7 },
  ]);
  expect(sent.slice(3).map(({ body }) => body)).toEqual([{ lexiconId: 7 }, { lexiconId: 7, count: 5 }]);
});

/**
 * The complete result for an empty body. Each row below names only the fields that differ from it.
 */
const nothing = {
  requestedCount: 0,
  releasedCount: 0,
  dailyReleaseCap: 0,
  todayReleasedTotal: 0,
  remainingCap: 0,
  capReached: false,
  unreleasedCount: 0,
  words: [],
};

// In the second row "3" becomes 3, 1 becomes true, and "many", which is no number, falls back to
// 0. In the third the null entry is dropped from the list.
test.each([
  [null, {}],
  [
    { released_count: "3", cap_reached: 1, remainingCap: "many" },
    { releasedCount: 3, capReached: true },
  ],
  [{ words: [{ word_id: 4, word: "fog" }, null] }, { words: [{ wordId: 4, word: "fog" }] }],
])("the release %j is understood", (body, expected) => {
  expect(normalizeReleaseNewWordsResult(body)).toEqual({ ...nothing, ...expected });
});

test("a list of 120 words comes in three pages", async () => {
  const sent = scriptServer(({ query }) => {
    const { offset, limit } = query as { offset: number; limit: number };
    // Cuts the last page short: at offset 100 with a limit of 50, min(50, 120 - 100) leaves 20
    // words, w100 to w119.
    const list = Array.from({ length: Math.min(limit, 120 - offset) }, (_, at) => ({
      word: `w${offset + at}`,
    }));
    return answered({ total: 120, list });
  });
  const { result } = renderHook(() => useLexiconWordList(7, "learning", "alpha_asc"), { wrapper });
  await waitFor(() => expect(result.current.hasNextPage).toBe(true));
  await act(() => result.current.fetchNextPage());
  await act(() => result.current.fetchNextPage());
  await waitFor(() => expect(result.current.hasNextPage).toBe(false));
  expect(sent.map(({ query }) => (query as { offset: number }).offset)).toEqual([0, 50, 100]);
});

test("the learner's own words are counted apart from those of the other wordbooks", async () => {
  // The total is the length of the status name, so each count shows which status was asked for: 8
  // for "learning", "mastered" and "familiar", 11 for "not_started".
  const sent = scriptServer(({ query }) => answered({ total: (query as { status: string }).status.length }));
  const { result } = renderHook(() => [useWordCounts(1, true), useWordCounts(7, false)], { wrapper });
  await waitFor(() => expect(result.current.every(({ isSuccess }) => isSuccess)).toBe(true));
  const counts = { learning: 8, mastered: 8, familiar: 8 };
  expect(result.current.map(({ data }) => data)).toEqual([
    { ...counts, not_started: 0 },
    { ...counts, not_started: 11 },
  ]);
  // The learner's own words take three requests. Their not_started is 0 without being asked for,
  // since an answer would have made it 11.
  expect(sent.filter(({ call }) => call === "GET /word/list")).toHaveLength(3);
  expect(sent.filter(({ query }) => (query as { limit: number }).limit === 0)).toHaveLength(4);
});

test("without a wordbook nothing is asked", async () => {
  const sent = scriptServer(() => answered());
  renderHook(
    () => [useWordCounts(null, true), useLexiconGrowthTrend(0), useLexiconWordList(null, "learning")],
    {
      wrapper,
    },
  );
  // Lets effects and pending promises run first; otherwise the empty list could merely mean that
  // nothing had started yet.
  await act(async () => {});
  expect(sent).toEqual([]);
});

test("changed settings refresh every wordbook and what texts light up, but not the learner's own words", async () => {
  scriptServer(() => answered());
  const keys = [
    queryKeys.lexicons.catalog(4),
    queryKeys.lexicons.wordCounts(7, 5),
    queryKeys.articles.learningWords("curated-1"),
    queryKeys.words.counts(5),
  ];
  // Invalidation marks only entries that are already in the cache, so each key needs some data
  // beforehand.
  for (const key of keys) client.setQueryData(key, {});
  const { result } = renderHook(useUpdateUserLexiconsMutation, { wrapper });
  await act(() => result.current.mutateAsync([{ lexicon_id: 7, enabled: true }]));
  expect(keys.map((key) => client.getQueryState(key)?.isInvalidated)).toEqual([true, true, true, false]);
});
