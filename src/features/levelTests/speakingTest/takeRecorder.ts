/*
 * Turns presses, audio chunks and device events into a TakeState, which goes to tell as a whole.
 * record asks for permission and hands over to begin, which takes the audio lease and starts the
 * device; stop measures, closes both and keeps or drops the answer. They share current, the
 * recording that still counts: work that has waited compares its own recording with it and goes
 * quiet if they differ. open must come before recording, since it connects the chunks; close
 * disconnects them.
 */
import type { AudioLease } from "@/audio/audioLease";
import { mergeArrayBufferChunks } from "@/audio/pcm";
import type { RecordingServices } from "@/audio/recorder/recorderOptions";

/** A recorded answer. */
export interface SpeakingTake {
  /** 16-bit little-endian mono samples of 16 kHz */
  pcm: Uint8Array;
  durationMs: number;
}

export interface TakeState {
  phase: "idle" | "recording" | "stopping";
  take: SpeakingTake | null;
  problem: "failed" | "too_short" | null;
  /** The microphone is not allowed. */
  needsPermission: boolean;
}

export const NO_TAKE: TakeState = { phase: "idle", take: null, problem: null, needsPermission: false };

type Failure = "start" | "stop" | "capture";

export interface TakeServices<Context> extends RecordingServices {
  captureContext(): Context;
  report(state: Failure, error: unknown, isExpected: boolean, context: Context): void;
  /** Whatever sounds would be heard again in the new recording. */
  silence(): void;
}

/** From one press of the microphone to its end. Whatever comes for another one is too late. */
interface Recording<Context> {
  chunks: Uint8Array[];
  startedAt: number;
  context: Context;
  lease?: AudioLease;
}

class DeviceBusyError extends Error {}

/** Records one answer at a time. One that is too short, or that somebody else cuts off, is none. */
export function createTakeRecorder<Context>(
  services: TakeServices<Context>,
  minSeconds: number,
  tell: (state: TakeState) => void,
) {
  const { clock, recorder } = services;
  let state = NO_TAKE;
  let current: Recording<Context> | undefined;
  // Covers the wait for permission and device, while phase is still idle; without it a second
  // press would start another recording.
  let isStarting = false;
  let isOpen = true;

  function show(change: Partial<TakeState>) {
    state = { ...state, ...change };
    tell(state);
  }

  /** Both are tried, whatever becomes of the first. */
  async function end(own: Recording<Context>) {
    const { lease } = own;
    // Cleared before the first wait, so that a second end of the same recording, as when close()
    // comes during begin(), does not release the lease twice.
    own.lease = undefined;
    const steps = [() => recorder.stop(), async () => lease && services.releaseAudio(lease)];
    const failures: unknown[] = [];
    for (const step of steps) await step().catch((error: unknown) => failures.push(error));
    if (failures.length > 0) throw failures[0];
  }

  function fail(own: Recording<Context>, failure: Failure, error: unknown) {
    // Dropped first, so that later chunks and callbacks of this recording find it no longer
    // current.
    current = undefined;
    services.report(failure, error, error instanceof DeviceBusyError, own.context);
    show({ phase: "idle", take: null, problem: "failed" });
  }

  async function record(): Promise<void> {
    if (state.phase !== "idle" || isStarting) return;
    isStarting = true;
    show({ problem: null });
    try {
      const isGranted = await services.ensureGranted();
      // The screen may have closed while permission was being asked for; no lease is taken then.
      if (!isOpen) return;
      if (!isGranted) return show({ needsPermission: true });
      show({ needsPermission: false, take: null });
      services.silence();
      await begin({ chunks: [], startedAt: 0, context: services.captureContext() });
    } finally {
      isStarting = false;
    }
  }

  async function begin(own: Recording<Context>) {
    // Set before the device starts, so that its first chunks have somewhere to go.
    current = own;
    try {
      const lease = await services.acquireAudio("processed-capture", {
        actor: "assessment-speaking",
        onPreempt() {
          // The lease is already lost, so a later end() must find nothing to release.
          own.lease = undefined;
          // An answer that has just ended is kept.
          if (current === own && state.phase !== "stopping") {
            current = undefined;
            show({ phase: "idle" });
          }
          recorder.stop().catch(() => {});
        },
        quiesce: () => recorder.stop(),
      });
      if (!lease) throw new DeviceBusyError("audio device busy");
      own.lease = lease;
      // current may have changed while the lease was awaited; the device then stays off and the
      // lease is given back below.
      if (current === own) await recorder.start(lease, { mode: "assessment" });
    } catch (error) {
      await end(own).catch(() => {});
      if (current === own) fail(own, "start", error);
      return;
    }
    // The learner has left meanwhile, or the microphone is somebody else's.
    if (current !== own) return end(own).catch(() => {});
    // Time counts from here, not from the press: started at 4,000 and stopped at 24,000 ms makes
    // 20,000.
    own.startedAt = clock.now();
    show({ phase: "recording" });
  }

  async function stop(): Promise<void> {
    const own = current;
    if (state.phase !== "recording" || !own) return;
    // Taken before the device closes, so that a slow stop adds nothing to the answer.
    const durationMs = clock.now() - own.startedAt;
    show({ phase: "stopping" });
    try {
      await end(own);
    } catch (error) {
      if (current === own) fail(own, "stop", error);
      return;
    }
    if (current !== own) return;
    current = undefined;
    const isLongEnough = durationMs >= minSeconds * 1000;
    show({
      phase: "idle",
      take: isLongEnough ? { pcm: mergeArrayBufferChunks(own.chunks), durationMs } : null,
      problem: isLongEnough ? null : "too_short",
    });
  }

  return {
    record,
    stop,
    onCaptureFailed(reason: string) {
      const own = current;
      // A failure while stopping is ignored here; stop() already decides about that recording.
      if (state.phase !== "recording" || !own) return;
      fail(own, "capture", new Error(`assessment capture failed: ${reason}`));
      end(own).catch(() => {});
    },
    forgetProblem: () => show({ problem: null }),
    open() {
      isOpen = true;
      // The recorder may use its buffer again.
      recorder.setOnPcmChunk((pcm) => current?.chunks.push(pcm.slice()));
    },
    close() {
      const own = current;
      isOpen = false;
      current = undefined;
      // Reset without tell. A phase left at recording would make record() refuse after the next
      // open().
      state = { ...state, phase: "idle" };
      if (own) end(own).catch(() => {});
      recorder.setOnPcmChunk(null);
    },
  };
}
