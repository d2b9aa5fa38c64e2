/** Runs a step once it is due: by its timer, or by whoever polls first when timers are late. */
export class RealtimeDeadline {
  private generation = 0;
  private pending: { at: number; run: () => void } | undefined;

  /** Gives the trigger for a timer of the same delay. */
  arm(now: number, delayMs: number, run: () => void): () => void {
    this.generation += 1;
    this.pending = { at: now + delayMs, run };
    const { generation } = this;
    return () => this.fire(generation);
  }

  fire(generation: number): void {
    if (generation !== this.generation || !this.pending) return;
    const { run } = this.pending;
    this.pending = undefined;
    run();
  }

  poll(now: number): void {
    if (this.pending && now >= this.pending.at) this.fire(this.generation);
  }

  cancel(): void {
    this.generation += 1;
    this.pending = undefined;
  }
}
