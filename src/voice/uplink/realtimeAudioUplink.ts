import { sleep, systemClock } from "@/platform/clock";
import { AsyncGeneration } from "@/services/asyncGeneration";
import { errorText } from "@/services/errorText";
import { createSerialQueue } from "@/services/serialQueue";

export type UplinkState = "idle" | "active" | "finishing" | "failed";
export type UplinkCodec = "pcm" | "opus";

/** What the socket may still hold when the next frame comes. */
const MAX_BUFFERED_BYTES: Record<UplinkCodec, number> = { pcm: 65_536, opus: 8192 };
/** The socket did not take a frame: it is full, or it is closing. */
export const BACKPRESSURE = "transport_backpressure";

const nothingQueued = { queuedFrames: 0, queuedBytes: 0 };
const nothingCounted = {
  ...nothingQueued,
  /** refused because too many were waiting */
  droppedFrames: 0,
  queueFramesHighWater: 0,
  queueBytesHighWater: 0,
  wsBufferedBytesHighWater: 0,
};
type Counts = typeof nothingCounted;

export interface UplinkSnapshot extends Counts {
  state: UplinkState;
  codec: UplinkCodec;
}

export interface UplinkLogRecord extends Counts {
  event: "stream_start" | "queue_drop" | "stream_stop" | "server_closed" | "aborted" | "send_failed";
  codec: UplinkCodec;
  stopWaitMs?: number;
  reason?: string;
}

interface UplinkOptions {
  /** False when the frame was not sent. */
  send(frame: Uint8Array): boolean;
  getBufferedAmount?(): number;
  /** A chunk may fill several packets, or none yet. */
  encodeOpus?(pcm: Uint8Array): Promise<readonly Uint8Array[]>;
  resetOpus?(): Promise<void>;
  onLog?(record: UplinkLogRecord): void;
  /** The stream has ended by itself; told once. */
  onFailure?(reason: string): void;
  maxQueuedFrames?: number;
  maxQueuedBytes?: number;
}

/**
 * Carries the microphone of a call to the server, frame after frame. It waits for nothing: speech that comes late is
 * worth nothing in a call, so the first frame that the socket cannot take ends the stream.
 */
export class RealtimeAudioUplink {
  private state: UplinkState = "idle";
  private codec: UplinkCodec = "pcm";
  private counts = nothingCounted;
  private emergencyStop: (() => void) | undefined;
  /** What belongs to an earlier one does nothing any more. */
  private readonly generation = new AsyncGeneration();
  private streams = 0;
  private readonly inOrder = createSerialQueue();

  constructor(private readonly options: UplinkOptions) {}

  getSnapshot(): UplinkSnapshot {
    return { state: this.state, codec: this.codec, ...this.counts };
  }

  /** `emergencyStop` runs when the stream fails, before anybody is told. */
  begin(codec: UplinkCodec, emergencyStop?: () => void): boolean {
    if (this.state !== "idle" || (codec === "opus" && !this.options.encodeOpus)) return false;
    this.codec = codec;
    this.state = "active";
    this.counts = nothingCounted;
    this.emergencyStop = emergencyStop;
    this.streams += 1;
    this.generation.invalidate();
    const started = this.generation.capture();
    void this.inOrder(async () => {
      if (this.generation.isCurrent(started)) await this.resetEncoder();
    });
    this.log("stream_start");
    return true;
  }

  /** False when the chunk was refused; the stream goes on if it was. */
  enqueue(pcm: Uint8Array): boolean {
    if (this.state !== "active" || pcm.length === 0) return false;
    const { maxQueuedFrames = 160, maxQueuedBytes = 65_536 } = this.options;
    const queuedFrames = this.counts.queuedFrames + 1;
    const queuedBytes = this.counts.queuedBytes + pcm.length;
    if (queuedFrames > maxQueuedFrames || queuedBytes > maxQueuedBytes) {
      this.count({ droppedFrames: this.counts.droppedFrames + 1 });
      this.log("queue_drop", { reason: "queue_limit" });
      return false;
    }
    this.count({
      queuedFrames,
      queuedBytes,
      queueFramesHighWater: Math.max(this.counts.queueFramesHighWater, queuedFrames),
      queueBytesHighWater: Math.max(this.counts.queueBytesHighWater, queuedBytes),
    });
    const chunk = pcm.slice();
    void this.inStream((isCurrent) => this.sendChunk(chunk, isCurrent));
    return true;
  }

  /** Ends the stream behind all that was accepted. Resolves to whether its stop message was sent. */
  async finish(sendStop: () => boolean): Promise<boolean> {
    if (this.state !== "active") return false;
    this.state = "finishing";
    const since = Date.now();
    let isSent = false;
    await this.inStream(async (isCurrent) => {
      isSent = sendStop();
      if (!isSent) throw new Error("stop_stream_send_failed");
      await this.resetEncoder();
      if (!isCurrent()) return;
      this.state = "idle";
      this.emergencyStop = undefined;
      this.log("stream_stop", { stopWaitMs: Date.now() - since });
    });
    return isSent;
  }

  async releaseAfterServerClose(reason = "server_close"): Promise<void> {
    if (this.state === "idle") return;
    this.drop("idle");
    this.log("server_closed", { reason });
    await this.inOrder(() => this.resetEncoder());
  }

  /** Drops what waits. Also brings back an uplink that has failed. */
  async abort(reason = "abort"): Promise<void> {
    this.drop("finishing");
    this.log("aborted", { reason });
    const { streams } = this;
    await this.inOrder(() => this.resetEncoder());
    // Of two that came at once, the first may have let the next stream begin.
    if (streams === this.streams) this.state = "idle";
  }

  private async sendChunk(chunk: Uint8Array, isCurrent: () => boolean) {
    const encode = this.codec === "opus" ? this.options.encodeOpus : undefined;
    const packets = encode ? await encode(chunk) : [chunk];
    for (const packet of packets) {
      const fits = () => this.noteBuffered() + packet.length <= MAX_BUFFERED_BYTES[this.codec];
      // Browsers count only between tasks what has left the socket: after a busy moment it looks full and is not.
      if (isCurrent() && !fits()) await sleep(systemClock, 0);
      if (!isCurrent()) return;
      if (!fits() || !this.options.send(packet)) throw new Error(BACKPRESSURE);
      this.noteBuffered();
    }
    if (!isCurrent()) return;
    const { queuedFrames, queuedBytes } = this.counts;
    this.count({ queuedFrames: queuedFrames - 1, queuedBytes: queuedBytes - chunk.length });
  }

  /** Runs a step in its turn, unless its stream is over by then. A step that fails ends the stream. */
  private inStream(step: (isCurrent: () => boolean) => Promise<void>): Promise<void> {
    const started = this.generation.capture();
    const isCurrent = () => this.generation.isCurrent(started);
    return this.inOrder(async () => {
      if (!isCurrent()) return;
      try {
        await step(isCurrent);
      } catch (error) {
        if (isCurrent()) this.fail(errorText(error));
      }
    });
  }

  private fail(reason: string) {
    const { emergencyStop } = this;
    this.drop("failed");
    try {
      emergencyStop?.();
    } catch {
      // The failure is told all the same.
    }
    this.log("send_failed", { reason });
    this.options.onFailure?.(reason);
  }

  private drop(state: UplinkState) {
    this.generation.invalidate();
    this.state = state;
    this.emergencyStop = undefined;
    this.count(nothingQueued);
  }

  private async resetEncoder() {
    if (this.codec === "opus") await this.options.resetOpus?.().catch(() => {});
  }

  private noteBuffered(): number {
    const buffered = this.options.getBufferedAmount?.() ?? 0;
    this.count({ wsBufferedBytesHighWater: Math.max(this.counts.wsBufferedBytesHighWater, buffered) });
    return buffered;
  }

  private count(change: Partial<Counts>) {
    this.counts = { ...this.counts, ...change };
  }

  private log(event: UplinkLogRecord["event"], more: Pick<UplinkLogRecord, "reason" | "stopWaitMs"> = {}) {
    this.options.onLog?.({ event, codec: this.codec, ...this.counts, ...more });
  }
}
