import { RECORD_SAMPLE_RATE } from "@/audio/pcm";
import type { SttCallbacks } from "@/audio/stt/sttTypes";
import type { fetchVoiceHistory } from "@/features/tutors/api";
import { normalizeVoiceRoundFields } from "@/features/tutors/voiceRecords";
import { scriptedClock, settled } from "@/platform/scriptedClock";
import { encodeBase64 } from "@/platform/storage/base64";
import type { ReplayOptions } from "@/voice/replay/replayServices";
import { scriptedServices } from "@/voice/session/scriptedSession";
import { createVoiceClient } from "@/voice/session/voiceClient";
import type { PracticeOptions, PracticeServices } from "./practiceServices";
import { createPracticeSession } from "./practiceSession";

// For tests: a chat whose server, recogniser, microphone and player follow a script. The conversation itself is real.

const SPACE = "X-Corvane-Learning-Space-Id";
/** 100 ms */
const REPLY_SOUND = encodeBase64(new Uint8Array(4800));

type HistoryPage = Awaited<ReturnType<typeof fetchVoiceHistory>>;

/** Rounds as the server keeps them. */
export const pageOf = (...ids: number[]): HistoryPage => ({
  list: ids.map((id) => normalizeVoiceRoundFields({ id, userText: `said ${id}`, aiText: `reply ${id}` })),
  hasMore: false,
});

export async function scriptedChat(change: Partial<PracticeOptions> = {}) {
  const clock = scriptedClock();
  const { services, audio, news, server } = scriptedServices(clock);
  const stored = new Map<string, string>();
  const reports: string[] = [];

  let hear: SttCallbacks = {};
  const recogniser = {
    isReady: false,
    token: "",
    /** chunks of speech that it will answer together */
    unanswered: 0,
    connects: async () => {},
    /** once the learner has finished */
    finishes: () => {},
    hears: (text: string) => hear.onPartial?.(text, 0, 0),
    understands(text: string) {
      recogniser.unanswered = 0;
      hear.onFinal?.(text, 0, 0, { text });
    },
    fails: (code?: string) => hear.onError?.("stt failed", code),
  };
  const close = () => {
    recogniser.isReady = false;
    recogniser.unanswered = 0;
  };

  let listen = (_pcm: Uint8Array, _rms: number, _rate: number) => {};
  const microphone = {
    isAllowed: true,
    starts: async () => RECORD_SAMPLE_RATE,
    /** Talks for a second; loud enough to be speech, or not. */
    hears(rms = 2000) {
      for (let chunk = 0; chunk < 10; chunk += 1) listen(new Uint8Array(3200), rms, RECORD_SAMPLE_RATE);
    },
    fails: (_reason: string) => {},
  };

  let replayOptions = (): ReplayOptions => ({});
  const replay = {
    plays: async () => replayOptions().onPlaybackStart?.(),
    ends: () => replayOptions().onPlaybackEnd?.(),
  };

  const backend = {
    token: async () => ({ token: "vt", sessionId: "", personaKey: "mei", expiresAt: 0 }),
    history: async (_before?: number): Promise<HistoryPage> => pageOf(1),
  };

  let options: PracticeOptions = { sessionToken: "me", ownerId: "7", personaKey: "mei", ...change };
  const practice = createPracticeSession(
    {
      clock,
      monotonicNow: clock.now,
      sseBaseUrl: "",
      openConversation: (wishes) => createVoiceClient(services, wishes),
      openRecorder({ onCaptureFailed = () => {} }, tell) {
        microphone.fails = onCaptureFailed;
        return {
          async start() {
            const rate = await microphone.starts();
            tell({ isRecording: true, micVolume: 0, recordingDurationMs: 0 });
            return rate;
          },
          async stop() {
            tell({ isRecording: false, micVolume: 0, recordingDurationMs: 0 });
          },
          setOnPcmChunk(consumer) {
            listen = consumer ?? listen;
          },
        };
      },
      openRecognition: () => ({
        prewarm: async () => {},
        canReuse: () => recogniser.isReady,
        async connect(token) {
          if (recogniser.isReady && token !== recogniser.token) close();
          await recogniser.connects();
          Object.assign(recogniser, { isReady: true, token });
        },
        setDiagnosticContext() {},
        sendPcm() {
          recogniser.unanswered += 1;
        },
        finalize: async () => recogniser.finishes(),
        isReady: () => recogniser.isReady,
        getCodec: () => "pcm",
        abortTurn: close,
        releaseConnection: close,
        disconnect: close,
        updateCallbacks(callbacks) {
          hear = callbacks;
        },
      }),
      openReplay(latest) {
        replayOptions = latest;
        return {
          mount: () => () => {},
          playFrames: () => replay.plays(),
          playUrl: () => replay.plays(),
          playChunk() {},
          markStreamEnded() {},
          stop: async () => {},
          getPlayedMs: () => 0,
        };
      },
      ensureMicrophone: async () => microphone.isAllowed,
      refreshMicrophone: async () => {},
      acquireAudio: services.acquireAudio,
      releaseAudio: services.releaseAudio,
      isAudioOwner: services.isAudioOwner,
      buildVoiceHeaders: async () => ({ Authorization: `Bearer ${options.sessionToken}`, [SPACE]: "3" }),
      createVoiceToken: () => backend.token(),
      fetchHistory: ({ before }) => backend.history(before),
      fetchSummaries: async () => ({ summaries: [] }),
      store: {
        getItem: async (key) => stored.get(key) ?? null,
        setItem: async (key, text) => void stored.set(key, text),
      },
      whenIdle: (work) => work(),
      plan: { applyLiveCard() {}, clear() {} },
      board: { applyBoardUpdate() {}, clear() {} },
      log() {},
      captureErrorContext: services.captureErrorContext,
      reportError: ({ errorCode }) => reports.push(errorCode),
      countLearning: () => news.push("learned"),
    } satisfies PracticeServices,
    options,
  );
  const leave = practice.open();
  await settled();
  let rounds = 41;
  /** The tutor says two words, which take 200 ms. */
  const replies = (aiText = "Hello there", turnId = "") => {
    rounds += 1;
    server.says("bot-llm-text", { text: aiText, turnId });
    for (const seq of [1, 2]) server.tells("audio", { seq, data: REPLY_SOUND }, { turnId });
    server.says("bot-tts-stopped", { turnId });
    server.tells("turn-complete", { id: rounds, sessionId: "talk", aiText }, { turnId });
  };
  server.answers = async () => replies();

  return {
    ...practice.operations,
    clock,
    audio,
    server,
    news,
    reports,
    stored,
    recogniser,
    microphone,
    replay,
    backend,
    leave,
    state: practice.getState,
    setOptions(next: Partial<PracticeOptions>) {
      options = { ...options, ...next };
      practice.setOptions(options);
    },
    replies,
  };
}
