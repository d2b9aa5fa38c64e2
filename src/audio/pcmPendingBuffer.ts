/**
 * Holds back raw sound up to a capacity in bytes, worked out from the format and the longest
 * duration. `push` drops the oldest bytes once that is exceeded, and `drain` hands over what is
 * left.
 */
interface BufferedSound {
  sampleRate: number;
  maxDurationMs: number;
  channels?: number;
  bytesPerSample?: number;
}

/** Keeps the latest sound until somebody can take it. */
export class PcmPendingBuffer {
  private chunks: Uint8Array[] = [];
  private length = 0;
  private readonly capacity: number;

  constructor({ sampleRate, maxDurationMs, channels = 1, bytesPerSample = 2 }: BufferedSound) {
    this.capacity = Math.max(1, Math.floor((sampleRate * channels * bytesPerSample * maxDurationMs) / 1000));
  }

  get byteLength(): number {
    return this.length;
  }

  push(chunk: Uint8Array): void {
    if (chunk.length === 0) return;
    // The chunk is kept without a copy, so the caller must not write to it afterwards.
    this.chunks.push(chunk);
    this.length += chunk.length;
    while (this.length > this.capacity) {
      const [oldest] = this.chunks as [Uint8Array];
      // With a capacity of 4, pushing 3 and then 3 bytes gives an excess of 2, and the oldest
      // chunk keeps its last byte.
      const excess = this.length - this.capacity;
      if (oldest.length <= excess) this.chunks.shift();
      else this.chunks[0] = oldest.subarray(excess);
      this.length -= Math.min(oldest.length, excess);
    }
  }

  /** Gives everything, the oldest first, and is empty then. */
  drain(): Uint8Array[] {
    const { chunks } = this;
    // `clear` puts a new array in place, so the list handed out stays full.
    this.clear();
    return chunks;
  }

  clear(): void {
    this.chunks = [];
    this.length = 0;
  }
}
