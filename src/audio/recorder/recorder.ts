/*
 * Runs one microphone recording at a time and hands its PCM chunks to a replaceable consumer.
 * `start` claims a run from the ownership gate, opens the duplex or the plain capture for it, then
 * starts the limit timer, the duration tick and the watch. Chunks come back through `owner` into
 * `onChunk`, which feeds the counts, the meter and the consumer. `stop` marks the run as stopping
 * first, so late chunks are refused, then resets the shown state and closes the device. Opening,
 * restarting and the timers ask `ownership.accepts(run)` again, since a stop or a lost lease may
 * have come in between.
 */
import type { AudioLease } from "@/audio/audioLease";
import { resetVoiceInputVolume } from "@/audio/levelStore";
import { pcmRms } from "@/audio/pcm";
import { type Clock, createTimer } from "@/platform/clock";
import type { PcmStreamPlayer } from "@/platform/sound/pcmAudio";
import type { pcmRecorder } from "@/platform/sound/pcmRecorder";
import type { AutomaticErrorReport } from "@/services/diagnostics/automaticErrorReporting";
import { errorText } from "@/services/errorText";
import {
  type CaptureOwner,
  createDuplexCapture,
  createPlainCapture,
  DUPLEX_CAPTURE,
  DUPLEX_MODULE,
} from "./recorderCapture";
import { createRecorderMeter } from "./recorderMeter";
import {
  MAX_RECORDING_MS,
  NOT_RECORDING,
  type PcmChunkConsumer,
  type RecorderStartOptions,
  type RecorderState,
  type VoiceRecorderOptions,
} from "./recorderOptions";
import { RecorderNativeStopGate, RecorderOwnershipGate, type RecorderRun } from "./recorderOwnership";
import { createRecorderStats } from "./recorderStats";
import { createRecorderWatch, isCall } from "./recorderWatch";

/**
 * Counted over a whole recording, not in a row: a chunk that decodes does not set the count back.
 */
const REPORTED_DECODE_FAILURES = 10;

export interface RecorderServices {
  isLeaseCurrent(lease: AudioLease): boolean;
  player: PcmStreamPlayer | null;
  plainRecorder: typeof pcmRecorder;
  log(event: string, data: Record<string, unknown>): void;
  report(failure: AutomaticErrorReport): void;
  clock: Clock;
  /**
   * Used for the startup timing of the duplex capture alone; durations shown and logged here come
   * from `clock`, and the two must not be subtracted from each other.
   */
  monotonicNow(): number;
}

/** Records one voice at a time under a lease, and notices when the microphone gives nothing. */
export function createVoiceRecorder(
  { isLeaseCurrent, player, plainRecorder, log, report, clock, monotonicNow }: RecorderServices,
  initialOptions: VoiceRecorderOptions,
  tell: (state: RecorderState) => void,
) {
  const ownership = new RecorderOwnershipGate(isLeaseCurrent);
  const stopGate = new RecorderNativeStopGate();
  const meter = createRecorderMeter(clock);
  const watch = createRecorderWatch(clock, { hearsNothing, restart, giveUp });
  const maxDuration = createTimer(clock);
  const tick = createTimer(clock);

  let options = initialOptions;
  // Read from the options just this once; `setOptions` leaves it alone.
  let consumer = initialOptions.onPcmChunk;
  let state = NOT_RECORDING;
  let context: RecorderStartOptions = {};
  // Above 0 only while the microphone is open, which is how `start` knows it can answer at once.
  let sampleRate = 0;
  let startedAt = 0;
  let starting: { lease: AudioLease; promise: Promise<number> } | undefined;
  let stopping: Promise<void> | undefined;
  let failedGeneration: number | undefined;
  let unreadable = { generation: 0, count: 0, isReported: false };

  // The entry's own fields come last, so they win over caller fields of the same name.
  const write = (event: string, data: object) => log(event, { ...context, ...data });
  let stats = createRecorderStats(clock, write);
  const show = (change: Partial<RecorderState>) => {
    state = { ...state, ...change };
    tell(state);
  };
  const idsOf = (run?: RecorderRun) => ({
    transitionEpoch: run?.lease.transitionEpoch,
    recorderGeneration: run?.recorderGeneration,
  });

  const owner: CaptureOwner = {
    ownership,
    context: () => context,
    log: write,
    onChunk,
    onUnreadable,
    // `giveUp` acts on the current run, so a loss told by an earlier run must be dropped here.
    onLost: (run, reason) => ownership.accepts(run) && giveUp(reason),
  };
  const duplex = createDuplexCapture(player, monotonicNow, owner);
  const plain = createPlainCapture(plainRecorder, owner);
  const captureOf = (run: RecorderRun) => (isCall(run) ? duplex : plain);
  // The gate gives one run one device stop. If `stop` comes while a failed start is being cleaned
  // up, `close` later gets the promise of the stop already made.
  const stopCapture = (run: RecorderRun) => stopGate.stop(run, () => captureOf(run).stop(run));

  function standDown() {
    watch.end();
    maxDuration.stop();
    tick.stop();
    duplex.detach();
    sampleRate = 0;
    startedAt = 0;
    show(NOT_RECORDING);
    resetVoiceInputVolume();
    if (options.enableWaveform) meter.resetWaveform();
  }

  // A repeated call with the same lease gets the open rate or the pending promise, and its options
  // are ignored. Another lease is refused while a start is pending, and any start is refused while
  // a stop runs. Errors of `ownership.begin` become rejections, so callers need no `try` around
  // the call itself.
  function start(lease: AudioLease, startOptions: RecorderStartOptions = {}): Promise<number> {
    const active = ownership.currentRun();
    if (active?.lease.id === lease.id && ownership.accepts(active) && sampleRate > 0) {
      return Promise.resolve(sampleRate);
    }
    if (starting) {
      if (starting.lease.id === lease.id) return starting.promise;
      return Promise.reject(new Error("recorder start already in progress"));
    }
    if (stopping) return Promise.reject(new Error("recorder stop in progress"));
    let run: RecorderRun;
    try {
      run = ownership.begin(lease);
    } catch (error) {
      return Promise.reject(error);
    }
    // The callback runs in a later microtask, so it cannot come before `starting` is set below,
    // even if `begin` fails at once.
    const promise = begin(run, startOptions).finally(() => {
      starting = undefined;
    });
    starting = { lease, promise };
    return promise;
  }

  async function begin(run: RecorderRun, startOptions: RecorderStartOptions): Promise<number> {
    const { maxDurationMs = MAX_RECORDING_MS } = options;
    context = { ...startOptions };
    if (options.enableWaveform) meter.resetWaveform();
    write("recorder_start_requested", { profile: run.lease.profile, ...idsOf(run), maxDurationMs });
    try {
      return await open(run, maxDurationMs);
    } catch (error) {
      // Cleanup is awaited before the error goes on, so the caller hears of the failure after the
      // attempt to release the device has ended.
      await abandon(run);
      write("recorder_start_failed", { ...idsOf(run), message: errorText(error) });
      throw error;
    }
  }

  async function open(run: RecorderRun, maxDurationMs: number): Promise<number> {
    const capture = captureOf(run);
    const { durationTickMs = 250 } = options;
    stats = createRecorderStats(clock, write);
    duplex.detach();
    capture.prepare(run);
    // Must come before `capture.start`, since frames may arrive before the device has answered.
    capture.listen(run);
    const rate = await capture.start(run).catch((error) => {
      // A device that is stopped while it opens fails in words of its own.
      if (ownership.accepts(run)) throw error;
      return 0;
    });
    // Catches both the 0 from above and a device that opened after the run had lost its lease or
    // been stopped.
    if (!ownership.accepts(run)) throw new Error("recorder audio lease superseded during start");

    sampleRate = rate;
    startedAt = clock.now();
    show({ isRecording: true, recordingDurationMs: 0 });
    // The limit was read at the start, while the callback is read when the timer fires;
    // `setOptions` during a recording changes only the latter.
    maxDuration.start(maxDurationMs, () => {
      if (!ownership.accepts(run)) return;
      write("recorder_max_duration_reached", { maxDurationMs });
      options.onMaxDurationReached?.();
    });
    const showDuration = () => {
      if (!ownership.accepts(run)) return;
      // Measured from `startedAt` instead of adding up ticks, so delays do not pile up: a 250 ms
      // tick that comes 40 ms late shows 290.
      show({ recordingDurationMs: clock.now() - startedAt });
      tick.start(durationTickMs, showDuration);
    };
    if (durationTickMs > 0) tick.start(durationTickMs, showDuration);
    watch.begin(run);
    return rate;
  }

  /** A stop that has come meanwhile sees to the device itself. */
  async function abandon(run: RecorderRun) {
    // A lost lease does not set `stopping`, so a start overtaken that way is claimed and its
    // device stopped here.
    if (ownership.claimFailedStartCleanup(run)) {
      try {
        await stopCapture(run);
        ownership.startFailed(run);
      } catch (error) {
        write("recorder_failed_start_cleanup_failed", { ...idsOf(run), message: errorText(error) });
        // Keeps the run in place, so `ownership.begin` refuses new ones. The cleanup error is only
        // logged, and the caller gets the error of the start.
        ownership.stopFailed(run);
      }
    }
    standDown();
  }

  function stop(): Promise<void> {
    if (stopping) return stopping;
    const run = ownership.beginStop();
    // Written before `standDown`, which sets `startedAt` to 0 and would lose the duration.
    write("recorder_stop_requested", {
      ...idsOf(run),
      recordingDurationMs: startedAt > 0 ? clock.now() - startedAt : 0,
      ...stats.counts(),
      lastRms: stats.lastRms(),
    });
    standDown();
    stopping = close(run).finally(() => {
      stopping = undefined;
    });
    return stopping;
  }

  async function close(run?: RecorderRun) {
    // A start still under way ends first: it finds its run no longer accepted, fails and leaves
    // the device to this stop. Its error goes to its own caller.
    await starting?.promise.catch(() => {});
    if (run) {
      try {
        await stopCapture(run);
        ownership.stopSucceeded(run);
      } catch (error) {
        ownership.stopFailed(run);
        write("recorder_stop_failed", { ...idsOf(run), message: errorText(error) });
        // The run stays marked as stopping, and the stop gate forgets the failed attempt, so
        // calling `stop` again retries the same run.
        throw error;
      }
    }
    context = {};
  }

  function onChunk(run: RecorderRun, pcm: Uint8Array, rate: number) {
    if (pcm.length === 0) {
      stats.addEmpty();
      // Empty chunks matter to the watch only until the first chunk with bytes. `hasSound` asks
      // for bytes, not loudness, so a silent room counts as sound.
      if (!stats.hasSound()) watch.onEmptyChunk(run);
      return;
    }
    watch.onSound();
    const rms = pcmRms(pcm);
    // -1 marks a chunk that came before the start had finished.
    stats.add(pcm, rms, rate, startedAt > 0 ? clock.now() - startedAt : -1);
    if (options.enableWaveform) meter.publishWaveform(pcm);
    const micVolume = meter.publishLevel(rms);
    if (micVolume !== undefined && (options.enableVolumeMeter ?? true)) show({ micVolume });
    consumer?.(pcm, rms, rate);
  }

  function onUnreadable(run: RecorderRun, error: unknown) {
    if (!isCall(run)) stats.addUnreadable();
    const { emptyChunks } = stats.counts();
    const details = isCall(run) ? { nativeModule: DUPLEX_MODULE } : { emptyChunks };
    write("recorder_decode_failed", { message: errorText(error), ...details });
    const { recorderGeneration: generation } = run;
    // `isReported` is carried over on purpose of the spread, so a recorder reports once in its
    // life: failures 1 to 9 are only logged, the tenth is reported, later ones are logged again.
    if (unreadable.generation !== generation) unreadable = { ...unreadable, generation, count: 0 };
    unreadable.count += 1;
    if (unreadable.count < REPORTED_DECODE_FAILURES || unreadable.isReported) return;
    unreadable.isReported = true;
    report({
      category: "audio",
      errorCode: "VOICE_RECORDER_DECODE_FAILED",
      operation: "recorder_decode",
      screen: "Voice",
      error,
      finalFailure: true,
      context: { attempt: unreadable.count },
    });
  }

  function hearsNothing(run: RecorderRun): boolean {
    return state.isRecording && ownership.accepts(run) && !stats.hasSound();
  }

  /** A restart that fails gives no sound either, which the next check notices. */
  async function restart(run: RecorderRun, event: string, retry: number) {
    // Functions, so that each step begins only after its ownership check. The stop goes past
    // `stopGate`: the gate would remember it for this run, and the real stop later would get that
    // finished promise while the restarted device went on recording.
    const steps = [
      () => plain.stop(run).catch(() => {}),
      () => plain.prepare(run),
      () => plain.listen(run),
      () => plain.start(run),
    ];
    try {
      for (const step of steps) {
        if (!ownership.accepts(run)) return;
        await step();
      }
      write(event, { retry, ...stats.counts() });
    } catch (error) {
      write("recorder_start_failed", { ...idsOf(run), message: errorText(error) });
    }
  }

  function giveUp(reason: string) {
    const run = ownership.currentRun();
    // The watch and a lost microphone can both end here for one run; only the first is told to the
    // caller. The run itself stays current until `stop`.
    if (!run || failedGeneration === run.recorderGeneration) return;
    failedGeneration = run.recorderGeneration;
    if (isCall(run)) {
      const elapsedMs = clock.now() - startedAt;
      write("recorder_health_failed", { elapsedMs, nativeModule: DUPLEX_CAPTURE, ...stats.counts() });
    }
    write("recorder_capture_failed", { reason, ...idsOf(run) });
    options.onCaptureFailed?.(reason);
  }

  return {
    start,
    stop,
    setOnPcmChunk(next?: PcmChunkConsumer | null) {
      // With null, chunks are still counted and metered but go to nobody.
      consumer = next ?? undefined;
    },
    setOptions(next: VoiceRecorderOptions) {
      options = next;
    },
  };
}
