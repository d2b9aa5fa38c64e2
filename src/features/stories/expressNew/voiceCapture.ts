/*
 * Leads a voice take from permission through recording and encoding to a transcript that can be
 * edited. Each take carries its own chunks, packets and lease, and after a wait the code compares
 * it with the current take before it goes on, so late results are dropped. Raw sound is kept
 * beside the Opus packets, as the fallback for sending and for listening back. `open` must be
 * called before chunks can arrive, and `close` gives the devices back.
 */
import type { AudioLease } from "@/audio/audioLease";
import { createListenBack } from "@/audio/listenBack";
import type { ManagedFilePlayerCore } from "@/audio/managedFilePlayer";
import { mergeArrayBufferChunks, RECORD_SAMPLE_RATE } from "@/audio/pcm";
import type { RecordingServices } from "@/audio/recorder/recorderOptions";
import type { createSttEncoder } from "@/audio/stt/sttEncoder";
import type { ExpressTranscribeRequest } from "@/features/stories/express/api";
import type { MessageKey } from "@/i18n/messages";
import { encodeBase64 } from "@/platform/storage/base64";
import { errorText } from "@/services/errorText";
import { isBusy } from "./transcriptionFailure";

export type VoiceCapturePhase = "idle" | "recording" | "stopping" | "transcribing" | "review";

export interface VoiceCaptureState {
  phase: VoiceCapturePhase;
  transcript: string;
  /** of the last take */
  pcmBytes: number;
  durationMs: number;
  /** of the take that runs */
  elapsedMs: number;
  error: MessageKey | null;
  warning: MessageKey | null;
  /** The microphone is not allowed. */
  showsMicNotice: boolean;
  isPlaying: boolean;
}

export const NOTHING_CAPTURED: VoiceCaptureState = {
  phase: "idle",
  transcript: "",
  pcmBytes: 0,
  durationMs: 0,
  elapsedMs: 0,
  error: null,
  warning: null,
  showsMicNotice: false,
  isPlaying: false,
};

export interface VoiceCaptureServices<Context = object> extends RecordingServices {
  isAudioOwner(lease: AudioLease): boolean;
  encoder: ReturnType<typeof createSttEncoder>;
  transcribe(request: ExpressTranscribeRequest): Promise<string>;
  /** Keeps a sound where a player finds it. */
  keepSound(wavBase64: string): Promise<string>;
  createPlayer(uri: string): Pick<ManagedFilePlayerCore, "play" | "dispose">;
  captureContext(): Context;
  report(errorCode: string, operation: string, error: unknown, context?: Context): void;
  log(event: string, data: Record<string, unknown>): void;
}

/**
 * Exactly 2000 ms is long enough; 1999 ms is refused.
 */
const SHORTEST_TAKE_MS = 2000;
export const LONGEST_TAKE_MS = 90_000;
const TICK_MS = 100;

/** From one press of the record button to its transcript. Everything belongs to its take, so that no two can mix. */
interface Take {
  /**
   * The raw sound, kept even while Opus is in use, because encoding may still fail on the way.
   */
  chunks: Uint8Array[];
  packets: string[];
  /**
   * Turned off by an encoder failure or at the end of the take; chunks still in the queue are then
   * skipped.
   */
  usesOpus: boolean;
  /** Ends when the last chunk has been encoded. */
  encoding: Promise<void>;
  /**
   * Stays 0 until the recorder runs, so waiting for permission does not count towards the
   * duration.
   */
  startedAt: number;
  lease?: AudioLease;
}

/** Records somebody, has it written down, and lets it be heard again. */
export function createVoiceCapture<Context>(
  services: VoiceCaptureServices<Context>,
  tell: (state: VoiceCaptureState) => void,
) {
  const { clock, recorder, encoder, report } = services;
  let state = NOTHING_CAPTURED;
  /** Whatever comes for another take is too late. */
  let take: Take | undefined;
  // Guards the waits of `start`, during which the phase is still idle and a second press would get
  // through.
  let isStarting = false;
  // Outlives its take so that it can be heard during review. It is emptied by a reset, or by the
  // next start once permission is there.
  let lastTake: Uint8Array = new Uint8Array();
  let stopTicking = () => {};

  const show = (change: Partial<VoiceCaptureState>) => {
    state = { ...state, ...change };
    tell(state);
  };
  const listening = createListenBack(
    {
      acquire: (lifecycle) => services.acquireAudio("playback", lifecycle),
      release: services.releaseAudio,
      isOwner: services.isAudioOwner,
      keepSound: services.keepSound,
      createSound: services.createPlayer,
    },
    "express",
    (isPlaying) => show({ isPlaying }),
  );

  function onChunk(pcm: Uint8Array) {
    const own = take;
    if (!own) return;
    // The recorder may use its buffer again.
    const chunk = pcm.slice();
    own.chunks.push(chunk);
    if (!own.usesOpus) return;
    // Chained and not run side by side: packets must keep the order of their chunks, however long
    // each encoding takes. The catch keeps the chain from rejecting, so `stop` can await it.
    own.encoding = own.encoding.then(async () => {
      if (take !== own || !own.usesOpus) return;
      try {
        own.packets.push(...(await encoder.encode(chunk)).map(encodeBase64));
      } catch {
        // The take goes as it is.
        own.usesOpus = false;
      }
    });
  }

  async function giveBack(own: Take) {
    const { lease } = own;
    // Cleared before the wait, so that a second call finds no lease and cannot release it twice.
    own.lease = undefined;
    if (lease) await services.releaseAudio(lease);
  }

  /** Both are tried, whatever becomes of the first. */
  async function endRecording(own: Take) {
    // The awaits run one after the other: the recorder stops before the lease goes. Each error is
    // caught into an object, and the first one is thrown when both are done.
    const outcomes = [
      await recorder.stop().catch((error) => ({ error })),
      await giveBack(own).catch((error) => ({ error })),
    ];
    for (const outcome of outcomes) if (outcome) throw outcome.error;
  }

  /** The take is gone. */
  function drop(change: Partial<VoiceCaptureState> = {}) {
    stopTicking();
    take = undefined;
    show({ phase: "idle", ...change });
  }

  async function start() {
    if (state.phase !== "idle" || isStarting) return;
    isStarting = true;
    const own: Take = { chunks: [], packets: [], usesOpus: false, encoding: Promise.resolve(), startedAt: 0 };
    // Set before the first wait, so that closing or resetting meanwhile can be noticed by
    // comparison.
    take = own;
    const context = services.captureContext();
    try {
      if (!(await services.ensureGranted())) {
        if (take === own) drop({ showsMicNotice: true, error: null });
        return;
      }
      if (take !== own) return;
      lastTake = new Uint8Array();
      // The phase is idle already and `isPlaying` belongs to the listening part, so neither is
      // overwritten. Error, warning and notice of the last take go.
      const { phase, isPlaying, ...empty } = NOTHING_CAPTURED;
      show(empty);
      await open(own);
    } catch (error) {
      // A failure may come after the lease was acquired, so it is given back even when the take is
      // no longer current.
      await endRecording(own).catch(() => {});
      if (take !== own) return;
      // A denial can also arrive as an error from the recorder. It is shown like a refused
      // permission and not reported.
      const isDenied = errorText(error).toLowerCase().includes("microphone permission denied");
      drop(isDenied ? { showsMicNotice: true, error: null } : { error: "express_voice_mic_error" });
      if (!isDenied) report("EXPRESS_VOICE_RECORD_FAILED", "express_record_start", error, context);
    } finally {
      isStarting = false;
    }
  }

  /** The learner may leave, or lose the microphone to somebody else, at every wait. */
  async function open(own: Take) {
    own.usesOpus = await encoder.prepare(RECORD_SAMPLE_RATE);
    if (take !== own) return encoder.destroy();
    const lease = await services.acquireAudio("processed-capture", {
      actor: "express",
      onPreempt() {
        // The lease is already lost, so nothing later may release it.
        own.lease = undefined;
        if (take !== own) return;
        // A take that has ended is still written down.
        if (state.phase === "stopping") show({ phase: "idle" });
        else if (state.phase === "recording" || state.phase === "idle") drop();
        // Nobody awaits this stop, so its failure is swallowed here.
        recorder.stop().catch(() => {});
      },
      quiesce: () => recorder.stop(),
    });
    if (!lease) throw new Error("audio device busy");
    own.lease = lease;
    if (take === own) await recorder.start(lease, { mode: "express" });
    // Either the start was skipped or the take was lost during it. Both paths give the lease back
    // and leave the state to whoever changed it.
    if (take !== own) {
      await endRecording(own).catch(() => {});
      return;
    }
    // The clock starts when the recorder has, and the phase follows at once so that `stop` is
    // accepted.
    own.startedAt = clock.now();
    show({ phase: "recording" });
    tick(own);
  }

  function tick(own: Take) {
    // One timer at a time, each setting the next. At 89,900 ms it goes on; at 90,000 ms it warns
    // and stops the take itself.
    stopTicking = clock.after(TICK_MS, () => {
      const elapsedMs = clock.now() - own.startedAt;
      show({ elapsedMs });
      if (elapsedMs < LONGEST_TAKE_MS) return tick(own);
      show({ warning: "express_voice_auto_stopped" });
      void stop();
    });
  }

  async function stop() {
    const own = take;
    if (state.phase !== "recording" || !own) return;
    stopTicking();
    // Measured before the recorder is stopped, so the time that stopping takes is not counted.
    const durationMs = clock.now() - own.startedAt;
    show({ phase: "stopping", durationMs });
    try {
      await endRecording(own);
    } catch (error) {
      if (take === own) drop({ error: "express_voice_mic_error" });
      return report("EXPRESS_VOICE_RECORD_FAILED", "express_record_stop", error);
    }
    // The take was reset, closed or replaced during the wait. What follows would write into
    // another take's state.
    if (take !== own) return;
    if (durationMs < SHORTEST_TAKE_MS) {
      void encoder.reset();
      return drop({ error: "express_voice_min_duration" });
    }
    // The last chunks may still be in the encoder; without this wait their packets would be
    // missing.
    await own.encoding;
    if (take !== own) return;
    const pcm = mergeArrayBufferChunks(own.chunks);
    lastTake = pcm;
    show({ pcmBytes: pcm.length });
    const opusFrames = own.usesOpus ? own.packets : [];
    // `opusFrames` is the very array that packets are pushed to. Turning this off keeps late
    // chunks out of it and out of the encoder while that is reset.
    own.usesOpus = false;
    await encoder.reset();
    if (take !== own) return;
    const sampleRate = RECORD_SAMPLE_RATE;
    // An encoder that worked but gave no packets also falls back to the raw sound.
    const codec = opusFrames.length > 0 ? "opus" : "pcm";
    services.log("express_stt_upload", { codec, pcmBytes: pcm.length, opusFrames: opusFrames.length });
    await transcribe(
      own,
      codec === "opus"
        ? { codec, sampleRate, opusFrames }
        : { codec, sampleRate, pcmBase64: encodeBase64(pcm) },
    );
  }

  async function transcribe(own: Take, request: ExpressTranscribeRequest) {
    // Taken before the request, so that a report describes the moment of sending and not of
    // failing.
    const context = services.captureContext();
    show({ phase: "transcribing" });
    try {
      const transcript = (await services.transcribe(request)).trim();
      if (take !== own) return;
      show({
        transcript,
        phase: "review",
        ...(!transcript && { warning: "express_voice_transcribe_failed" }),
      });
    } catch (error) {
      if (take !== own) return;
      const warning = isBusy(error) ? "voice_error_service_busy" : "express_voice_transcribe_failed";
      // Failure still leads to review, with an empty transcript, so the learner can type the text.
      show({ transcript: "", phase: "review", warning });
      report("EXPRESS_TRANSCRIBE_FAILED", "express_transcribe", error, context);
    }
  }

  return {
    open: () => recorder.setOnPcmChunk(onChunk),
    start,
    stop,
    /** Forgets the take, also while it is being written down. What is heard of it plays on. */
    reset() {
      lastTake = new Uint8Array();
      // The microphone notice and the playing flag are left out and so keep their values.
      const { isPlaying, showsMicNotice, ...empty } = NOTHING_CAPTURED;
      drop(empty);
    },
    edit: (transcript: string) => show({ transcript, error: null }),
    complain: (error: MessageKey) => show({ error }),
    toggleListening: () => listening.toggle(lastTake),
    onCaptureFailed(reason: string) {
      const own = take;
      if (state.phase !== "recording" || !own) return;
      // Dropped before the recorder is stopped, so a press of stop meanwhile finds no running
      // take.
      drop({ error: "express_voice_mic_error" });
      void endRecording(own).catch(() => {});
      const error = new Error(`express capture failed: ${reason}`);
      report("EXPRESS_VOICE_RECORD_FAILED", "express_capture", error);
    },
    close() {
      const own = take;
      stopTicking();
      take = undefined;
      // Changed without telling the listener, which is about to go. The idle phase lets the
      // machine be opened and started again.
      state = { ...state, phase: "idle" };
      if (own) void endRecording(own).catch(() => {});
      listening.stop();
      void encoder.destroy();
      recorder.setOnPcmChunk(null);
    },
  };
}
