const SHORTEST_TIMEOUT_S = 10;
const STUCK_TIMEOUT_MS = 360_000;
const COUNTDOWN_MS = 30_000;

export interface IdlePoll {
  /** whole seconds left, when there are few */
  countdown?: number;
  expired: boolean;
}

const QUIET: IdlePoll = { expired: false };
const toMs = (seconds: number) => Math.max(SHORTEST_TIMEOUT_S, seconds) * 1000;

/** Ends a call in which nobody speaks. It stands still while the learner or the tutor is busy. */
export class RealtimeIdleClock {
  private timeoutMs: number;
  private deadline: number | undefined;
  private lastProgress = 0;
  private armed = false;
  private paused = false;
  private ended = false;

  constructor(
    timeoutSeconds: number,
    private readonly stuckTimeoutMs = STUCK_TIMEOUT_MS,
  ) {
    this.timeoutMs = toMs(timeoutSeconds);
  }

  reset(now: number): void {
    this.armed = false;
    this.deadline = undefined;
    this.paused = false;
    this.ended = false;
    this.lastProgress = now;
  }

  updateTimeout(seconds: number): void {
    if (Number.isFinite(seconds) && seconds > 0) this.timeoutMs = toMs(seconds);
  }

  /** Something happened. Without it, a pause is taken for a call that hangs. */
  markProgress(now: number): void {
    this.lastProgress = now;
  }

  /** The learner is there: the whole time-out begins again. */
  markActivity(now: number, seconds?: number): void {
    if (seconds !== undefined) this.updateTimeout(seconds);
    this.armed = true;
    this.ended = false;
    this.lastProgress = now;
    this.deadline = this.paused ? undefined : now + this.timeoutMs;
  }

  poll(now: number, inCall: boolean, userOrTutorBusy: boolean, playbackActive: boolean): IdlePoll {
    if (!inCall) this.reset(now);
    if (!this.armed || this.ended) return QUIET;
    if (userOrTutorBusy || playbackActive) {
      this.paused = true;
      this.deadline = undefined;
      if (playbackActive) this.lastProgress = now;
      return now - this.lastProgress >= this.stuckTimeoutMs ? this.expire() : QUIET;
    }
    if (this.paused || this.deadline === undefined) {
      this.paused = false;
      this.deadline = now + this.timeoutMs;
      this.lastProgress = now;
    }
    const remaining = this.deadline - now;
    if (remaining <= 0) return this.expire();
    return remaining <= COUNTDOWN_MS ? { countdown: Math.ceil(remaining / 1000), expired: false } : QUIET;
  }

  private expire(): IdlePoll {
    this.ended = true;
    return { expired: true };
  }
}
