/*
 * Checks when the log of a crashed run is uploaded and when it is held back, with reporting, log
 * export and upload replaced by fakes. `startApp` loads the module afresh and hands out its
 * mutable state, so a test can change the user or the consent between calls. What happened is then
 * read from the calls to the fake upload, the skip reasons in the diagnostic log and the stored
 * counter.
 */
import type { DiagnosticsUploadRequest } from "./upload";

const KEY = "crash-diagnostic-upload:v1";
/**
 * The same day as the faked clock, so a counter stored under it counts as today's.
 */
const TODAY = "2026-01-05";

/** The first start after a run, with what that run left behind. */
function startApp({ crashed = true, text = "the log" as string | null } = {}) {
  // The module allows one attempt a run and remembers it in a variable; fresh modules make each
  // `startApp` a new run.
  jest.resetModules();
  const state = { user: "ann" as string | undefined, canSend: true };
  const upload = jest.fn(async (_request: DiagnosticsUploadRequest) => ({}));
  const listeners = new Set<() => void>();
  const withdraw = () => {
    // Changed before the listeners are called, because they ask `canSend` again.
    state.canSend = false;
    for (const listener of listeners) listener();
  };
  // `doMock` is not hoisted, so the fakes can use the variables above; it has to come before the
  // `require` calls below.
  jest.doMock("./reporting", () => ({
    crashedLastRun: () => crashed,
    crashClient: () => undefined,
    getReportingUser: () => state.user,
    errorReporting: {
      canSend: () => state.canSend,
      getState: () => ({ epoch: "epoch-1" }),
      subscribe(listener: () => void) {
        listeners.add(listener);
        return () => listeners.delete(listener);
      },
    },
  }));
  jest.doMock("./logExport", () => ({ buildCrashDiagnosticsText: async () => text }));
  jest.doMock("./upload", () => ({ uploadDiagnosticsReport: upload }));
  // Loaded after the reset, so that the test and the module under test share one store and one
  // log.
  const {
    keyValueStore,
  }: typeof import("@/platform/storage/keyValueStore") = require("@/platform/storage/keyValueStore");
  const { getRecentDiagnosticEntries }: typeof import("./log") = require("./log");
  const { uploadCrashDiagnosticsIfNeeded }: typeof import("./automaticErrorReporting") =
    require("./automaticErrorReporting");
  const skipped = () =>
    getRecentDiagnosticEntries()
      .filter(({ event }) => event === "crash_diagnostics_upload_skipped")
      .map(({ data }) => (data as { reason: string }).reason);
  return { state, withdraw, upload, skipped, keyValueStore, uploadCrashDiagnosticsIfNeeded };
}

beforeEach(() => jest.useFakeTimers({ now: Date.parse(`${TODAY}T12:00:00Z`) }));
afterEach(() => jest.useRealTimers());

it("sends a crashed run's log once, as soon as it may", async () => {
  const { state, upload, skipped, keyValueStore, uploadCrashDiagnosticsIfNeeded } = startApp();
  // Neither this call nor the next uses up the run's attempt: user and consent are checked before
  // it is marked as made.
  state.user = undefined;
  await uploadCrashDiagnosticsIfNeeded();
  state.user = "ann";
  state.canSend = false;
  await uploadCrashDiagnosticsIfNeeded();
  expect(upload).not.toHaveBeenCalled();

  state.canSend = true;
  // The first call marks the attempt before it waits for anything, so the second returns at once.
  await Promise.all([uploadCrashDiagnosticsIfNeeded(), uploadCrashDiagnosticsIfNeeded()]);
  expect(upload.mock.calls).toEqual([
    [expect.objectContaining({ trigger: "crash", content: "the log", errorCode: "APP_CRASHED_LAST_RUN" })],
  ]);
  expect(skipped()).toEqual([]);
  expect(await keyValueStore.getItem(KEY)).toBe(JSON.stringify({ day: TODAY, count: 1 }));
});

it("ends the upload when reports are switched off meanwhile", async () => {
  const { withdraw, upload, skipped, uploadCrashDiagnosticsIfNeeded } = startApp();
  // Stays pending until its signal aborts, like a request cut off on its way.
  upload.mockImplementation(
    ({ signal }) =>
      new Promise((_, reject) => signal?.addEventListener("abort", () => reject(signal.reason))),
  );
  const done = uploadCrashDiagnosticsIfNeeded();
  // Withdrawing before the upload has begun would find no listener to call, and the fake would
  // then never settle.
  while (upload.mock.calls.length === 0) await Promise.resolve();
  withdraw();
  await done;
  expect(skipped()).toEqual(["failed"]);
});

// The number is the count already stored for today; at 3 the limit of three is reached.
it.each([
  ["the run did not crash", { crashed: false }, 0, []],
  ["it was someone else's run", { text: null }, 0, ["owner_mismatch"]],
  ["three were sent today", {}, 3, ["daily_limit"]],
])("sends nothing when %s", async (_name, run, count, reasons) => {
  const { upload, skipped, keyValueStore, uploadCrashDiagnosticsIfNeeded } = startApp(run);
  await keyValueStore.setItem(KEY, JSON.stringify({ day: TODAY, count }));
  await uploadCrashDiagnosticsIfNeeded();
  expect(upload).not.toHaveBeenCalled();
  expect(skipped()).toEqual(reasons);
});

it("counts anew when the stored count cannot be read", async () => {
  const { upload, keyValueStore, uploadCrashDiagnosticsIfNeeded } = startApp();
  // JSON cut off in the middle: parsing throws, the count is taken as 0, and the upload stores 1.
  await keyValueStore.setItem(KEY, '{"day":');
  await uploadCrashDiagnosticsIfNeeded();
  expect(upload).toHaveBeenCalledTimes(1);
  expect(await keyValueStore.getItem(KEY)).toBe(JSON.stringify({ day: TODAY, count: 1 }));
});
