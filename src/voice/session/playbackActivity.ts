const STALLED_MS = 15_000;

/** Tells whether the tutor's speech really moves on, whatever the player says. */
export class RealtimePlaybackActivity {
  private turnId = "";
  private position = -1;
  private progressedAt = 0;

  observe(turnId: string, playing: boolean, positionMs: number, now: number): boolean {
    if (!Number.isFinite(positionMs) || positionMs < 0) return false;
    if (!turnId || !playing) {
      this.turnId = "";
      this.position = -1;
      return false;
    }
    if (turnId !== this.turnId || positionMs !== this.position) {
      this.turnId = turnId;
      this.position = positionMs;
      this.progressedAt = now;
    }
    return now - this.progressedAt < STALLED_MS;
  }
}
