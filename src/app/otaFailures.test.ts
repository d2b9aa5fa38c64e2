const log: { level: string; code: string }[] = [];
const updates = {
  isEnabled: true,
  isEmergencyLaunch: false,
  updateId: "u1",
  runtimeVersion: "1.0",
  readLog: jest.fn(async () => log),
  clearLog: jest.fn(async () => {}),
};
const reportAutomaticError = jest.fn(async (_report: object) => {});
const canSend = jest.fn(() => true);

jest.mock("@/platform/updates", () => ({ updates }));
jest.mock("@/services/diagnostics/automaticErrorReporting", () => ({ reportAutomaticError }));
jest.mock("@/services/diagnostics/log", () => ({ recordDiagnostic: jest.fn() }));
jest.mock("@/services/diagnostics/reporting", () => ({ errorReporting: { canSend } }));

/** A fresh process. */
function launch(entries: typeof log, emergency = false) {
  jest.clearAllMocks();
  log.splice(0, log.length, ...entries);
  updates.isEmergencyLaunch = emergency;
  let run = async () => {};
  jest.isolateModules(() => {
    run = require("./otaFailures").reportOtaFailuresOnce;
  });
  return run;
}

test("failed updates are told once, under their first code, and the log is emptied", async () => {
  const run = launch([
    { level: "error", code: "AssetsFailedToLoad" },
    { level: "error", code: "NoUpdatesAvailable" },
    { level: "info", code: "Unknown" },
    { level: "error", code: "AssetsFailedToLoad" },
    { level: "fatal", code: "UpdateFailedToLoad" },
  ]);
  canSend.mockReturnValueOnce(false);
  await run();
  expect(reportAutomaticError).not.toHaveBeenCalled();
  await run();
  await run();
  expect(reportAutomaticError).toHaveBeenCalledTimes(1);
  expect(reportAutomaticError.mock.calls[0]?.[0]).toMatchObject({
    errorCode: "OTA_UPDATE_FAILED",
    error: { message: "OTA update failed: AssetsFailedToLoad", code: "AssetsFailedToLoad" },
    context: { otaLogCodes: "AssetsFailedToLoad,UpdateFailedToLoad", failureCount: 3, runtimeVersion: "1.0" },
  });
  expect(updates.clearLog).toHaveBeenCalledTimes(1);
});

test("an emergency launch alone leaves the log as it is", async () => {
  await launch([{ level: "error", code: "None" }], true)();
  expect(reportAutomaticError.mock.calls.map(([report]) => report)).toEqual([
    expect.objectContaining({ errorCode: "OTA_EMERGENCY_LAUNCH", context: { updateId: "u1", runtimeVersion: "1.0" } }),
  ]);
  expect(updates.clearLog).not.toHaveBeenCalled();
});
