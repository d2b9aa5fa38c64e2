/*
 * Runs the enrolment hook against a scripted server and checks what it sends, shows and opens in
 * each mode. Every case goes through one helper, which lays the case's answers over a set of good
 * ones, enrols twice at once and hands back the host's callbacks with the calls that were sent.
 * Alerts, navigation and error reports are mocks, but the active lexicon store is the real one and
 * is cleared before each test.
 */
import { QueryClient, QueryClientProvider } from "@tanstack/react-query";
import { act, renderHook } from "@testing-library/react-native";
import type { ReactNode } from "react";
import { type ScriptedAnswer, scriptServer } from "@/data/scriptedServer";
import { useActiveLexiconStore } from "@/features/words/activeLexicon";
import { showAlert } from "@/platform/alerts";
import { reportAutomaticError } from "@/services/diagnostics/automaticErrorReporting";
import { type EnrollMode, useEnrollLexicon } from "./useEnrollLexicon";

/**
 * The name has to begin with "mock": jest lifts the factories below above the imports and refuses
 * them outer variables with other names.
 */
const mockNavigate = jest.fn();
jest.mock("@react-navigation/native", () => ({
  ...jest.requireActual("@react-navigation/native"),
  // The screen counts as focused throughout; otherwise the hook would hold back its alerts and the
  // jump to the review.
  useNavigation: () => ({ isFocused: () => true, navigate: mockNavigate }),
}));
jest.mock("@/platform/alerts", () => ({ showAlert: jest.fn() }));
jest.mock("@/services/diagnostics/automaticErrorReporting", () => ({
  captureAutomaticErrorContext: () => ({}),
  reportAutomaticError: jest.fn(async () => {}),
}));

/**
 * Code 0 is success, and the cases with code 9 are refusals.
 */
const answered = (data?: unknown, code = 0, message = ""): ScriptedAnswer => ({
  data: { code, message, data },
});
const CAP_REACHED = "You've reached today's new-word limit. Come back tomorrow.";
const NO_WORDS = "No new words available to learn right now.";
const FAILED = "Could not start learning. Please try again.";

const UPDATE = "POST /user/lexicons/update";
const RELEASE = "POST /front/lexicon/v1/release-new-words";
const REVIEW = "GET /vocabulary/review-content";
const OPTION = { lexicon_id: 7, code: "travel", name: "On the Road" };

let client: QueryClient;
beforeEach(() => {
  jest.clearAllMocks();
  for (const method of ["log", "warn", "error"] as const) {
    jest.spyOn(console, method).mockImplementation(() => {});
  }
  // The store outlives a test, and a lexicon left in it would spoil the check that none was set.
  useActiveLexiconStore.getState().clearActiveLexicon();
  client = new QueryClient({ defaultOptions: { queries: { retry: false } } });
});
afterEach(() => client.clear());

async function enroll(mode: EnrollMode, answers: Record<string, ScriptedAnswer> = {}) {
  const known: Record<string, ScriptedAnswer> = {
    "GET /lexicons/review-options": answered({ lexicons: [OPTION] }),
    "GET /lexicons": answered({ list: [{ id: 7, code: "travel", owner_type: "system" }] }),
    "GET /user/lexicons": answered({ list: [{ lexicon_id: 7, color: "#F59E0B" }] }),
    [RELEASE]: { data: { released_count: 3, remaining_cap: -2, unreleased_count: 90 } },
    [REVIEW]: answered({ task_id: 5, total_words: 12 }),
    ...answers,
  };
  // A call that is not listed succeeds without data, which is how the update itself is answered.
  const sent = scriptServer(({ call }) => known[call] ?? answered());
  const host = {
    resolveFallbackIdentity: () => ({ code: "known-here", isPlatformLexicon: true }),
    onActivated: jest.fn(),
    onCloseSheet: jest.fn(),
  };
  const wrapper = ({ children }: { children: ReactNode }) => (
    <QueryClientProvider client={client}>{children}</QueryClientProvider>
  );
  const { result } = renderHook(() => useEnrollLexicon(host), { wrapper });
  const request = { lexiconId: 7, name: "On the Road", color: "", dailyLimit: 15, mode };
  await act(async () => {
    // Both calls come from one render, so loadingId is still null for the second; what turns it
    // away is the ref that the first sets before its first await.
    const first = result.current.enroll(request);
    // Whoever taps twice enrols once.
    await result.current.enroll(request);
    await first;
  });
  expect(result.current.loadingId).toBeNull();
  return {
    host,
    calls: sent.map(({ call }) => call),
    update: sent.find(({ call }) => call === UPDATE)?.body,
  };
}

/**
 * The 15 is the request's daily limit. "add" sends these settings alone; the other modes send the
 * two below as well.
 */
const lit = { lexicon_id: 7, enabled: true, highlight_enabled: true, daily_new_word_limit: 15 };
const learned = { ...lit, review_enabled: true, checkin_enabled: true };

test.each([
  ["add", lit],
  ["enable", learned],
] as const)("%s turns the lexicon on and stops there", async (mode, update) => {
  const sent = await enroll(mode);
  expect(sent.update).toEqual({ list: [update] });
  expect(sent.calls.filter((call) => call === UPDATE)).toHaveLength(1);
  expect(sent.calls).not.toContain(RELEASE);
  expect(showAlert).not.toHaveBeenCalled();
});

// The lexicon is on before the release is asked for, so onActivated is called in all four cases,
// even after the 503. A missing count reads as 0; then a failure is told before a reached cap, and
// that before a lack of words.
test.each([
  ["three words", { data: { releasedCount: 3 } }, undefined],
  ["none for today", { data: { capReached: true } }, CAP_REACHED],
  ["none at all", { data: {} }, NO_WORDS],
  ["a failure", { status: 503 }, FAILED],
])("a lexicon that is activated tells of %s", async (_, release, message) => {
  const { host, update } = await enroll("activate", { [RELEASE]: release });
  expect(update).toEqual({ list: [learned] });
  expect(host.onActivated).toHaveBeenCalledTimes(1);
  expect(jest.mocked(showAlert).mock.calls).toEqual(message ? [["Error", message]] : []);
});

test("a review starts in the lexicon that was chosen", async () => {
  const { host } = await enroll("start");
  expect(useActiveLexiconStore.getState()).toMatchObject({
    lexiconId: 7,
    lexiconCode: "travel",
    color: "#F59E0B",
    isPlatformLexicon: true,
  });
  expect(host.onCloseSheet).toHaveBeenCalledTimes(1);
  // The server's task 5 travels as the text "5", and its remaining cap of -2 is raised to 0.
  expect(mockNavigate.mock.calls).toEqual([
    [
      "ReviewSession",
      expect.objectContaining({
        taskId: "5",
        totalWords: 12,
        lexiconCode: "travel",
        unreleasedCount: 90,
        remainingCap: 0,
      }),
    ],
  ]);
});

test("known words are reviewed even when no new ones come, and a lexicon unknown to the server keeps its name", async () => {
  await enroll("start", {
    [RELEASE]: { status: 503 },
    "GET /lexicons/review-options": answered({ lexicons: [] }),
  });
  // Without a review option the store is left as it was, and the code comes from the host instead.
  expect(useActiveLexiconStore.getState().lexiconId).toBeNull();
  expect(mockNavigate).toHaveBeenCalledWith(
    "ReviewSession",
    expect.objectContaining({ lexiconCode: "known-here", isPlatformLexicon: true, remainingCap: 0 }),
  );
  expect(reportAutomaticError).toHaveBeenCalledWith(
    expect.objectContaining({ errorCode: "LEXICON_RELEASE_FAILED" }),
  );
});

test.each([
  ["nothing is there to review", answered({ task_id: 5 }), NO_WORDS],
  ["the server refuses with a reason", answered(undefined, 9, "Come back at noon."), "Come back at noon."],
  ["the server refuses without one", answered(undefined, 9), "Action Failed"],
])("no review starts when %s", async (_, review, message) => {
  // An empty release is no failure, so the first case gives NO_WORDS. There the sheet closes once
  // the task has come; after a refusal the hook's catch block closes it, hence once in each case.
  const { host } = await enroll("start", { [RELEASE]: { data: {} }, [REVIEW]: review });
  expect(mockNavigate).not.toHaveBeenCalled();
  expect(host.onCloseSheet).toHaveBeenCalledTimes(1);
  expect(jest.mocked(showAlert).mock.calls[0]?.slice(0, 2)).toEqual(["Error", message]);
});
