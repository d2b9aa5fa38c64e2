const REMEMBERED_MS = 3000;
/** The app tells every 100 ms; a sound that has not moved for longer than this has stopped. */
const STILL_MS = 260;
/** Further off than this, the lips jump to the sound instead of drifting there. */
const JUMP_MS = 120;
const DRIFT = 0.25;

/**
 * Where the sound of the turn is at any moment. The news of it are always old, some more and some less: the freshest
 * of the last seconds tell how far the sound really is.
 */
export class SoundClock {
  private reports: { at: number; ahead: number }[] = [];
  private ahead = 0;
  private playedMs = 0;
  private movedAt = 0;
  private isMoving = false;

  tell(playedMs: number, isPlaying: boolean, now: number): void {
    const hasMoved = playedMs > this.playedMs;
    if (playedMs < this.playedMs) this.stop();
    if (hasMoved) this.movedAt = now;
    this.playedMs = playedMs;
    if (!isPlaying || now - this.movedAt > STILL_MS) this.stop();
    else if (hasMoved) this.follow({ at: now, ahead: playedMs - now });
  }

  private follow(report: { at: number; ahead: number }) {
    this.reports = [...this.reports.filter(({ at }) => report.at - at < REMEMBERED_MS), report];
    const freshest = Math.max(...this.reports.map(({ ahead }) => ahead));
    const off = freshest - this.ahead;
    this.ahead += !this.isMoving || Math.abs(off) > JUMP_MS ? off : off * DRIFT;
    this.isMoving = true;
  }

  private stop() {
    this.reports = [];
    this.isMoving = false;
  }

  /** ms of the turn; it stands still with the sound */
  at(now: number): number {
    return this.isMoving ? now + this.ahead : this.playedMs;
  }

  get moves(): boolean {
    return this.isMoving;
  }
}
