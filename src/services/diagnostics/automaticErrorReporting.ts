/*
 * Wires up the two ways in which errors are sent without the user asking: single failures that
 * features report, and the log of a run that crashed. The reporter for the first gets its context,
 * consent check, daily budget and sending functions from here. The second checks user and consent,
 * then whether the last run crashed, then a daily count kept in storage. Both upload their text
 * through `uploadWhileAllowed`, which aborts once sending is no longer allowed.
 */
import { keyValueStore } from "@/platform/storage/keyValueStore";
import { createAutomaticErrorBudget, utcDay } from "./errorBudget";
import type { AutomaticErrorEvent } from "./errorEvent";
import {
  type AutomaticErrorContext,
  type AutomaticErrorReport,
  createAutomaticErrorReporter,
} from "./errorReporter";
import { getDiagnosticIds, getRecentDiagnosticEntries, recordDiagnostic } from "./log";
import { buildCrashDiagnosticsText, buildRecentDiagnosticSnapshot } from "./logExport";
import { crashClient, crashedLastRun, errorReporting, getReportingUser } from "./reporting";
import { type DiagnosticsUploadRequest, uploadDiagnosticsReport } from "./upload";

export type { AutomaticErrorContext, AutomaticErrorReport };

/**
 * The count lives under this key across runs; another key would start it again at 0.
 */
const CRASH_COUNTER_KEY = "crash-diagnostic-upload:v1";
const MAX_CRASH_UPLOADS_A_DAY = 3;
const MAX_CRASH_TEXT_BYTES = 1024 * 1024;

function capture(event: AutomaticErrorEvent): string | undefined {
  const client = crashClient();
  // What is set on this scope holds for this one event and does not leak into later ones. Without
  // a client the result is undefined.
  return client?.withScope((scope) => {
    // The scope starts as a copy of the current one; clearing leaves the snapshot as the only
    // attachment set here.
    scope.clearAttachments();
    if (event.attachment !== undefined) {
      scope.addAttachment({
        filename: "automatic-error-diagnostics.log",
        contentType: "application/x-ndjson",
        data: event.attachment,
      });
    }
    // Null removes a user taken over from the outer scope.
    scope.setUser(event.userId ? { id: event.userId } : null);
    scope.setTags(event.tags);
    scope.setFingerprint(event.fingerprint);
    for (const breadcrumb of event.breadcrumbs) scope.addBreadcrumb(breadcrumb);
    scope.setContext("automaticError", event.context);
    return client.captureException(event.error);
  });
}

function captureLimitNotice(): void {
  const client = crashClient();
  client?.withScope((scope) => {
    // A fixed fingerprint groups these notices into one issue.
    scope.setFingerprint(["automatic-error-daily-limit"]);
    client.captureMessage("AUTOMATIC_ERROR_DAILY_LIMIT_REACHED", "warning");
  });
}

/** What nobody asked for by hand stops on its way when the consent is withdrawn. */
async function uploadWhileAllowed(request: DiagnosticsUploadRequest): Promise<void> {
  // Kept from the start, so the listener asks about the consent this upload began under and not
  // about a later epoch.
  const { epoch } = errorReporting.getState();
  const upload = new AbortController();
  const stopWatching = errorReporting.subscribe(() => {
    if (!errorReporting.canSend(epoch)) upload.abort();
  });
  // `finally` ends the subscription after success and failure alike; otherwise each upload would
  // leave a listener behind.
  await uploadDiagnosticsReport({ ...request, signal: upload.signal }).finally(stopWatching);
}

/**
 * A feature captures the context when an operation begins; when the operation has finally failed it reports the
 * failure once, with that context spread into the report.
 */
export const { captureAutomaticErrorContext, reportAutomaticError } = createAutomaticErrorReporter({
  // A function, so that user, epoch and time are those of the moment of capture and not of the
  // module's loading.
  getContext: () => ({
    ...getDiagnosticIds(),
    userId: getReportingUser(),
    reportingEpoch: errorReporting.getState().epoch,
    capturedAt: Date.now(),
  }),
  canSend: errorReporting.canSend,
  reserve: createAutomaticErrorBudget(keyValueStore).reserve,
  buildSnapshot: buildRecentDiagnosticSnapshot,
  getRecentEntries: getRecentDiagnosticEntries,
  // The category "reporting" keeps these entries out of the breadcrumbs, as `mirrorEntry` passes
  // over it.
  recordStatus: (reason) => recordDiagnostic("reporting", "automatic_error_report_status", { reason }),
  captureLimitNotice,
  canUploadSnapshot: () => getReportingUser() !== undefined,
  uploadSnapshot({ snapshot, eventId, errorCode }) {
    // The upload records its own failure.
    const request = { content: snapshot, sentryEventId: eventId, errorCode };
    // Not awaited, so a slow upload does not hold up the reporter.
    uploadWhileAllowed({ trigger: "auto", ...request }).catch(() => {});
  },
  capture,
});

interface CrashUploadCounter {
  /** the UTC day that the count belongs to */
  day: string;
  count: number;
}

async function crashUploadsOn(day: string): Promise<number> {
  // Outside the `try`: a failing read ends the attempt as "failed" and is not mistaken for a count
  // of 0.
  const stored = await keyValueStore.getItem(CRASH_COUNTER_KEY);
  try {
    const counter: Partial<CrashUploadCounter> | null = JSON.parse(stored ?? "null");
    // A count of another day is ignored: 3 stored for 2026-01-05 reads as 0 on 2026-01-06.
    return counter?.day === day && typeof counter.count === "number" ? counter.count : 0;
  } catch {
    // The next upload writes a sound one in its place.
    return 0;
  }
}

/** Gives the reason why nothing was sent. */
async function uploadCrashDiagnostics(userId: string): Promise<string | undefined> {
  const day = utcDay(Date.now());
  const count = await crashUploadsOn(day);
  if (count >= MAX_CRASH_UPLOADS_A_DAY) return "daily_limit";
  const content = await buildCrashDiagnosticsText(userId, MAX_CRASH_TEXT_BYTES);
  // Returns before the counter is written, so a run of another account uses up none of the three.
  if (content === null) return "owner_mismatch";
  const counter: CrashUploadCounter = { day, count: count + 1 };
  // Counted before sending, so an upload that fails or is aborted also uses up one of the day's
  // three.
  await keyValueStore.setItem(CRASH_COUNTER_KEY, JSON.stringify(counter));
  await uploadWhileAllowed({ trigger: "crash", content, errorCode: "APP_CRASHED_LAST_RUN" });
  return undefined;
}

let crashUploadAttempted = false;

/** After a crash, the account that was signed in then sends what led to it; once a run, when it may. */
export async function uploadCrashDiagnosticsIfNeeded(): Promise<void> {
  const userId = getReportingUser();
  // Checked before the attempt is marked, so a call that comes too early leaves it for a later
  // one.
  if (crashUploadAttempted || !userId || !errorReporting.canSend()) return;
  // Set before the first `await`; a second call in the meantime would otherwise send the log
  // twice.
  crashUploadAttempted = true;
  try {
    if (!crashedLastRun()) return;
    const skipped = await uploadCrashDiagnostics(userId);
    if (skipped) recordDiagnostic("reporting", "crash_diagnostics_upload_skipped", { reason: skipped });
  } catch {
    recordDiagnostic("reporting", "crash_diagnostics_upload_skipped", { reason: "failed" });
  }
}
