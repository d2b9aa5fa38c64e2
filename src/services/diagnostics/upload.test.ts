/*
 * Tests the upload against a fake HTTP client. `receive` binds a poster that opens the form, notes
 * what it was sent and then answers or rejects as the test wants. The tests compare those notes
 * with the newest log event and look into the export folder, so that request, log and cleanup are
 * seen together. Device facts are mocked with fixed values, which lets the form fields be compared
 * literally.
 */
import { files } from "@/platform/storage/files";
import { getRecentDiagnosticEntries, recordDiagnostic } from "./log";
import { shareVoiceDebugLog } from "./sharing";
import { bindDiagnosticsUpload, uploadDiagnosticsReport } from "./upload";

jest.mock("@/platform/storage/files");
// The web variant puts a real File into the form, whose name and text `receive` can read.
jest.mock("@/platform/storage/formFile", () => jest.requireActual("@/platform/storage/formFile.web"));
jest.mock("@/platform/device", () => ({
  deviceFacts: () => ({ appVersion: "1.0.13", versionCode: 179, platformVersion: "34", model: "Pad 6" }),
  formattingLocale: () => "zh-CN",
  deviceTimeZone: () => "Asia/Shanghai",
}));
jest.mock("@/platform/outside/share", () => ({ shareFile: jest.fn() }));

const answer = { reportId: "r-1", publicUrl: "https://host.test/r/1", sizeBytes: 9 };

/** What the server was sent. */
function receive(reply: () => Promise<typeof answer>) {
  const received: { path: string; timeout: number; text: string; fields: Record<string, unknown> }[] = [];
  bindDiagnosticsUpload(async (path, form, { timeout }) => {
    const file = form.get("file") as unknown as File;
    const fields: Record<string, unknown> = {};
    form.forEach((value, name) => {
      fields[name] = typeof value === "string" ? value : (value as File).name;
    });
    // Noted before the reply, so a rejected post is noted as well, and read while the upload still
    // holds its file.
    received.push({ path, timeout, text: await file.text(), fields });
    return reply();
  });
  return received;
}

/**
 * The recent entries start with the newest.
 */
const lastEvent = () => getRecentDiagnosticEntries()[0];

it("sends the log as a form and leaves no file behind", async () => {
  const received = receive(async () => answer);
  recordDiagnostic("app", "before_the_upload");
  expect(await uploadDiagnosticsReport()).toBe(answer);
  await uploadDiagnosticsReport({ trigger: "crash", content: "the log", errorCode: "APP_CRASHED_LAST_RUN" });

  const [manual, crash] = received;
  expect(manual).toMatchObject({ path: "/front/diagnostics/v1/reports", timeout: 60_000 });
  expect(manual?.text).toContain("before_the_upload");
  // The comparison is exact: without an event id or error code those fields must be missing, and
  // the number 179 arrives as text.
  expect(manual?.fields).toEqual({
    file: expect.stringMatching(/^selvano-diagnostics-manual-\d{4}-\d\d-\d\dT\d\d-\d\d-\d\d-\d{3}Z\.log$/),
    appVersion: "1.0.13",
    buildNumber: "179",
    appEnv: "staging",
    platform: "android",
    osVersion: "34",
    deviceModel: "Pad 6",
    appSessionId: expect.stringMatching(/^app-/),
    captureMode: "detailed",
    trigger: "manual",
  });
  // A crash takes the automatic path, and the given content replaces the built log.
  expect(crash).toMatchObject({
    path: "/front/diagnostics/v1/reports/auto",
    text: "the log",
    fields: { trigger: "crash", errorCode: "APP_CRASHED_LAST_RUN" },
  });
  expect(lastEvent()).toMatchObject({ event: "diagnostics_upload_succeeded", data: { reportId: "r-1" } });
  expect(await files.list("cache/debug-export")).toEqual([]);
});

it("passes a failure on, records it and leaves no file behind", async () => {
  const failure = new Error("Network Error");
  receive(() => Promise.reject(failure));
  // The very same error object must come out, not a wrapped one.
  await expect(uploadDiagnosticsReport()).rejects.toBe(failure);
  expect(lastEvent()).toMatchObject({ level: "error", event: "diagnostics_upload_failed" });
  expect(await files.list("cache/debug-export")).toEqual([]);
});

it("has no voice log to share before there was a call", async () => {
  expect(await shareVoiceDebugLog()).toBe(false);
});
