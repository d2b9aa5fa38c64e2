/*
 * Runs the automatic error reporter against mocked hooks and checks both what is sent and which
 * status is recorded. `setUp` builds a reporter around a context object that a test may change
 * between calls or from inside a hook, and `failure` supplies a complete report to vary. The
 * reporter goes from reservation to snapshot to capture to upload, so a mock that changes the
 * context in one step shows that the next check stops the report before the step after it.
 */
import {
  type AutomaticErrorReport,
  type AutomaticErrorReporterHooks,
  createAutomaticErrorReporter,
} from "./errorReporter";
import type { DiagnosticEntry } from "./log";

/**
 * One fixed moment serves as the clock and as the context's time, so expected timestamps can be
 * exact.
 */
const NOW = Date.parse("2026-01-05T12:00:00Z");

/**
 * `changes` replace hooks only in what the reporter receives. The returned `hooks` still hold the
 * default mocks, so a test that overrides one can't read its calls from there.
 */
function setUp(changes: Partial<AutomaticErrorReporterHooks> = {}) {
  const context = {
    userId: "ann" as string | undefined,
    accountSegmentId: "segment-1",
    reportingEpoch: "epoch-1",
    appSessionId: "app-1",
    capturedAt: NOW,
  };
  const hooks = {
    // A fresh copy on each call: a change to `context` shows the next time the reporter asks,
    // while an object already handed out keeps its old values.
    getContext: () => ({ ...context }),
    canSend: jest.fn(() => true),
    reserve: jest.fn<ReturnType<AutomaticErrorReporterHooks["reserve"]>, [AutomaticErrorReport]>(
      async () => ({
        allowed: true,
        attachment: true,
        reason: "allowed",
      }),
    ),
    buildSnapshot: jest.fn(async () => "snapshot é"),
    capture: jest.fn(() => "event-1"),
    // Reads the live context, so clearing `userId` in a test also switches the snapshot from the
    // upload to the event.
    canUploadSnapshot: () => context.userId !== undefined,
    uploadSnapshot: jest.fn(),
    captureLimitNotice: jest.fn(),
    recordStatus: jest.fn(),
    now: () => NOW,
  };
  // Reasons in the order they were recorded, which lets a test check the sequence as well as the
  // set.
  const statuses = () => hooks.recordStatus.mock.calls.map(([reason]) => reason);
  return { context, hooks, statuses, ...createAutomaticErrorReporter({ ...hooks, ...changes }) };
}

/**
 * Each call makes a new error object, so two reports count as duplicates only when a test passes
 * the same `error` to both.
 */
const failure = (changes: Partial<AutomaticErrorReport> = {}): AutomaticErrorReport => ({
  category: "voice",
  errorCode: "START_FAILED",
  operation: "start_call",
  screen: "Voice",
  error: new TypeError("anna@example.com could not start"),
  finalFailure: true,
  ...changes,
});

it("sends fixed words, where it happened and what it belongs to, never the failure's own message", async () => {
  const { hooks, statuses, reportAutomaticError } = setUp();
  const error = Object.assign(new TypeError("anna@example.com could not start"), { code: "E_START" });
  // The message fills two lines here and the frame's address carries a query. The expected stack
  // keeps neither: a new first line made of fixed words, then the frame with its line and column.
  error.stack =
    "TypeError: anna@example.com could not start\nanna@example.com, again\n    at start (https://host.test/app.js?key=1:7:9)";
  // Of these four fields, `password` must disappear and `route` must lose what follows the
  // question mark.
  const context = { requestId: "r-1", route: "/call?to=anna", password: "x", source: "hero" };
  expect(await reportAutomaticError(failure({ error, context }))).toBe("event-1");

  // `attachmentBytes` counts UTF-8 bytes: "snapshot " has 9 and "é" takes 2, which gives 11 for 10
  // characters. `attachment` is undefined because the signed-in user's snapshot takes the upload
  // instead.
  expect(hooks.capture).toHaveBeenCalledWith({
    error: expect.objectContaining({
      name: "AutomaticError",
      message: "START_FAILED",
      stack: "AutomaticError: START_FAILED\n    at start (https://host.test/app.js:7:9)",
    }),
    userId: "ann",
    tags: {
      category: "voice",
      errorCode: "START_FAILED",
      operation: "start_call",
      screen: "Voice",
      originalErrorName: "TypeError",
      originalErrorCode: "E_START",
    },
    context: {
      requestId: "r-1",
      route: "/call",
      source: "hero",
      appSessionId: "app-1",
      accountSegmentId: "segment-1",
      capturedAt: NOW,
      attachmentStatus: "uploading_to_backend",
      attachmentBytes: 11,
    },
    attachment: undefined,
    breadcrumbs: [],
    fingerprint: ["{{ default }}", "voice", "START_FAILED", "start_call"],
  });
  // The upload carries the id that `capture` returned, so it can only follow the capture.
  expect(hooks.uploadSnapshot).toHaveBeenCalledWith({
    snapshot: "snapshot é",
    eventId: "event-1",
    errorCode: "START_FAILED",
  });
  expect(statuses()).toEqual(["captured"]);
});

it("attaches the snapshot to the event when nobody is signed in", async () => {
  const { context, hooks, reportAutomaticError } = setUp();
  // Without a user `canUploadSnapshot` gives false, which leaves the event itself to carry the
  // snapshot.
  context.userId = undefined;
  await reportAutomaticError(failure());
  expect(hooks.capture).toHaveBeenCalledWith(
    expect.objectContaining({
      attachment: "snapshot é",
      context: expect.objectContaining({ attachmentStatus: "attached" }),
    }),
  );
  expect(hooks.uploadSnapshot).not.toHaveBeenCalled();
});

it("sends nothing once the account or the consent is another one, at whatever moment that happens", async () => {
  const { context, hooks, statuses, captureAutomaticErrorContext, reportAutomaticError } = setUp();
  // Taken while "ann" is signed in and spread into a report further down, after the account has
  // changed.
  const begun = captureAutomaticErrorContext();
  // Used up by the next report's first validity check; later checks get true again.
  hooks.canSend.mockReturnValueOnce(false);
  await reportAutomaticError(failure());
  // The report still names "ann" while the current context says "ben", so it must stop before
  // anything is reserved.
  context.userId = "ben";
  await reportAutomaticError(failure(begun));
  expect(hooks.reserve).not.toHaveBeenCalled();

  // The account segment changes while the reservation is awaited. The check right after it must
  // stop the report before a snapshot is built.
  hooks.reserve.mockImplementationOnce(async () => {
    context.accountSegmentId = "segment-2";
    return { allowed: true, attachment: true, reason: "allowed" };
  });
  await reportAutomaticError(failure());
  expect(hooks.buildSnapshot).not.toHaveBeenCalled();

  // Here the consent changes during the snapshot, the last wait before the capture.
  hooks.buildSnapshot.mockImplementationOnce(async () => {
    context.reportingEpoch = "epoch-2";
    return "snapshot";
  });
  await reportAutomaticError(failure());
  expect(hooks.capture).not.toHaveBeenCalled();
  // One for each of the four reports above, whichever check stopped it.
  expect(statuses()).toEqual(Array(4).fill("stale_context"));
});

it("sends one error object once, and not what the budget or the filter refuses", async () => {
  const { hooks, statuses, reportAutomaticError } = setUp();
  const error = new Error("once");
  // The first call marks the error before its first wait, so the second finds the mark even though
  // neither has finished.
  await Promise.all([reportAutomaticError(failure({ error })), reportAutomaticError(failure({ error }))]);
  // Refused by the filter, which comes before the reservation, so `reserve` stays at one call.
  await reportAutomaticError(failure({ expected: true }));
  expect(hooks.reserve).toHaveBeenCalledTimes(1);
  hooks.reserve.mockResolvedValueOnce({
    allowed: false,
    attachment: false,
    reason: "daily_limit",
    firstDailyLimit: true,
  });
  await reportAutomaticError(failure());
  expect(hooks.capture).toHaveBeenCalledTimes(1);
  expect(hooks.captureLimitNotice).toHaveBeenCalledTimes(1);
  // Sorted because the duplicate ends without waiting and is recorded before the first report is
  // captured.
  expect(statuses().sort()).toEqual(["captured", "daily_limit", "duplicate", "filtered"]);
});

// Each row breaks the snapshot in another way. The third has 600,000 characters but 1,200,000
// bytes, as "é" takes two, and size is judged in bytes. In the last the reservation refuses the
// attachment, so no snapshot is begun.
it.each<[string, Partial<AutomaticErrorReporterHooks>]>([
  ["timeout", { buildSnapshot: () => new Promise(() => {}), preparationTimeoutMs: 5, now: Date.now }],
  ["failed", { buildSnapshot: () => Promise.reject(new Error("no file")) }],
  ["oversized", { buildSnapshot: async () => "é".repeat(600_000) }],
  [
    "budget_exhausted",
    { reserve: async () => ({ allowed: true, attachment: false, reason: "attachment_limit" }) },
  ],
])("sends the event without a snapshot: %s", async (attachmentStatus, changes) => {
  const { hooks, reportAutomaticError } = setUp(changes);
  expect(await reportAutomaticError(failure())).toBe("event-1");
  expect(hooks.capture).toHaveBeenCalledWith(
    expect.objectContaining({
      attachment: undefined,
      context: expect.objectContaining({ attachmentStatus, attachmentBytes: 0 }),
    }),
  );
});

it("adds the oldest twenty steps of the last quarter of an hour", async () => {
  // The age in seconds gives both the time and the name, so "s5" happened five seconds before
  // `NOW`.
  const entry = (secondsAgo: number, changes: Partial<DiagnosticEntry> = {}): DiagnosticEntry => ({
    ts: new Date(NOW - secondsAgo * 1000).toISOString(),
    seq: 1,
    level: "info",
    category: "app",
    event: `s${secondsAgo}`,
    appSessionId: "app-1",
    accountSegmentId: "segment-1",
    ...changes,
  });
  // The last three entries must be left out: one belongs to another account segment, one has free
  // text for its event, and one is 901 seconds old, a second past the quarter of an hour.
  const newestFirst = [
    ...Array.from({ length: 25 }, (_, index) => entry(index)),
    entry(30, { accountSegmentId: "segment-0" }),
    entry(31, { event: "free text" }),
    entry(901),
  ];
  const { hooks, reportAutomaticError } = setUp({ getRecentEntries: () => newestFirst });
  await reportAutomaticError(failure());
  // Breadcrumb times are in seconds, while `NOW` is in milliseconds.
  const breadcrumbs = Array.from({ length: 20 }, (_, index) => ({
    category: "app",
    message: `s${index + 5}`,
    timestamp: NOW / 1000 - index - 5,
  }));
  expect(hooks.capture).toHaveBeenCalledWith(expect.objectContaining({ breadcrumbs }));
});

it("never fails its caller", async () => {
  const broken = () => {
    throw new Error("gone");
  };
  const { statuses, reportAutomaticError } = setUp({ uploadSnapshot: broken, getRecentEntries: broken });
  expect(await reportAutomaticError(failure())).toBe("event-1");
  // The breadcrumbs fail while the event is being built and the upload fails after the capture.
  // The report's own status comes last, and neither failure costs the caller the event's id.
  expect(statuses()).toEqual(["breadcrumbs_failed", "upload_failed", "captured"]);

  // With no context at all, capturing one gives empty ids instead of throwing, and a report ends
  // as `reporter_failed`.
  const withoutContext = setUp({ getContext: broken });
  expect(withoutContext.captureAutomaticErrorContext()).toMatchObject({ accountSegmentId: "" });
  expect(await withoutContext.reportAutomaticError(failure())).toBeUndefined();
  expect(withoutContext.statuses()).toEqual(["reporter_failed"]);
});
