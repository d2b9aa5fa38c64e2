import {
  type AutomaticErrorReport,
  captureAutomaticErrorContext,
  reportAutomaticError,
} from "./automaticErrorReporting";

type Operation = Pick<AutomaticErrorReport, "category" | "errorCode" | "operation" | "screen" | "context">;

/**
 * Runs something that the learner asked for. A failure is reported once, as that of whoever was signed in when it
 * began, and passed on to the caller, who tells the learner.
 */
export async function withFailureReport<T>(operation: Operation, work: () => Promise<T>): Promise<T> {
  const reportingContext = captureAutomaticErrorContext();
  try {
    return await work();
  } catch (error) {
    void reportAutomaticError({ ...reportingContext, ...operation, error, finalFailure: true });
    throw error;
  }
}
