/*
 * Checks the path of a client failure: whether it counts as remote, whether it is reported, how it
 * is rewritten in fixed words with a dedup key, and how often the reporter captures it. The
 * failure helper builds a report that passes the filters, so a table row changes just the field it
 * is about. The last test moves its own clock by hand and counts calls of a mock capture.
 */
import { createClientFailureReporter } from "./clientFailureReporter";
import {
  type ClientFailure,
  clientFailureContext,
  clientFailureDedupKey,
  isRemoteFailure,
  prepareClientFailure,
  shouldReportClientFailure,
} from "./crashFilters";

const failure = (change: Partial<ClientFailure> = {}): ClientFailure => ({
  category: "learning",
  errorCode: "REVIEW_SAVE_FAILED",
  operation: "save_review",
  finalFailure: true,
  error: new Error("disk full"),
  ...change,
});

const causedBy = (cause: unknown) => Object.assign(new Error("wrapped"), { cause });
const named = (name: string) => Object.assign(new Error("x"), { name });

// The search covers the error and two causes. In the third row the server's mark sits on the
// fourth object of the chain, so it is not reached.
test.each([
  ["an answer of the server", { response: { status: 503 } }, true],
  ["a cause from the server", causedBy({ origin: "server" }), true],
  ["a cause three levels down", causedBy(causedBy(causedBy({ origin: "server" }))), false],
  ["a server code", { code: "AT_CAPACITY" }, true],
  ["an HTTP code", { errorCode: "HTTP_404" }, true],
  ["a redirect", { status: 302 }, false],
  ["nothing", null, false],
])("%s is remote: %s", (_what, error, remote) => {
  expect(isRemoteFailure(error)).toBe(remote);
});

// The trailing blank in the last row shows that messages are trimmed before they are matched.
// "Session replaced" is reported because a message is read as a code only when it consists of
// capitals and underscores.
test.each<[string, Partial<ClientFailure>, boolean]>([
  ["a broken device", {}, true],
  ["a failure without an error", { error: undefined }, true],
  ["one that is tried again", { finalFailure: false }, false],
  ["an expected one", { expected: true }, false],
  ["a code with a blank", { errorCode: "SAVE FAILED" }, false],
  ["the server's answer", { context: { httpStatus: 500 } }, false],
  ["a cancellation", { errorCode: "USER_CANCELLED" }, false],
  ["a refused permission", { errorCode: "MIC_PERMISSION_DENIED" }, false],
  ["stale work", { error: causedBy(named("StaleAsyncOperationError")) }, false],
  ["a code as the message", { error: new Error("SESSION_REPLACED") }, false],
  ["words that look like a code", { error: new Error("Session replaced") }, true],
  ["a refusal in words", { error: "Microphone permission denied " }, false],
])("%s is reported: %s", (_what, change, reported) => {
  expect(shouldReportClientFailure(failure(change))).toBe(reported);
});

test("a prepared failure speaks in fixed words and keeps only the frames of its stack", () => {
  // The second line of the message looks like no frame, so it must vanish with the first. The
  // query goes from the URL, yet the position 1:2 behind it has to stay.
  const error = Object.assign(new TypeError("Mei's diary"), {
    stack:
      "TypeError: Mei's diary\nsecond line of it\n    at save (https://a.example/app.js?k=1:1:2)\nrun@https://a.example/app.js:3:4",
  });
  const prepared = prepareClientFailure(failure({ error }));
  expect(prepared.error.stack).toBe(
    "TypeError: REVIEW_SAVE_FAILED\n    at save (https://a.example/app.js:1:2)\nrun@https://a.example/app.js:3:4",
  );
  expect(prepared.tags).toEqual({
    category: "learning",
    errorCode: "REVIEW_SAVE_FAILED",
    operation: "save_review",
    error_origin: "client",
  });
  // The two nulls stand for the component and the route, which this report lacks.
  expect(clientFailureDedupKey(prepared)).toBe(
    '[["{{ default }}","learning","REVIEW_SAVE_FAILED","save_review"],' +
      '["    at save (https://a.example/app.js:1:2)","run@https://a.example/app.js:3:4"],null,null]',
  );
});

test("the context keeps short facts, of the report first and of the error else", () => {
  const error = Object.assign(new Error("x"), { requestId: "r1", attempt: 2, phase: "p".repeat(257) });
  // NaN is not null, so it hides the error's attempt of 2 and is then dropped as not finite. The
  // phase of 257 characters is one too long, and userText is not among the listed keys.
  const context = { attempt: Number.NaN, route: "/review?word=love", online: false, userText: "love" };
  expect(clientFailureContext(failure({ error, context }))).toEqual({
    requestId: "r1",
    route: "/review",
    online: false,
  });
});

test("the reporter captures a failure once a minute and fifty a day", () => {
  const capture = jest.fn();
  let now = Date.UTC(2026, 0, 1);
  const report = createClientFailureReporter({ capture, now: () => now, online: () => false });
  const error = new Error("x");
  expect(report(failure({ error }))).toBe(true);
  // Another message with the same stack gives the same key, since the key holds frames and no
  // message.
  expect(report(failure({ error: Object.assign(new Error("y"), { stack: error.stack }) }))).toBe(false);
  expect(report(failure({ category: "api" }))).toBe(false);
  now += 60_000;
  // At exactly sixty seconds the repeat is still refused.
  expect(report(failure({ error }))).toBe(false);
  for (let index = 0; index < 60; index += 1) report(failure({ operation: `step_${index}` }));
  // The mock is not cleared in between, so the fifty include the capture from before the loop.
  expect(capture).toHaveBeenCalledTimes(50);
  now += 24 * 3_600_000;
  expect(report(failure())).toBe(true);
});
