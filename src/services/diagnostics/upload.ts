/*
 * Sends a diagnostics log to the server as a multipart form. `uploadDiagnosticsReport` takes the
 * given content or builds it from the log, lends it to the post as a file, and records the request
 * and its outcome in the log. The HTTP client is module state: until `bindDiagnosticsUpload` has
 * been called, each upload that gets as far as the post rejects.
 */
import type { FilePath } from "@/platform/storage/files";
import { formFile } from "@/platform/storage/formFile";
import { withUploadFile } from "./exportedCopies";
import { getAppDiagnosticContext, recordDiagnostic, recordDiagnosticError } from "./log";
import { buildDiagnosticsExportText } from "./logExport";
import { fileStamp } from "./logFiles";

const MANUAL_PATH = "/front/diagnostics/v1/reports";
const AUTOMATIC_PATH = "/front/diagnostics/v1/reports/auto";
/**
 * Limits only the text built here; content given by the caller is sent as it is.
 */
const MAX_UPLOAD_BYTES = 9 * 1024 * 1024;
const UPLOAD_TIMEOUT_MS = 60_000;

type UploadTrigger = "manual" | "auto" | "crash";

export interface DiagnosticsUploadRequest {
  trigger?: UploadTrigger;
  /** The newest part of the log when absent. */
  content?: string;
  sentryEventId?: string;
  errorCode?: string;
  /** Ends the upload, wherever it is. */
  signal?: AbortSignal;
}

export interface DiagnosticsUploadResult {
  reportId: string;
  /** Whoever has this link can read the report. */
  publicUrl: string;
  sizeBytes: number;
}

type PostReport = (
  path: string,
  form: FormData,
  options: { timeout: number; signal?: AbortSignal },
) => Promise<DiagnosticsUploadResult>;

/**
 * Async, so a missing binding is a rejected promise and is recorded like any other failed upload.
 */
let postReport: PostReport = async () => {
  throw new Error("diagnostics upload is not bound");
};

/** The app lends its HTTP client, which stands above this module. */
export function bindDiagnosticsUpload(post: PostReport): void {
  postReport = post;
}

/**
 * Gives "selvano-diagnostics-crash-<stamp>.log" for a crash, and no middle part without a trigger.
 */
export const diagnosticsFileName = (trigger?: UploadTrigger): string =>
  `selvano-diagnostics-${trigger ? `${trigger}-` : ""}${fileStamp()}.log`;

/**
 * The trigger comes separately because `request.trigger` may be absent while the default already
 * applies.
 */
async function uploadForm(file: FilePath, trigger: UploadTrigger, request: DiagnosticsUploadRequest) {
  const { appSessionId, captureMode, metadata } = getAppDiagnosticContext();
  const form = new FormData();
  form.append("file", await formFile(file, "application/x-ndjson"));
  const fields = {
    appVersion: metadata.appVersion,
    buildNumber: metadata.iosBuildNumber ?? metadata.androidVersionCode,
    appEnv: metadata.appEnv,
    platform: metadata.platform,
    osVersion: metadata.osVersion ?? metadata.platformVersion,
    deviceModel: metadata.deviceModel,
    appSessionId,
    captureMode,
    trigger,
  };
  // These fields are always sent: a missing value becomes an empty text, not the word "undefined".
  for (const [name, value] of Object.entries(fields)) form.append(name, String(value ?? ""));
  // These two, in contrast, are left out when they are absent or empty.
  if (request.sentryEventId) form.append("sentryEventId", request.sentryEventId);
  if (request.errorCode) form.append("errorCode", request.errorCode);
  return form;
}

export async function uploadDiagnosticsReport(
  request: DiagnosticsUploadRequest = {},
): Promise<DiagnosticsUploadResult> {
  const { trigger = "manual", errorCode, signal } = request;
  // Recorded before the log text is built, so that a report can contain its own request.
  recordDiagnostic("support", "diagnostics_upload_requested", { trigger, errorCode });
  try {
    const content = request.content ?? (await buildDiagnosticsExportText({ maxBytes: MAX_UPLOAD_BYTES }));
    // The file is there for this callback, which must therefore return the post's promise;
    // otherwise the file could go before it was sent.
    const result = await withUploadFile(diagnosticsFileName(trigger), content, async (file) => {
      const form = await uploadForm(file, trigger, request);
      // "auto" and "crash" share one path.
      const path = trigger === "manual" ? MANUAL_PATH : AUTOMATIC_PATH;
      return postReport(path, form, { timeout: UPLOAD_TIMEOUT_MS, signal });
    });
    const { reportId, publicUrl, sizeBytes } = result;
    recordDiagnostic("support", "diagnostics_upload_succeeded", { trigger, reportId, publicUrl, sizeBytes });
    return result;
  } catch (error) {
    // Also reached when building the text or the form fails, not only the post.
    recordDiagnosticError("support", "diagnostics_upload_failed", error, { trigger });
    throw error;
  }
}
