import type { Clock } from "@/platform/clock";

interface FinalWatchdogOptions {
  primaryWaitMs: number;
  /** more time for a connection that works */
  graceWaitMs: number;
  isConnectionReady(): boolean;
  onFallback(): void;
  onStage?(stage: "primary_elapsed" | "grace_started" | "fallback" | "cancelled"): void;
  clock: Clock;
}

/** Waits for the recogniser's last word on what was said. Returns the way to call it off. */
export function createStagedFinalWatchdog(options: FinalWatchdogOptions): () => void {
  const { primaryWaitMs, graceWaitMs, isConnectionReady, onFallback, onStage, clock } = options;
  let cancelWait: (() => void) | undefined;

  function fire() {
    cancelWait = undefined;
    onStage?.("fallback");
    onFallback();
  }

  cancelWait = clock.after(primaryWaitMs, () => {
    onStage?.("primary_elapsed");
    if (!isConnectionReady()) return fire();
    onStage?.("grace_started");
    cancelWait = clock.after(graceWaitMs, fire);
  });

  return () => {
    if (!cancelWait) return;
    cancelWait();
    cancelWait = undefined;
    onStage?.("cancelled");
  };
}
