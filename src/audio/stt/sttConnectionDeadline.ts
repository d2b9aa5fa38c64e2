/*
 * Puts two limits on one timer. The first runs from creation; markOpen replaces it with the
 * second, and complete or cancel stops whichever runs.
 */
import { type Clock, createTimer, systemClock } from "@/platform/clock";

type SttConnectionPhase = "open" | "ready";

interface DeadlineOptions {
  openTimeoutMs: number;
  /** counted from the opening */
  readyTimeoutMs: number;
  onTimeout(phase: SttConnectionPhase): void;
  clock?: Clock;
}

/** Limits how long a connection takes to open, and then to get ready. */
export function createSttConnectionDeadline({
  openTimeoutMs,
  readyTimeoutMs,
  onTimeout,
  clock = systemClock,
}: DeadlineOptions) {
  const timer = createTimer(clock);
  let phase: SttConnectionPhase | undefined;
  const disarm = () => {
    phase = undefined;
    timer.stop();
  };
  const arm = (next: SttConnectionPhase, ms: number) => {
    phase = next;
    timer.start(ms, () => {
      // Cleared before the call, so a late markOpen cannot start the second limit after a timeout.
      phase = undefined;
      onTimeout(next);
    });
  };
  arm("open", openTimeoutMs);
  return {
    markOpen() {
      // A repeated opening does not extend the second limit.
      if (phase === "open") arm("ready", readyTimeoutMs);
    },
    complete: disarm,
    cancel: disarm,
  };
}
