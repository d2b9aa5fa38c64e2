// Checks how the debug log and the diagnostics log divide what they keep, how uncaught errors
// reach both, and how the debug log is bounded and exported. Both logs hold their state in their
// modules, so startApp loads them anew for each environment. Platform errors and environment are
// replaced there, and the test fires an uncaught error through the returned fail function.
jest.mock("@/platform/storage/files");

type DebugLog = typeof import("./debugLog") & typeof import("./log");

/** The app in an environment, with the handler of uncaught errors that the test may call. */
function startApp(appEnv: string) {
  // Has to come before the mocks and the require calls below. Otherwise entries, ids and the
  // capture flag of an earlier app would still be there.
  jest.resetModules();
  let onError: (error: unknown, isFatal: boolean) => void = () => {};
  const onUncaughtError = jest.fn((listener: typeof onError) => {
    onError = listener;
    return true;
  });
  // doMock is not hoisted, so it can use local values, but it affects only modules required after
  // it.
  jest.doMock("@/platform/errors", () => ({ onUncaughtError }));
  jest.doMock("@/platform/environment", () => ({
    APP_ENV: appEnv,
    IS_DEBUG_ENABLED: appEnv !== "production",
  }));
  // Both modules come from the same fresh registry, so what debugLog records shows up in this very
  // log module.
  const app: DebugLog = { ...require("./debugLog"), ...require("./log") };
  const { files }: typeof import("@/platform/storage/files") = require("@/platform/storage/files");
  // Looks up onError when called, so it reaches the listener that was registered after startApp
  // returned.
  return { app, files, onUncaughtError, fail: (error: unknown, isFatal = false) => onError(error, isFatal) };
}

const failedRequest = {
  method: "post",
  url: "https://host.test/words?q=chien",
  durationMs: 12,
  code: "ERR_NETWORK",
  message: "Network Error",
  responseBody: { text: "le chien" },
};

it("keeps a request's answer in the debug log alone, and in production keeps none", () => {
  const { app } = startApp("staging");
  app.recordApiError(failedRequest);
  const [entry] = app.getDebugLogEntries();
  expect(entry).toMatchObject({ source: "api", message: "ERR POST https://host.test/words?q=chien" });
  expect(entry?.detail).toContain("le chien");
  // Here the URL has lost its query, and the detail lacks both the body and the error's message.
  expect(app.getRecentDiagnosticEntries()[0]).toMatchObject({
    category: "error",
    event: "api",
    data: {
      message: "ERR POST https://host.test/words",
      detail: { method: "POST", code: "ERR_NETWORK", durationMs: 12 },
    },
  });
  expect(JSON.stringify(app.getRecentDiagnosticEntries())).not.toContain("chien");

  // Production drops the debug entry but still records the diagnostic one.
  const production = startApp("production").app;
  production.recordApiError(failedRequest);
  expect(production.getDebugLogEntries()).toEqual([]);
  expect(production.getRecentDiagnosticEntries()[0]).toMatchObject({ event: "api" });
});

it("takes errors that nothing caught, once, and writes down at once what ends the app", async () => {
  const { app, files, onUncaughtError, fail } = startApp("staging");
  app.ensureGlobalErrorCapture();
  app.ensureGlobalErrorCapture();
  expect(onUncaughtError).toHaveBeenCalledTimes(1);
  fail(Object.assign(new Error("broken"), { stack: "at start" }), true);
  // Recorded after the flush and not fatal, so it does not ask for a write of its own.
  fail("only a text");
  expect(app.getDebugLogEntries()).toMatchObject([
    { id: 2, source: "global", message: "only a text" },
    { id: 1, source: "global-fatal", message: "broken", detail: "at start" },
  ]);
  // Lets the pending promise callbacks of the write run before the file is read.
  await new Promise(setImmediate);
  const written = await files.readText("documents/diagnostics/app-diagnostics.log");
  expect(written).toContain("global-fatal");
  expect(written).not.toContain("only a text");
});

it("holds the newest 300 and writes them down oldest first", () => {
  // Stands the clock still, so that the exported times can be compared as text.
  jest.useFakeTimers({ now: Date.parse("2026-01-05T08:30:00.123Z") });
  const { app } = startApp("staging");
  const onChange = jest.fn();
  app.subscribeDebugLog(onChange);
  const circular: Record<string, unknown> = {};
  // JSON.stringify throws on a cycle, which forces the fallback to String and gives "[object
  // Object]".
  circular.self = circular;
  for (let count = 1; count <= 301; count++) app.recordDebugLog({ source: "api", message: count });
  // Entry 1 has been pushed out, which leaves 301 down to 2.
  expect(app.getDebugLogEntries().map(({ id }) => id)).toEqual(
    Array.from({ length: 300 }, (_, i) => 301 - i),
  );

  app.clearDebugLog();
  expect(app.formatDebugLogForExport()).toBe("");
  app.recordDebugLog({ source: "api", message: "x".repeat(600), detail: circular });
  app.recordDebugLog({ source: "api", message: "second", level: "warn" });
  expect(app.formatDebugLogForExport()).toBe(
    `[2026-01-05T08:30:00.123Z] (error/api) ${"x".repeat(500)}\n[object Object]\n\n` +
      "[2026-01-05T08:30:00.123Z] (warn/api) second",
  );
  // 301 records, one clearing and two more records make 304 calls.
  expect(onChange).toHaveBeenCalledTimes(304);
  jest.useRealTimers();
});
