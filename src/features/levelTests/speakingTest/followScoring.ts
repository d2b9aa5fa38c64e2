/*
 * Polls a scoring job through a given ask function until it completes, fails, runs out of time or
 * cannot be reached. tick sets the next timer and starts a poll, poll judges the answer, and end
 * stops everything before it tells, so an outcome is told once at most.
 */
import type { Clock } from "@/platform/clock";

export type ScoringOutcome<Result> =
  | { kind: "completed"; result: Result }
  | { kind: "failed" }
  /** Nobody knows what becomes of it; the history will tell. */
  | { kind: "lost"; state: "timeout" | "request_failed"; attempt: number; error: unknown };

const POLL_MS = 2500;
const LONGEST_MS = 180_000;
const MOST_FAILURES = 5;

/** Asks again and again until an answer has been scored. Returns the way to stop. */
export function followScoring<Result>(
  ask: () => Promise<{ status: string; result?: Result }>,
  clock: Clock,
  tell: (outcome: ScoringOutcome<Result>) => void,
): () => void {
  const begun = clock.now();
  let isOver = false;
  /** in a row */
  let failures = 0;
  let cancel = () => {};

  function stop() {
    isOver = true;
    cancel();
  }

  function end(outcome: ScoringOutcome<Result>) {
    stop();
    tell(outcome);
  }

  async function poll() {
    try {
      const { status, result } = await ask();
      // A slow request may overlap the next one or return after the stop; its answer no longer
      // counts.
      if (isOver) return;
      failures = 0;
      // Completed without a result is not the end yet; it is asked again until the time is up.
      if (status === "completed" && result) return end({ kind: "completed", result });
      if (status === "failed") return end({ kind: "failed" });
      // Checked after the answer, so a last request at 180 s can still succeed.
      if (clock.now() - begun < LONGEST_MS) return;
      const error = new Error("assessment speaking scoring timed out");
      end({ kind: "lost", state: "timeout", attempt: failures, error });
    } catch (error) {
      if (isOver) return;
      failures += 1;
      if (failures === MOST_FAILURES) {
        end({ kind: "lost", state: "request_failed", attempt: failures, error });
      }
    }
  }

  function tick() {
    cancel = clock.after(POLL_MS, tick);
    void poll();
  }
  tick();
  return stop;
}
