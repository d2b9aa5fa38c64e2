const MOST_CHUNKS = 140;
/** Less than the uplink takes at once, so that the speech that follows still fits. */
const MOST_BYTES = 49_152;

/** What a learner says while the connection comes up or comes back: the latest of it, for the uplink to take then. */
export class HeldSpeech {
  private chunks: Uint8Array[] = [];
  private bytes = 0;

  push(chunk: Uint8Array): void {
    this.chunks.push(chunk.slice());
    this.bytes += chunk.length;
    while (this.chunks.length > MOST_CHUNKS || this.bytes > MOST_BYTES) {
      this.bytes -= this.chunks.shift()?.length ?? 0;
    }
  }

  /** The oldest first; nothing is held afterwards. */
  take(): Uint8Array[] {
    const { chunks } = this;
    this.chunks = [];
    this.bytes = 0;
    return chunks;
  }
}
