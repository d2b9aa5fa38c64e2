const mockLog: { level: string; code: string }[] = [];
const mockUpdates = {
  isEnabled: true,
  isEmergencyLaunch: false,
  updateId: "u1",
  runtimeVersion: "1.0",
  readLog: jest.fn(async () => mockLog),
  clearLog: jest.fn(async () => {}),
};
const mockReportAutomaticError = jest.fn(async (_report: object) => {});
const mockCanSend = jest.fn(() => true);

jest.mock("@/platform/updates", () => ({ updates: mockUpdates }));
jest.mock("@/services/diagnostics/automaticErrorReporting", () => ({
  reportAutomaticError: mockReportAutomaticError,
}));
jest.mock("@/services/diagnostics/log", () => ({ recordDiagnostic: jest.fn() }));
jest.mock("@/services/diagnostics/reporting", () => ({ errorReporting: { canSend: mockCanSend } }));

/** A fresh process. */
function launch(entries: typeof mockLog, emergency = false) {
  jest.clearAllMocks();
  mockLog.splice(0, mockLog.length, ...entries);
  mockUpdates.isEmergencyLaunch = emergency;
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
  mockCanSend.mockReturnValueOnce(false);
  await run();
  expect(mockReportAutomaticError).not.toHaveBeenCalled();
  await run();
  await run();
  expect(mockReportAutomaticError).toHaveBeenCalledTimes(1);
  expect(mockReportAutomaticError.mock.calls[0]?.[0]).toMatchObject({
    errorCode: "OTA_UPDATE_FAILED",
    error: { message: "OTA update failed: AssetsFailedToLoad", code: "AssetsFailedToLoad" },
    context: { otaLogCodes: "AssetsFailedToLoad,UpdateFailedToLoad", failureCount: 3, runtimeVersion: "1.0" },
  });
  expect(mockUpdates.clearLog).toHaveBeenCalledTimes(1);
});

test("an emergency launch alone leaves the log as it is", async () => {
  await launch([{ level: "error", code: "None" }], true)();
  expect(mockReportAutomaticError.mock.calls.map(([report]) => report)).toEqual([
    expect.objectContaining({
      errorCode: "OTA_EMERGENCY_LAUNCH",
      context: { updateId: "u1", runtimeVersion: "1.0" },
    }),
  ]);
  expect(mockUpdates.clearLog).not.toHaveBeenCalled();
});
