/**
 * The service numbers the utterances of a connection from 1; callers have numbers of their own, generations. This
 * counts along, so that an answer finds its caller.
 */
export class SttUtteranceGenerationMap {
  private last = 0;
  private active: { utterance: number; generation: number } | undefined;
  private generations = new Map<number, number>();

  /** The number of the utterance that this generation speaks; a new one begins when the last is finished. */
  ensure(generation = 0): number {
    if (this.active?.generation !== generation) {
      this.last += 1;
      this.active = { utterance: this.last, generation };
      this.generations.set(this.last, generation);
    }
    return this.active.utterance;
  }

  finalize(generation = 0): void {
    if (this.active?.generation === generation) this.active = undefined;
  }

  /** 0 for an utterance that nobody here began. */
  generationFor(utterance: number): number {
    return this.generations.get(utterance) ?? 0;
  }

  clear(): void {
    this.last = 0;
    this.active = undefined;
    this.generations.clear();
  }

  /** A new connection counts from 1 again; what is still to be finished goes on there. */
  beginConnection(finishing?: number): void {
    const { active } = this;
    this.clear();
    if (finishing !== undefined) this.ensure(finishing);
    if (active) this.ensure(active.generation);
  }
}
