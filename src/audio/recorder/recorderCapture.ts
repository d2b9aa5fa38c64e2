/*
 * Offers two ways to the microphone behind one interface: one inside the player's module, the
 * other a recorder of its own. The recorder calls `prepare`, `listen` and `start` in that order,
 * and `stop` at the end. Both decode base64 audio and pass it to the owner, after the ownership
 * gate has confirmed that the run still counts. The duplex way also ties the device's engine
 * number to the run and measures how long the start takes.
 */
import { RECORD_SAMPLE_RATE } from "@/audio/pcm";
import { normalizeSttInputSampleRate } from "@/audio/stt/sttSampleRate";
import type { MicDataEvent, PcmPlayerSubscription, PcmStreamPlayer } from "@/platform/sound/pcmAudio";
import type { pcmRecorder } from "@/platform/sound/pcmRecorder";
import { decodeBase64 } from "@/platform/storage/base64";
import type { RecorderOwnershipGate, RecorderRun } from "./recorderOwnership";
import { RecorderStartupTimingGate, recorderStartupTimingFields } from "./recorderTiming";

/** A way to the microphone. */
interface RecorderCapture {
  prepare(run: RecorderRun): void;
  /** Hands on what this run hears; takes the place of any earlier run. */
  listen(run: RecorderRun): void;
  /** Gives the sample rate once the microphone is open. */
  start(run: RecorderRun): Promise<number>;
  stop(run: RecorderRun): Promise<void>;
  /**
   * Drops the listener without stopping the device.
   */
  detach(): void;
}

/** What a way to the microphone needs of its recorder. */
export interface CaptureOwner {
  ownership: RecorderOwnershipGate;
  /**
   * A function, because the recorder puts a new object in place for each start.
   */
  context(): Record<string, unknown>;
  log(event: string, data: Record<string, unknown>): void;
  onChunk(run: RecorderRun, pcm: Uint8Array, sampleRate: number): void;
  onUnreadable(run: RecorderRun, error: unknown): void;
  /** The microphone was taken away. */
  onLost(run: RecorderRun, reason: string): void;
}

/** Stands in every entry, on all devices; whoever searches the logs knows it. */
const PLATFORM = "android";
/**
 * Goes to the native module as the capture mode and also into the log, so a change here alters
 * both.
 */
const DUPLEX = "duplex";
export const DUPLEX_MODULE = "CorvanePCMStreamPlayer.mic";
export const DUPLEX_CAPTURE = `${DUPLEX_MODULE}(${DUPLEX})`;

/** The microphone of a call, in the same module that plays the tutor, so that she does not hear herself. */
export function createDuplexCapture(
  player: PcmStreamPlayer | null,
  monotonicNow: () => number,
  owner: CaptureOwner,
): RecorderCapture {
  const { ownership, log } = owner;
  // Shared by all runs of this capture; the generation passed with each mark keeps their times
  // apart.
  const timing = new RecorderStartupTimingGate();
  let subscription: PcmPlayerSubscription | undefined;

  function calls() {
    const { startMicCaptureWithMode, stopMicCapture } = player ?? {};
    // Looked up on use, so a recorder can be created without a player. Both functions are required
    // even for a start, so that no microphone is opened that could not be stopped. They are called
    // apart from the player and must not rely on `this`.
    if (!startMicCaptureWithMode || !stopMicCapture) {
      throw new Error("managed native recorder unavailable; rebuild the development client");
    }
    return { startMicCaptureWithMode, stopMicCapture };
  }

  function logTiming(complete: ReturnType<RecorderStartupTimingGate["completeIfReady"]>) {
    if (!complete) return;
    const fields = recorderStartupTimingFields(complete);
    log("recorder_first_audio_frame_timing", { ...complete.diagnosticContext, ...fields });
  }

  function receive(run: RecorderRun, event: MicDataEvent) {
    // Also binds the engine number if this event comes before the answer to the start.
    if (!ownership.acceptsEvent(run, event)) return;
    // The ids and the audio are taken out so that `timings` holds only what is left for the log.
    const { base64, bytes, sampleRate, transitionEpoch, recorderGeneration, engineGeneration, ...timings } =
      event;
    // Marked before decoding, so the decoding time stays out of the measurement. A frame without
    // bytes does not count as the first.
    if (bytes > 0) logTiming(timing.markFirstFrame(run.recorderGeneration, monotonicNow(), timings));
    try {
      // A rate of 0 or none falls back to the rate that was asked for.
      owner.onChunk(run, decodeBase64(base64 ?? ""), sampleRate || RECORD_SAMPLE_RATE);
    } catch (error) {
      owner.onUnreadable(run, error);
    }
  }

  return {
    prepare({ lease: { transitionEpoch }, recorderGeneration }) {
      log("recorder_init", {
        nativeModule: DUPLEX_CAPTURE,
        targetSampleRate: RECORD_SAMPLE_RATE,
        captureMode: DUPLEX,
        platform: PLATFORM,
        transitionEpoch,
        recorderGeneration,
      });
    },
    listen(run) {
      // Overwrites the earlier subscription without removing it, so `detach` has to come first, as
      // it does in the recorder's `open`.
      subscription = player?.addListener("onMicData", (event) => receive(run, event));
    },
    async start(run) {
      const { startMicCaptureWithMode } = calls();
      const { recorderGeneration, lease } = run;
      const context = { ...owner.context() };
      const requestedAt = monotonicNow();
      // Without a press time the request counts as the press: pressed at 1000 and requested at
      // 1040 gives 40 ms, no press gives 0.
      const pressedAt = Number(context.pttPressedAtMonotonicMs ?? requestedAt);
      // Must precede the native call, since a frame that finds no record is lost to the timing.
      timing.begin(recorderGeneration, pressedAt, requestedAt, context);
      const { sampleRate, engineGeneration, ...timings } = await startMicCaptureWithMode(
        RECORD_SAMPLE_RATE,
        DUPLEX,
        lease.transitionEpoch,
        recorderGeneration,
      );
      const resolvedAt = monotonicNow();
      logTiming(timing.markNativeResolved(recorderGeneration, resolvedAt, timings));
      log("recorder_native_start_resolved", {
        transitionEpoch: lease.transitionEpoch,
        recorderGeneration,
        jsClockDomain: "performance_now",
        jsPressToNativeRequestMs: requestedAt - pressedAt,
        jsNativeRequestToResolvedMs: resolvedAt - requestedAt,
        ...timings,
      });
      // A frame may have bound a number already, and the answer must then agree: 7 from the frame
      // and 8 here is a mismatch. It also fails once the run is stopping.
      if (!ownership.bindEngineGeneration(run, engineGeneration)) {
        throw new Error("native recorder generation mismatch");
      }
      return normalizeSttInputSampleRate(sampleRate);
    },
    async stop({ lease, recorderGeneration }) {
      await calls().stopMicCapture(lease.transitionEpoch, recorderGeneration);
      // Reached only when the device has stopped; naming the generation spares the record of
      // another run.
      timing.clear(recorderGeneration);
    },
    detach() {
      subscription?.remove();
      subscription = undefined;
    },
  };
}

/** The microphone alone. */
export function createPlainCapture(recorder: typeof pcmRecorder, owner: CaptureOwner): RecorderCapture {
  return {
    prepare() {
      owner.log("recorder_init", {
        nativeModule: "pcmRecorder",
        nativeSampleRate: RECORD_SAMPLE_RATE,
        targetSampleRate: RECORD_SAMPLE_RATE,
        platform: PLATFORM,
      });
      recorder.init({ sampleRate: RECORD_SAMPLE_RATE, bufferSize: 2048 });
    },
    listen(run) {
      const onData = (base64: string) => {
        // The data carries no ids, so the run held by this closure is what tells a late chunk from
        // a current one.
        if (!owner.ownership.accepts(run)) return;
        let pcm: Uint8Array;
        // Only the decoding is inside the `try`, so an error thrown by `onChunk` is not taken for
        // unreadable audio.
        try {
          pcm = decodeBase64(base64 ?? "");
        } catch (error) {
          owner.onUnreadable(run, error);
          return;
        }
        // The event names no rate, so the one given to `init` is passed on.
        owner.onChunk(run, pcm, RECORD_SAMPLE_RATE);
      };
      recorder.on("data", onData, (reason) => owner.onLost(run, reason));
    },
    async start({ recorderGeneration }) {
      await recorder.start(recorderGeneration);
      return RECORD_SAMPLE_RATE;
    },
    stop: ({ recorderGeneration }) => recorder.stop(recorderGeneration),
    detach() {},
  };
}

/** All phones share the two ways above. */
export const iosAudioRecorder = null;
export const isIOSAudioRecorderAvailable = false;
