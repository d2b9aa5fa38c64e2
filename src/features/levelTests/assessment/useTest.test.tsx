/*
 * Runs the `useTest` hook against a scripted server and checks which step it shows, which error
 * text it sets and what it sends. `openTest` sets up the server, a fresh query client and the
 * rendered hook; each test then drives the hook inside `act` and waits for the state that follows.
 * The cases cover a late answer for a past report, refused starts, unusable test content, and a
 * whole run with a failed and an empty submission.
 */
import { QueryClient, QueryClientProvider } from "@tanstack/react-query";
import { act, renderHook, waitFor } from "@testing-library/react-native";
import type { ReactNode } from "react";
import { type ScriptedAnswer, scriptServer } from "@/data/scriptedServer";
import { startReadingAssessment, submitReadingAssessment } from "./api";
import { useTest } from "./useTest";

const stage = (number: number) => ({
  sessionId: "new",
  stage: number,
  kind: "ctest",
  gapCount: 1,
  segments: [{ text: "I " }, { gap: { index: 0, prefix: "dr", blankLen: 3 } }],
});
const report = { band: "b1" };

/**
 * `answer` gets the call without its common path, such as "GET sessions/old", and may return a
 * promise to hold a response back. `sent` gathers the requests for later checks.
 */
function openTest(answer: (call: string) => ScriptedAnswer | "offline" | Promise<ScriptedAnswer>) {
  for (const method of ["log", "warn"] as const) jest.spyOn(console, method).mockImplementation(() => {});
  const sent = scriptServer(({ call }) => answer(call.replace("/front/assessment/v1/", "")));
  const client = new QueryClient();
  const wrapper = ({ children }: { children: ReactNode }) => (
    <QueryClientProvider client={client}>{children}</QueryClientProvider>
  );
  const { result } = renderHook(() => useTest("reading", startReadingAssessment), { wrapper });
  // Reads `result.current` at each call: a `submit` kept from the first render would still see the
  // intro step and return without sending.
  const submit = () =>
    result.current.submit((headers) =>
      submitReadingAssessment({ sessionId: "new", gapAnswers: [""] }, headers),
    );
  return { sent, result, submit };
}

test("two taps start one test, and a past report that comes late does not replace it", async () => {
  let showPast = (_: ScriptedAnswer) => {};
  const past = new Promise<ScriptedAnswer>((resolve) => {
    showPast = resolve;
  });
  const { sent, result } = openTest((call) => (call === "GET sessions/old" ? past : { data: stage(1) }));
  // `openPast` takes visit 1, the two starts raise the counter to 2 and 3, and showing the stage
  // makes it 4. The late report still holds 1, so it is dropped.
  act(() => {
    void result.current.openPast("old");
    result.current.start();
    result.current.start();
  });
  await waitFor(() => expect(result.current.step).toMatchObject({ at: "stage", stage: stage(1) }));
  await act(async () => showPast({ data: { status: "completed", result: report } }));
  expect(result.current.step.at).toBe("stage");
  expect(sent.filter(({ call }) => call.startsWith("POST"))).toHaveLength(1);
});

// The quota code wins over the server's message, another code lets the message through, and a body
// that is no object with a message falls back to the generic text.
test.each([
  { refusal: { code: "QUOTA_EXCEEDED", message: "429" }, read: "Tested today — come back tomorrow" },
  { refusal: { errorCode: "BUSY", message: "We are tidying up." }, read: "We are tidying up." },
  { refusal: "<html>", read: "Something went wrong. Please try again." },
])("a start that is refused says: $read", async ({ refusal, read }) => {
  const { result } = openTest(() => ({ status: 429, data: refusal }));
  act(() => result.current.start());
  await waitFor(() => expect(result.current.error).toBe(read));
  expect(result.current.step.at).toBe("intro");
});

test.each([
  { kind: "ctest", gapCount: 2, segments: [{ text: "Nothing to fill in." }] },
  { kind: "passage", passageText: "", questions: [{ q: "Why?", options: ["So", "Thus"] }] },
])("a test without its text does not begin: %j", async (part) => {
  const { result } = openTest(() => ({ data: { ...part, sessionId: "new", stage: 1 } }));
  act(() => result.current.start());
  await waitFor(() => expect(result.current.error).toBe("Something went wrong. Please try again."));
  expect(result.current.step.at).toBe("intro");
});

test("a part counts once, however often it is sent, and the next one by itself", async () => {
  // Taken one per request: the start, a lost submission, its repeat, an empty answer, then the
  // report. Once the list is used up, a further request gets a 500.
  const answers: (ScriptedAnswer | "offline")[] = [
    { data: stage(1) },
    "offline",
    { data: { next: stage(2) } },
    { data: null },
    { data: { done: true, report } },
  ];
  const { sent, result, submit } = openTest(() => answers.shift() ?? { status: 500 });
  act(() => result.current.start());
  await waitFor(() => expect(result.current.step.at).toBe("stage"));

  act(submit);
  await waitFor(() => expect(result.current.error).not.toBe(""));
  act(submit);
  await waitFor(() => expect(result.current.step).toMatchObject({ stage: { stage: 2 } }));
  expect(result.current.error).toBe("");
  // An answer that says nothing leaves the learner where they are.
  act(submit);
  // This wait means something only because the error was empty just before; an old one would
  // satisfy it at once.
  await waitFor(() => expect(result.current.error).not.toBe(""));
  act(submit);
  await waitFor(() => expect(result.current.step).toMatchObject({ at: "report", isPast: false, report }));

  // Skips the start request. The repeat for stage 1 must carry the same key, and stage 2 a new
  // one.
  const [, first, again, second] = sent.map(({ headers }) => headers["Idempotency-Key"]);
  expect(again).toBe(first);
  expect(second).not.toBe(first);
});
