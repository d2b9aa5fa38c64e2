/** Numbers the turns of a game, and lets each have one result. */
export class WordSnapTurnGuard {
  generation = 0;
  claimed = false;

  /** Whatever belongs to an earlier turn counts no more. */
  begin(): number {
    this.generation += 1;
    this.claimed = false;
    return this.generation;
  }

  isCurrent(generation: number): boolean {
    return generation === this.generation;
  }

  /** True for the first who asks. */
  claim(generation: number): boolean {
    if (this.claimed || !this.isCurrent(generation)) return false;
    this.claimed = true;
    return true;
  }
}
