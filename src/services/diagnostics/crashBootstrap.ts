import { type DiagnosticEntry, setDiagnosticBreadcrumbSink } from "./log";
import { crashClient, errorReporting } from "./reporting";

/** Notable steps go along with a crash report; the reporter's own do not. */
function mirrorEntry({ category, event, level, ts, data, appSessionId }: DiagnosticEntry) {
  if (!errorReporting.canSend() || category === "reporting") return;
  crashClient()?.addBreadcrumb({
    category,
    message: event,
    level: level === "warn" ? "warning" : level,
    timestamp: Date.parse(ts) / 1000,
    data: { ...(data as object | undefined), appSessionId },
  });
}

setDiagnosticBreadcrumbSink(mirrorEntry);
errorReporting.bootstrap().catch(() => {});
