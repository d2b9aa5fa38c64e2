import { createShownState } from "@/data/shownState";
import { type AudioFrame, type MessageData, type RtviEnvelope, serverMessageData } from "@/voice/protocol";
import { pickStringAny } from "@/voice/recordReader";
import { summarizeVoiceEnvelope } from "@/voice/trace/envelopeSummary";
import { InterruptedAudioGate } from "@/voice/turns/gates";
import { TurnMachine } from "@/voice/turns/turnMachine";
import { createAudioHealth } from "./audioHealth";
import { createSessionEffects } from "./sessionEffects";
import type { VoiceSessionServices } from "./sessionServices";
import { createTutorVoice } from "./tutorVoice";
import type { VoiceClient, VoiceSessionOptions, VoiceSessionState } from "./types";

type SharedOperations = Pick<
  VoiceClient,
  | "getState"
  | "subscribe"
  | "setOptions"
  | "getAudioPlayedMs"
  | "getAudioCeilChars"
  | "getPlaybackRms"
  | "isSinkPlaying"
  | "activateAudioLease"
  | "detachAudioLease"
  | "takeTurnAudio"
>;

/** What every conversation is, whichever way it travels: its turns, its sound, and what a screen sees of it. */
export function createConversation(
  services: VoiceSessionServices,
  initialOptions: VoiceSessionOptions,
  onPlayedOut: () => void = () => {},
) {
  const { mode } = initialOptions;
  const machine = new TurnMachine();
  const lateAudio = new InterruptedAudioGate();
  const store = createShownState<VoiceSessionState>({
    state: machine.getState(),
    revealText: "",
    transcript: "",
    pendingTranscript: "",
    connected: false,
    ready: false,
    connectionPhase: "idle",
    sinkPlaying: false,
  });
  const { show } = store;
  let options = initialOptions;
  let sessionId = "";
  let connectionGeneration = 0;
  let lastKind = "";
  let isFailureReported = false;

  function log(event: string, data?: object) {
    services.log(event, { ...context(), ...data });
  }

  const voice = createTutorVoice({ createSink: services.createSink, log }, mode, {
    onDrained() {
      onPlayedOut();
      effects.perform(machine.onAudioDrained());
    },
    onFailed: onPlaybackFailed,
    onCancelled: () => effects.perform(machine.onAudioCancelled()),
  });
  const health = createAudioHealth(services.clock, log);
  const effects = createSessionEffects(
    { clock: services.clock, log },
    { machine, voice, lateAudio, health, options: () => options, show, onReady },
  );

  function context() {
    const { turnId, streamId, phase } = machine.getState();
    const { connectionPhase } = store.getState();
    return {
      diagnosticsVersion: 1,
      mode,
      sessionId,
      turnId,
      streamId,
      phase,
      connectionPhase,
      connectionGeneration,
      sinkAvailable: voice.sink() !== undefined,
    };
  }

  function onPlaybackFailed(reason: string) {
    effects.perform(machine.onAudioFailed());
    options.onPlaybackError?.(reason);
  }

  function onReady(data: MessageData) {
    sessionId = pickStringAny(data, ["conversationId", "sessionId"]);
    log("v2_bot_ready_received");
    options.onReady?.(data);
    health.ready();
  }

  /** What cannot be dealt with is dropped; the conversation goes on with the next. */
  function dispatch(envelope: RtviEnvelope) {
    try {
      services.recordEnvelope(envelope);
      const subject = serverMessageData(envelope)?.t;
      const type = subject ? `${envelope.type}:${subject}` : envelope.type;
      if (type !== lastKind) services.log("ws_env", { type });
      lastKind = type;
      options.onProgress?.();
      effects.perform(machine.ingest(envelope));
    } catch (error) {
      reportDispatchFailure(envelope, error);
    }
  }

  function reportDispatchFailure(envelope: RtviEnvelope, error: unknown) {
    const effectType = effects.takeFailed();
    const envelopeType = envelope.type;
    const facts = { ...context(), ...summarizeVoiceEnvelope(envelope), envelopeType, effectType };
    services.recordError("voice", "v2_envelope_dispatch_failed", error, facts);
    if (isFailureReported) return;
    isFailureReported = true;
    const { turnId, streamId } = machine.getState();
    services.reportError({
      category: "voice",
      errorCode: "VOICE_ENVELOPE_DISPATCH_FAILED",
      operation: `${mode}_envelope_dispatch`,
      screen: "Voice",
      error,
      finalFailure: true,
      context: { sessionId, turnId, streamId, phase: effectType, reason: envelopeType },
    });
  }

  function onAudioFrame(frame: AudioFrame, isCurrent: boolean) {
    const { seq, codec, payload } = frame;
    const count = (disposition: string) => health.countDownlink(disposition, payload.length, seq, codec);
    if (!isCurrent) return count("stale");
    if (lateAudio.isBlocked(services.clock.now())) {
      voice.noteArrival(frame);
      return count("interrupted");
    }
    try {
      const disposition = voice.sink() ? "forwarded" : "no_sink";
      effects.perform(machine.ingestAudioFrame(frame));
      count(disposition);
    } catch (error) {
      count("failed");
      const facts = { seq, codec, byteLength: payload.length, effectType: effects.takeFailed() };
      services.recordError("voice", "v2_audio_dispatch_failed", error, { ...context(), ...facts });
    }
  }

  const operations: SharedOperations = {
    getState: store.getState,
    subscribe: store.subscribe,
    setOptions(next) {
      options = next;
    },
    getAudioPlayedMs: voice.playedMs,
    getAudioCeilChars: effects.ceilChars,
    getPlaybackRms: () => voice.sink()?.getPlaybackRms() ?? 0,
    isSinkPlaying: voice.isPlaying,
    async activateAudioLease(lease) {
      if (!voice.requireSink()) throw new Error("native audio stream player unavailable");
      if (!(await voice.activate(lease))) throw new Error("voice audio sink activation rejected");
    },
    detachAudioLease: (lease) => voice.sink()?.detachLease(lease),
    takeTurnAudio: voice.takeTurnAudio,
  };

  return {
    operations,
    machine,
    voice,
    health,
    store,
    show,
    log,
    perform: effects.perform,
    options: () => options,
    dispatch,
    onAudioFrame,
    interrupt(optimistic: boolean) {
      const performed = machine.interruptLocally(undefined, undefined, optimistic);
      effects.perform(performed);
      return { finalized: performed.some(({ type }) => type === "finalizeRound") };
    },
    onPlaybackFailed,
    /** A connection begins, or begins anew. */
    connecting(generation: number) {
      connectionGeneration = generation;
      sessionId = "";
      health.begin();
    },
    forgetFailures() {
      isFailureReported = false;
    },
    leave() {
      health.end("disconnect");
      effects.stopWaiting();
      voice.dispose();
    },
  };
}

export type Conversation = ReturnType<typeof createConversation>;
