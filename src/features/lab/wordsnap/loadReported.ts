import { isCancelled } from "@/data/http";
import {
  type AutomaticErrorReport,
  captureAutomaticErrorContext,
  reportAutomaticError,
} from "@/services/diagnostics/automaticErrorReporting";

interface Load<T> {
  request(signal: AbortSignal): Promise<T>;
  onLoaded(answer: T): void;
  onFailed(error: unknown): void;
  report: Pick<AutomaticErrorReport, "errorCode" | "operation" | "screen">;
}

/** Returns the way to give the load up: then nobody hears of it any more. */
export function loadReported<T>({ request, onLoaded, onFailed, report }: Load<T>): () => void {
  const captured = captureAutomaticErrorContext();
  const load = new AbortController();
  request(load.signal).then(
    (answer) => {
      if (!load.signal.aborted) onLoaded(answer);
    },
    (error) => {
      if (load.signal.aborted || isCancelled(error)) return;
      void reportAutomaticError({ ...captured, ...report, category: "api", error, finalFailure: true });
      onFailed(error);
    },
  );
  return () => load.abort();
}
