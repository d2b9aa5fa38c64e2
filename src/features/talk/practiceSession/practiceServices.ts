import type { AudioLease, AudioLeaseLifecycle, AudioSessionProfile } from "@/audio/audioLease";
import type { createVoiceRecorder } from "@/audio/recorder/recorder";
import type { RecorderState, VoiceRecorderOptions } from "@/audio/recorder/recorderOptions";
import type { createSttSocket } from "@/audio/stt/sttSocket";
import type { createVoiceSession, fetchSummaryList, fetchVoiceHistory } from "@/features/tutors/api";
import type { PlanCardPayload } from "@/features/tutors/planTypes";
import type { Clock } from "@/platform/clock";
import type { KeyValueStore } from "@/platform/storage/keyValueStore";
import type { RecentIntent, VoiceStartCommand } from "@/routes";
import type {
  AutomaticErrorContext,
  AutomaticErrorReport,
} from "@/services/diagnostics/automaticErrorReporting";
import type { MessageData } from "@/voice/protocol";
import type { ReplayOptions } from "@/voice/replay/replayServices";
import type { createRoundReplay } from "@/voice/replay/roundReplay";
import type { VoiceClient, VoiceSessionOptions } from "@/voice/session/types";

type Recorder = ReturnType<typeof createVoiceRecorder>;
type SttSocket = ReturnType<typeof createSttSocket>;
type RoundReplay = ReturnType<typeof createRoundReplay>;

/** All that a chat touches outside itself. */
export interface PracticeServices {
  clock: Clock;
  /** for the log only */
  monotonicNow(): number;
  sseBaseUrl: string;
  openConversation(options: VoiceSessionOptions): VoiceClient;
  openRecorder(
    options: VoiceRecorderOptions,
    tell: (state: RecorderState) => void,
  ): Pick<Recorder, "start" | "stop" | "setOnPcmChunk">;
  openRecognition(): Pick<
    SttSocket,
    | "prewarm"
    | "canReuse"
    | "connect"
    | "setDiagnosticContext"
    | "sendPcm"
    | "finalize"
    | "isReady"
    | "getCodec"
    | "abortTurn"
    | "releaseConnection"
    | "disconnect"
    | "updateCallbacks"
  >;
  openReplay(
    options: () => ReplayOptions,
    showPlaying: (isPlaying: boolean) => void,
  ): Pick<
    RoundReplay,
    "mount" | "playFrames" | "playUrl" | "playChunk" | "markStreamEnded" | "stop" | "getPlayedMs"
  >;
  /** Asks the learner when the system still lets it. */
  ensureMicrophone(): Promise<boolean>;
  refreshMicrophone(): Promise<unknown>;
  acquireAudio(profile: AudioSessionProfile, lifecycle: AudioLeaseLifecycle): Promise<AudioLease | null>;
  releaseAudio(lease: AudioLease): Promise<void>;
  isAudioOwner(lease: AudioLease): boolean;
  buildVoiceHeaders(): Promise<Record<string, string>>;
  createVoiceToken: typeof createVoiceSession;
  fetchHistory: typeof fetchVoiceHistory;
  fetchSummaries: typeof fetchSummaryList;
  store: Pick<KeyValueStore, "getItem" | "setItem">;
  /** Runs once nothing moves any more. */
  whenIdle(work: () => void): void;
  plan: { applyLiveCard(card: PlanCardPayload, options: { autoOpen: boolean }): void; clear(): void };
  board: { applyBoardUpdate(payload: MessageData): void; clear(): void };
  log(event: string, data?: Record<string, unknown>): void;
  captureErrorContext(): AutomaticErrorContext;
  reportError(report: AutomaticErrorReport): void;
  /** The learner has talked with a tutor. */
  countLearning(): void;
}

/** What the screen knows. The latest ones count. */
export interface PracticeOptions {
  /** without one nothing is loaded */
  sessionToken: string | null;
  /** empty while it is not known who is signed in */
  ownerId: string;
  /** empty while the tutor is not known */
  personaKey: string;
  startCommand?: VoiceStartCommand;
  scene?: string;
  recentIntent?: RecentIntent;
  /** 0 until it is known */
  learningSpaceId?: number;
  onServerNudge?(news: { roundCount: number; nudge: string }): void;
}
