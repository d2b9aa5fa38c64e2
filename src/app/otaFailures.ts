import { updates } from "@/platform/updates";
import { reportAutomaticError } from "@/services/diagnostics/automaticErrorReporting";
import { recordDiagnostic } from "@/services/diagnostics/log";
import { errorReporting } from "@/services/diagnostics/reporting";

const LOOK_BACK_MS = 86_400_000;
/** Nothing went wrong, there was nothing new, or the device was offline. */
const IGNORED_CODES = new Set(["None", "NoUpdatesAvailable", "UpdateServerUnreachable"]);

let done = false;

/** Tells once per process when an update could not be applied, as soon as reports may be sent. */
export async function reportOtaFailuresOnce(): Promise<void> {
  if (done || !updates.isEnabled || !errorReporting.canSend()) return;
  done = true;
  try {
    const { updateId, runtimeVersion } = updates;
    if (updates.isEmergencyLaunch) {
      void reportAutomaticError({
        category: "app",
        errorCode: "OTA_EMERGENCY_LAUNCH",
        operation: "ota_launch",
        screen: "App",
        error: new Error("OTA emergency launch"),
        finalFailure: true,
        context: { updateId, runtimeVersion },
      });
    }
    const failures = (await updates.readLog(LOOK_BACK_MS)).filter(
      ({ level, code }) => (level === "error" || level === "fatal") && !IGNORED_CODES.has(String(code)),
    );
    const codes = [...new Set(failures.map(({ code }) => String(code)))];
    const [first] = codes;
    if (!first) return;
    recordDiagnostic("app", "ota_update_failures", { codes, count: failures.length }, { level: "error" });
    void reportAutomaticError({
      category: "app",
      errorCode: "OTA_UPDATE_FAILED",
      operation: "ota_check",
      screen: "App",
      error: Object.assign(new Error(`OTA update failed: ${first}`), { code: first }),
      finalFailure: true,
      context: { otaLogCodes: codes.join(","), failureCount: failures.length, runtimeVersion },
    });
    await updates.clearLog();
  } catch {
    recordDiagnostic("app", "ota_failure_check_failed");
  }
}
