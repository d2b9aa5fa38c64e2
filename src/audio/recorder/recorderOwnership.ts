import { type AudioLease, isPlaybackProfile } from "@/audio/audioLease";

/** One recording, under one lease. */
export interface RecorderRun {
  readonly lease: AudioLease;
  /** No two recordings of the app have the same. */
  readonly recorderGeneration: number;
  /** The device's own number for it, once known. */
  engineGeneration?: number;
  stopping: boolean;
}

/** What tells whose recording an event of the audio module belongs to. */
interface RecorderEventIds {
  transitionEpoch: number;
  recorderGeneration: number;
  engineGeneration: number;
}

let lastGeneration = Date.now() * 1000;
const nextGeneration = () => {
  lastGeneration += 1;
  return lastGeneration;
};

/** Keeps a recorder to one recording at a time, and tells what still belongs to it. */
export class RecorderOwnershipGate {
  private run: RecorderRun | undefined;

  constructor(
    private readonly isLeaseCurrent: (lease: AudioLease) => boolean,
    private readonly allocateGeneration: () => number = nextGeneration,
  ) {}

  begin(lease: AudioLease): RecorderRun {
    if (isPlaybackProfile(lease.profile)) throw new Error("recorder requires a capture audio lease");
    if (!this.isLeaseCurrent(lease)) throw new Error("recorder audio lease is not current");
    if (this.run) throw new Error("recorder already has an active run");
    this.run = { lease, recorderGeneration: this.allocateGeneration(), stopping: false };
    return this.run;
  }

  currentRun(): RecorderRun | undefined {
    return this.run;
  }

  isSameRun(run: RecorderRun): boolean {
    return this.run === run;
  }

  accepts(run: RecorderRun): boolean {
    return this.isSameRun(run) && !run.stopping && this.isLeaseCurrent(run.lease);
  }

  acceptsEvent(run: RecorderRun, event: RecorderEventIds): boolean {
    return (
      this.accepts(run) &&
      event.transitionEpoch === run.lease.transitionEpoch &&
      event.recorderGeneration === run.recorderGeneration &&
      this.bindEngineGeneration(run, event.engineGeneration)
    );
  }

  /** The first number that the device gives counts; false for any other. */
  bindEngineGeneration(run: RecorderRun, engineGeneration: number): boolean {
    if (!this.isSameRun(run) || run.stopping || !(engineGeneration > 0)) return false;
    run.engineGeneration ??= engineGeneration;
    return run.engineGeneration === engineGeneration;
  }

  beginStop(): RecorderRun | undefined {
    if (this.run) this.run.stopping = true;
    return this.run;
  }

  /** False when a stop is already seeing to it. */
  claimFailedStartCleanup(run: RecorderRun): boolean {
    if (!this.isSameRun(run) || run.stopping) return false;
    run.stopping = true;
    return true;
  }

  stopSucceeded(run: RecorderRun): void {
    if (this.isSameRun(run)) this.run = undefined;
  }

  startFailed(run: RecorderRun): void {
    this.stopSucceeded(run);
  }

  /** The device may still record, so nothing new begins until a later stop succeeds. */
  stopFailed(run: RecorderRun): void {
    if (this.isSameRun(run)) run.stopping = true;
  }
}

interface StopFlight {
  leaseId: number;
  recorderGeneration: number;
  promise: Promise<void>;
}

/** Stops the device once for each recording; a stop that failed is tried again. */
export class RecorderNativeStopGate {
  private flight: StopFlight | undefined;

  stop({ lease, recorderGeneration }: RecorderRun, action: () => void | Promise<void>): Promise<void> {
    const { flight } = this;
    if (flight?.leaseId === lease.id && flight.recorderGeneration === recorderGeneration) {
      return flight.promise;
    }
    const next = { leaseId: lease.id, recorderGeneration, promise: Promise.resolve().then(action) };
    this.flight = next;
    next.promise.catch(() => {
      if (this.flight === next) this.flight = undefined;
    });
    return next.promise;
  }
}
