import type { AudioAccess, AudioLease } from "@/audio/audioLease";
import type { createVoiceRecorder } from "@/audio/recorder/recorder";
import type { RecorderState, VoiceRecorderOptions } from "@/audio/recorder/recorderOptions";
import type { createSttSocket } from "@/audio/stt/sttSocket";
import type { WordSnapItem } from "@/features/lab/wordsnap/packs";
import type { WordSnapTurnResult } from "@/features/lab/wordsnap/round";
import type { createVoiceSession } from "@/features/tutors/api";
import type { Clock } from "@/platform/clock";
import type {
  AutomaticErrorContext,
  AutomaticErrorReport,
} from "@/services/diagnostics/automaticErrorReporting";

/** All that a spoken question touches outside itself. */
export interface WordSnapVoiceServices extends AudioAccess {
  clock: Clock;
  openRecorder(
    options: VoiceRecorderOptions,
    tell: (state: RecorderState) => void,
  ): Pick<ReturnType<typeof createVoiceRecorder>, "start" | "stop" | "setOnPcmChunk">;
  openRecognition(): Pick<
    ReturnType<typeof createSttSocket>,
    | "canReuse"
    | "connect"
    | "configureUtterance"
    | "sendPcm"
    | "finalize"
    | "abortTurn"
    | "disconnect"
    | "updateCallbacks"
  >;
  createVoiceToken: typeof createVoiceSession;
  /** Asks the learner when the system still lets it. */
  ensureMicrophone(): Promise<boolean>;
  captureErrorContext(): AutomaticErrorContext;
  reportError(report: AutomaticErrorReport): void;
}

/** What the screen wants. The latest ones count. */
export interface WordSnapVoiceOptions {
  /** A question is asked now. */
  active: boolean;
  item: WordSnapItem | undefined;
  /** whatever could be said in this round */
  candidates: string[];
  /** Another one is another question. */
  questionKey: string;
  onResult(result: WordSnapTurnResult): void;
  onCountdownCue(seconds: number, lease: AudioLease): void;
  /** Without a lease: whatever cue sounds. */
  stopCountdownCue(lease?: AudioLease): void | Promise<void>;
  /** False while the app itself can be heard. */
  shouldSendAudio(): boolean;
  /** No answer can be given, whatever the learner says. */
  onFatalError(message: string, code?: string): void;
}

export type WordSnapVoiceState =
  "preparing" | "listening" | "judging" | "correct" | "wrong" | "no_answer" | "error" | "paused";

export interface WordSnapVoice {
  state: WordSnapVoiceState;
  /** the latest that was heard */
  transcript: string;
  countdownSeconds: number;
  isRecording: boolean;
}

export const WORDSNAP_MIC_DENIED_CODE = "MIC_DENIED";
