import type { ConnectionPhase } from "./types";

export interface ConnectionSnapshot {
  phase: ConnectionPhase;
  /** Each attempt has its own; what comes from an older one is late. */
  generation: number;
  retryCount: number;
  failureReason: string;
}

export type ConnectionEffect =
  | { type: "connect"; generation: number; delayMs: number }
  | { type: "failed"; generation: number; reason: string };

const IDLE: ConnectionSnapshot = { phase: "idle", generation: 0, retryCount: 0, failureReason: "" };

/** Decides when a call connects, tries again and gives up. What it has used up of its retries stays used. */
export class RealtimeConnectionMachine {
  private snapshot = IDLE;

  constructor(private readonly options: { maxRetries: number; retryDelayMs: number }) {}

  getSnapshot(): ConnectionSnapshot {
    return this.snapshot;
  }

  isCurrent(generation: number): boolean {
    const { phase } = this.snapshot;
    return generation === this.snapshot.generation && phase !== "idle" && phase !== "failed";
  }

  start(): ConnectionEffect[] {
    const generation = this.snapshot.generation + 1;
    this.snapshot = { ...IDLE, phase: "connecting", generation };
    return [{ type: "connect", generation, delayMs: 0 }];
  }

  beginAttempt(generation: number): boolean {
    return this.isCurrent(generation) && this.enter("connecting");
  }

  opened(generation: number): boolean {
    return this.isCurrent(generation) && this.snapshot.phase === "connecting" && this.enter("open");
  }

  ready(generation: number): boolean {
    if (!this.isCurrent(generation) || this.snapshot.phase !== "open") return false;
    this.snapshot = { ...this.snapshot, failureReason: "" };
    return this.enter("ready");
  }

  fail(generation: number, reason: string): ConnectionEffect[] {
    if (!this.isCurrent(generation)) return [];
    const { maxRetries, retryDelayMs } = this.options;
    const { retryCount } = this.snapshot;
    if (retryCount >= maxRetries) {
      this.snapshot = { ...this.snapshot, phase: "failed", failureReason: reason };
      return [{ type: "failed", generation, reason }];
    }
    this.snapshot = {
      phase: "retrying",
      generation: generation + 1,
      retryCount: retryCount + 1,
      failureReason: reason,
    };
    return [{ type: "connect", generation: generation + 1, delayMs: retryDelayMs * 2 ** retryCount }];
  }

  stop(): void {
    this.snapshot = { ...IDLE, generation: this.snapshot.generation + 1 };
  }

  private enter(phase: ConnectionPhase): true {
    this.snapshot = { ...this.snapshot, phase };
    return true;
  }
}
