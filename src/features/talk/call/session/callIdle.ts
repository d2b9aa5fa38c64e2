import { type Clock, createTimer } from "@/platform/clock";
import { RealtimeIdleClock } from "@/voice/session/idleClock";

const POLL_MS = 1000;
const DEFAULT_TIMEOUT_SECONDS = 90;

interface WatchedCall {
  isInCall(): boolean;
  /** The learner speaks, or the tutor thinks or speaks. */
  isBusy(): boolean;
  /** Something is heard, and moves on. */
  isPlaying(): boolean;
  /** whole seconds, when few are left */
  onCountdown(seconds: number | undefined): void;
  onExpired(): void;
}

/** Ends a call in which nobody says anything. */
export function createRealtimeIdleTimer(clock: Clock, call: WatchedCall) {
  const idle = new RealtimeIdleClock(DEFAULT_TIMEOUT_SECONDS);
  const timer = createTimer(clock);

  function poll() {
    const { countdown, expired } = idle.poll(clock.now(), call.isInCall(), call.isBusy(), call.isPlaying());
    call.onCountdown(countdown);
    if (expired) call.onExpired();
  }

  function keepPolling() {
    timer.start(POLL_MS, () => {
      keepPolling();
      poll();
    });
  }

  return {
    poll,
    /** The learner is there. The server may say how long it waits for the next word. */
    markActivity(timeoutSeconds?: number) {
      // The last words of a call may change while it ends; nothing would stop the timer again.
      if (!call.isInCall()) return;
      idle.markActivity(clock.now(), timeoutSeconds);
      call.onCountdown(undefined);
      if (!timer.isPending()) keepPolling();
      poll();
    },
    markProgress: () => idle.markProgress(clock.now()),
    reset() {
      timer.stop();
      idle.reset(clock.now());
      call.onCountdown(undefined);
    },
  };
}
