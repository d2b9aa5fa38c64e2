import type { AudioLease, AudioLeaseLifecycle } from "@/audio/audioLease";
import type { PcmChunkConsumer, VoiceRecorderOptions } from "@/audio/recorder/recorderOptions";
import type { SttCallbacks, SttFinalResult } from "@/audio/stt/sttTypes";
import type { WordSnapItem } from "@/features/lab/wordsnap/packs";
import type { WordSnapTurnResult } from "@/features/lab/wordsnap/round";
import { scriptedClock, settled } from "@/platform/scriptedClock";
import type { AutomaticErrorReport } from "@/services/diagnostics/automaticErrorReporting";
import { createWordSnapVoice } from "./voiceEngine";
import type { WordSnapVoiceOptions } from "./voiceServices";

// For tests: a device, a recogniser and a game, all moved by hand.

export const wordOf = (id: string, ...aliases: string[]): WordSnapItem => ({
  id,
  emoji: "🐾",
  zhHint: id,
  answer: id,
  ipa: `/${id}/`,
  accepts: aliases,
  answers: [
    {
      answerKey: `${id}_key`,
      text: id,
      ipa: `/${id}/`,
      speechLocale: "en-US",
      isPrimary: true,
      sortOrder: 0,
      aliases: aliases.map((value) => ({ value, kind: "other" })),
    },
  ],
});

export async function scriptedVoice(change: Partial<WordSnapVoiceOptions> = {}) {
  const clock = scriptedClock(Date.UTC(2027, 0, 1));
  const results: WordSnapTurnResult[] = [];
  const failures: (string | undefined)[][] = [];
  const reports: AutomaticErrorReport[] = [];
  /** what the device and the service were asked, in order */
  const told: string[] = [];
  const device = {
    isAllowed: true,
    starts: async () => 16_000,
    stops: async () => {},
    grants: async (): Promise<boolean> => true,
    isAppAudible: false,
  };
  const service = { connects: async () => {}, isConnected: false, tokenLife: 600 };
  let lifecycle: AudioLeaseLifecycle | undefined;
  let leases = 0;
  let tokens = 0;
  let recording: VoiceRecorderOptions = {};
  let hear: PcmChunkConsumer = () => {};
  let callbacks: SttCallbacks = {};
  let utterance = 0;

  const cut = (what: string) => () => {
    service.isConnected = false;
    told.push(what);
  };
  let options: WordSnapVoiceOptions = {
    active: true,
    item: wordOf("sheep", "lamb"),
    candidates: ["sheep", "cat"],
    questionKey: "sheep:0",
    onResult: (result) => results.push(result),
    onCountdownCue: (seconds) => told.push(`cue ${seconds}`),
    stopCountdownCue: () => {},
    shouldSendAudio: () => !device.isAppAudible,
    onFatalError: (...failure) => failures.push(failure),
    ...change,
  };
  const voice = createWordSnapVoice(
    {
      clock,
      openRecorder(recorderOptions, tell) {
        recording = recorderOptions;
        const show = (isRecording: boolean) => tell({ isRecording, micVolume: 0, recordingDurationMs: 0 });
        return {
          async start() {
            const rate = await device.starts();
            show(true);
            return rate;
          },
          async stop() {
            await device.stops();
            show(false);
          },
          setOnPcmChunk: (consumer) => {
            hear = consumer ?? (() => {});
          },
        };
      },
      openRecognition: () => ({
        canReuse: () => service.isConnected,
        async connect(token) {
          told.push(`connect ${token}`);
          await service.connects();
          service.isConnected = true;
        },
        configureUtterance(_config, generation = 0) {
          utterance = generation;
        },
        sendPcm: () => void told.push("sound"),
        finalize: async () => void told.push("finalize"),
        abortTurn: cut("abort"),
        disconnect: cut("disconnect"),
        updateCallbacks(next) {
          callbacks = next;
        },
      }),
      async createVoiceToken() {
        tokens += 1;
        const expiresAt = clock.now() + service.tokenLife * 1000;
        return { token: `t${tokens}`, sessionId: "", personaKey: "jasmine", expiresAt };
      },
      ensureMicrophone: async () => device.isAllowed,
      async acquireAudio(profile, asked) {
        told.push("lease");
        if (!(await device.grants())) return null;
        lifecycle = asked;
        leases += 1;
        return { id: leases, profile, actor: asked.actor, transitionEpoch: leases } satisfies AudioLease;
      },
      releaseAudio: async ({ id }) => void told.push(`release ${id}`),
      captureErrorContext: () => ({}) as never,
      reportError: (report) => reports.push(report),
    },
    options,
  );
  const close = voice.open();
  await settled();

  return {
    ...voice,
    close,
    clock,
    results,
    failures,
    told,
    device,
    service,
    reported: () => reports.map(({ errorCode, context }) => `${errorCode} ${context?.reason}`),
    async ask(next: Partial<WordSnapVoiceOptions>) {
      options = { ...options, ...next };
      voice.setOptions(options);
      await settled();
    },
    speaks(rate = 16_000, rms = 900) {
      hear(new Uint8Array(2), rms, rate);
    },
    /** The recogniser, about what is being said or about an earlier utterance. */
    hears: (text: string, about = utterance) => callbacks.onPartial?.(text, 1, about),
    async understands(final: Partial<SttFinalResult>, about = utterance) {
      const text = final.text ?? "";
      callbacks.onFinal?.(text, 1, about, { text, ...final });
      await settled();
    },
    async refuses(message: string, code?: string) {
      callbacks.onError?.(message, code);
      await settled();
    },
    async losesMicrophone(reason: Parameters<AudioLeaseLifecycle["onPreempt"]>[0]) {
      lifecycle?.onPreempt(reason);
      await lifecycle?.quiesce();
      await settled();
    },
    async hearsNothing(reason: string) {
      recording.onCaptureFailed?.(reason);
      await settled();
    },
    utterance: () => utterance,
  };
}
