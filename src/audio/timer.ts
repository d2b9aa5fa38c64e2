import type { Clock } from "@/platform/clock";

/** One step that is waited for at a time; starting it anew calls off the one before. */
export function createTimer(clock: Clock) {
  let cancel: (() => void) | undefined;
  const stop = () => {
    cancel?.();
    cancel = undefined;
  };
  return {
    start(ms: number, step: () => void) {
      stop();
      cancel = clock.after(ms, () => {
        cancel = undefined;
        step();
      });
    },
    stop,
    isPending: () => cancel !== undefined,
  };
}
