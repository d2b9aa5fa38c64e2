/*
 * Decides which client failures reach `capture`: filters come first, then a limit of 50 a UTC day,
 * a one-minute window for equal keys and a memory of error objects already captured. All of it
 * lives in the closure, so each reporter counts for itself and a restart begins anew.
 */
import {
  type ClientFailure,
  clientFailureDedupKey,
  type PreparedClientFailure,
  prepareClientFailure,
  shouldReportClientFailure,
} from "./crashFilters";

const REPORTS_PER_DAY = 50;
const DUPLICATE_WINDOW_MS = 60_000;

type ReporterOptions = {
  capture: (failure: PreparedClientFailure) => void;
  now?: () => number;
  enabled?: () => boolean;
  online?: () => boolean;
};

/** Reports final failures with a budget in memory; true when one was captured. */
export function createClientFailureReporter(options: ReporterOptions) {
  const { capture, now = Date.now, enabled, online } = options;
  const capturedAt = new Map<string, number>();
  // Has no time window: the same error object is captured once. Held weakly, so it can still be
  // collected.
  const capturedErrors = new WeakSet<object>();
  let day = "";
  let captures = 0;

  return (report: ClientFailure): boolean => {
    try {
      if (enabled?.() === false || !shouldReportClientFailure(report)) return false;
      if (report.category === "api" && online?.() === false) return false;

      const time = now();
      const today = new Date(time).toISOString().slice(0, 10);
      if (today !== day) {
        day = today;
        captures = 0;
      }
      for (const [key, at] of capturedAt) {
        // A key captured at 0 ms blocks until 59,999 ms and is free at 60,000. Refused repeats do
        // not extend the window.
        if (time - at >= DUPLICATE_WINDOW_MS) capturedAt.delete(key);
      }

      const failure = prepareClientFailure(report);
      const key = clientFailureDedupKey(failure);
      const error = typeof report.error === "object" ? report.error : null;
      if (captures >= REPORTS_PER_DAY || capturedAt.has(key)) return false;
      if (error && capturedErrors.has(error)) return false;

      // Comes before the bookkeeping: if it throws, nothing is counted and the failure may be
      // tried again.
      capture(failure);
      capturedAt.set(key, time);
      if (error) capturedErrors.add(error);
      captures += 1;
      return true;
    } catch {
      return false;
    }
  };
}
