/** When a connection's first seconds are summed up. */
export const VOICE_HEALTH_PROBE_MS = [3000, 10_000, 30_000];

const INTERVAL_MS = 5000;

export interface AudioSummary {
  reason: string;
  elapsedMs: number;
  frames: number;
  bytes: number;
  /** frames by what became of them, such as "forwarded" */
  dispositions: Record<string, number>;
  firstFrameDelayMs: number | null;
  lastSeq?: number;
  lastCodec?: number;
}

/** Counts frames of sound and now and then sums them up, since one line a frame would drown the log. */
export class VoiceAudioCounters {
  private startedAt = Date.now();
  private lastLoggedAt = this.startedAt;
  private frames = 0;
  private bytes = 0;
  private counts: Record<string, number> = {};
  private firstFrameDelayMs: number | null = null;
  private lastSeq: number | undefined;
  private lastCodec: number | undefined;

  constructor(private readonly emit: (summary: AudioSummary) => void) {}

  reset(startedAt = Date.now()): void {
    this.startedAt = startedAt;
    this.lastLoggedAt = startedAt;
    this.frames = 0;
    this.bytes = 0;
    this.counts = {};
    this.firstFrameDelayMs = null;
    this.lastSeq = undefined;
    this.lastCodec = undefined;
  }

  record(disposition: string, bytes: number, seq?: number, codec?: number, now = Date.now()): void {
    const seen = this.counts[disposition] ?? 0;
    this.frames += 1;
    this.bytes += bytes;
    this.firstFrameDelayMs ??= Math.max(0, now - this.startedAt);
    this.counts[disposition] = seen + 1;
    this.lastSeq = seq;
    this.lastCodec = codec;
    if (seen === 0) this.flush(disposition, now);
    else if (now - this.lastLoggedAt >= INTERVAL_MS) this.flush("interval", now);
  }

  flush(reason: string, now = Date.now()): void {
    this.lastLoggedAt = now;
    try {
      this.emit({
        reason,
        elapsedMs: Math.max(0, now - this.startedAt),
        frames: this.frames,
        bytes: this.bytes,
        dispositions: { ...this.counts },
        firstFrameDelayMs: this.firstFrameDelayMs,
        lastSeq: this.lastSeq,
        lastCodec: this.lastCodec,
      });
    } catch {
      // A conversation goes on without its log.
    }
  }
}
