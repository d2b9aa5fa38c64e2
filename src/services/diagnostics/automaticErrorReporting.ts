import type { AutomaticErrorContext, AutomaticErrorReport } from "./errorReporter";
import { getDiagnosticIds } from "./log";

export type { AutomaticErrorContext, AutomaticErrorReport };

export function captureAutomaticErrorContext(): AutomaticErrorContext {
  const { accountSegmentId } = getDiagnosticIds();
  return { accountSegmentId, reportingEpoch: "", capturedAt: Date.now() };
}

/** Resolves to the crash event's id when one was sent. Never rejects. */
export async function reportAutomaticError(_report: AutomaticErrorReport): Promise<string | undefined> {
  return undefined;
}

export async function uploadCrashDiagnosticsIfNeeded(): Promise<void> {}
