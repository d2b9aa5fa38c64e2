import { AudioSessionCoordinator } from "@/audio/sessionCoordinator";
import type { scriptedClock } from "@/platform/scriptedClock";
import type { PcmStreamPlayer, PlaybackState, PlaybackStateEvent } from "@/platform/sound/pcmAudio";
import { NativeStreamSink } from "@/voice/nativeStreamSink";
import type { MessageData, RtviEnvelope } from "@/voice/protocol";
import type { MessageTransportOptions, SocketTransportOptions } from "@/voice/transport";
import type { VoiceSessionServices } from "./sessionServices";
import type { VoiceSessionOptions } from "./types";

// For tests: a server, a device and a learner that follow a script. What the client does with them is the client's own.

type ScriptClock = ReturnType<typeof scriptedClock>;

/** A player that takes as long as the sound does, and writes down which frames were heard. */
function scriptedPlayer(clock: ScriptClock) {
  const heard: number[] = [];
  let listener = (_event: PlaybackStateEvent) => {};
  let stream = { epoch: 0, generation: 0 };
  let sound = { startedAt: 0, ms: 0, hasEnded: false };

  const isOpen = (epoch: number, generation: number) =>
    stream.epoch === epoch && stream.generation === generation;
  const positionMs = () => Math.min(sound.ms, clock.now() - sound.startedAt);
  const tell = (state: PlaybackState) =>
    listener({
      state,
      positionMs: positionMs(),
      bufferedMs: sound.ms - positionMs(),
      transitionEpoch: stream.epoch,
      streamGeneration: stream.generation,
      engineGeneration: 1,
    });
  function finishLater() {
    const own = stream;
    const isOver = () => own === stream && sound.hasEnded && positionMs() >= sound.ms;
    clock.after(sound.ms - positionMs(), () => {
      if (isOver()) tell("idle");
    });
  }
  const player = {
    addListener(_name: string, callback: typeof listener) {
      listener = callback;
      return { remove() {} };
    },
    async reset(epoch: number, generation: number) {
      stream = { epoch, generation };
      sound = { startedAt: 0, ms: 0, hasEnded: false };
    },
    async appendFrame(sequence: number, _codec: number, data: Uint8Array, epoch: number, generation: number) {
      if (!isOpen(epoch, generation)) return;
      heard.push(sequence);
      if (sound.ms === 0) sound.startedAt = clock.now();
      sound.ms += data.length / 48;
      tell("playing");
    },
    async markStreamEnded(epoch: number, generation: number) {
      if (!isOpen(epoch, generation)) return;
      sound.hasEnded = true;
      finishLater();
    },
    async stop() {
      stream = { epoch: 0, generation: 0 };
    },
    getPositionMs: async () => positionMs(),
  } as unknown as PcmStreamPlayer;
  return { player, heard };
}

/** The server's end of one socket. */
export function scriptedSocket(options: SocketTransportOptions) {
  const { callbacks } = options;
  const sent: RtviEnvelope[] = [];
  const socket = {
    url: options.url,
    sent,
    isOpen: false,
    open() {
      socket.isOpen = true;
      callbacks.onOpen?.();
    },
    says: (type: string, data?: MessageData) => callbacks.onEnvelope({ label: "rtvi-ai", type, data }),
    tells: (t: string, d?: MessageData, ids?: MessageData) => socket.says("server-message", { t, d, ...ids }),
    /** Each frame holds 100 ms of sound. */
    speaks(...frames: number[]) {
      for (const frame of frames) callbacks.onAudioFrame?.(frame, 0, new Uint8Array(4800));
    },
    closes(code = 1006, reason = "") {
      socket.isOpen = false;
      callbacks.onClose?.({ code, reason });
    },
    /** the subjects of what the client sent */
    heard: () => sent.map(({ type, data }) => String(data?.t ?? type)),
  };
  const send = (envelope: RtviEnvelope) => {
    if (socket.isOpen) sent.push(envelope);
    return socket.isOpen;
  };
  const transport = {
    connect() {},
    send,
    sendAudio: () => socket.isOpen,
    isOpen: () => socket.isOpen,
    getBufferedAmount: () => 0,
    poll() {},
    close: () => socket.closes(),
  };
  return { socket, transport };
}

/** The server's end of a chat: what it is asked, and how it answers. */
function scriptedRequests(news: string[]) {
  let callbacks: MessageTransportOptions["callbacks"];
  const server = {
    says: (type: string, data?: MessageData) => callbacks.onEnvelope({ label: "rtvi-ai", type, data }),
    tells: (t: string, d?: MessageData, ids?: MessageData) => server.says("server-message", { t, d, ...ids }),
    fails: (cause: unknown) => callbacks.onError?.(cause),
    /** Replaced by a test to answer late, or not at all. */
    createSession: async (): Promise<{ sessionId: string; planCard?: MessageData }> => ({
      sessionId: "talk",
    }),
    answers: async () => {},
    /** under which the learner's answer on the board came */
    turnId: "",
  };
  const createMessageTransport: VoiceSessionServices["createMessageTransport"] = (options) => {
    callbacks = options.callbacks;
    const ask = async (what: string) => {
      news.push(what);
      await server.answers();
    };
    const transport = {
      currentSessionId: "",
      async createSession(personaKey: string) {
        news.push(`session with ${personaKey}`);
        const session = await server.createSession();
        transport.currentSessionId = session.sessionId;
        if (session.planCard) callbacks.onPlanCard?.(session.planCard);
        return session;
      },
      submitTextTurn: (text: string) => ask(`says ${text}`),
      submitAudioTurn: () => ask("speaks"),
      submitInteractionTurn: (_answer: MessageData, turnId: string) => {
        server.turnId = turnId;
        return ask("chooses");
      },
      abort: () => news.push("abort"),
      endSession: async () => {
        news.push("end");
      },
      endSessionById: async (id: string) => {
        news.push(`end ${id}`);
      },
    };
    return transport;
  };
  return { server, createMessageTransport };
}

export function scriptedServices(clock: ScriptClock) {
  const news: string[] = [];
  const sockets: ReturnType<typeof scriptedSocket>["socket"][] = [];
  const { player, heard } = scriptedPlayer(clock);
  const { server, createMessageTransport } = scriptedRequests(news);
  /** what the device's sound was set up for, one after the other */
  const device: string[] = [];
  const audio = new AudioSessionCoordinator({
    adapter: {
      async applyProfile(profile, transitionEpoch) {
        device.push(profile);
        return { transitionEpoch, sessionSampleRate: 24_000 };
      },
      quiesce: async () => {},
      async idle() {
        device.push("idle");
      },
    },
    clock,
  });
  const isAudioOwner = audio.isOwner.bind(audio);
  const services: VoiceSessionServices = {
    createSocket(options) {
      const { socket, transport } = scriptedSocket(options);
      sockets.push(socket);
      return transport;
    },
    createMessageTransport,
    fetch: () => Promise.reject(new Error("nobody asks")),
    createSink: (onDrained, options) =>
      new NativeStreamSink(onDrained, undefined, options, { player, isAudioOwner, clock }),
    acquireAudio: audio.acquire.bind(audio),
    releaseAudio: audio.release.bind(audio),
    isAudioOwner,
    clock,
    log() {},
    recordEnvelope() {},
    recordError: (_category, event) => news.push(event),
    captureErrorContext: () => ({ accountSegmentId: "", reportingEpoch: "", capturedAt: 0 }),
    reportError: ({ errorCode }) => news.push(errorCode),
  };
  return { services, audio, device, news, sockets, player, heard, server };
}

/** Writes down what the owner of a conversation is told. */
export const listening = (news: string[]): Partial<VoiceSessionOptions> => ({
  onConnectionFailed: (reason) => news.push(`gave up: ${reason}`),
  onError: (error) => news.push(`error ${error.code}: ${error.message}`),
  onCommitRound: ({ userText, aiText }) => news.push(`committed ${userText}/${aiText}`),
  onFinalizeRound: ({ userText, aiText }) => news.push(`finalized ${userText}/${aiText}`),
  onConversationEnded: (reason) => news.push(`ended: ${reason}`),
  onInterruptRejected: (reason) => news.push(`not interrupted: ${reason}`),
  onPlaybackError: (reason) => news.push(`silent: ${reason}`),
  onPlan: (updated) => news.push(updated ? "plan changed" : "plan"),
});
