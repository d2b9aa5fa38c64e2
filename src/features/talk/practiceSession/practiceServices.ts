import type { AudioLease } from "@/audio/audioLease";
import type { createSttSocket } from "@/audio/stt/sttSocket";
import type { ConversationServices } from "@/features/talk/conversation/conversationServices";
import type { fetchSummaryList, fetchVoiceHistory } from "@/features/tutors/api";
import type { RecentIntent, VoiceStartCommand } from "@/routes";

type SttSocket = ReturnType<typeof createSttSocket>;

/** All that a chat touches outside itself. */
export interface PracticeServices extends ConversationServices {
  /** for the log only */
  monotonicNow(): number;
  sseBaseUrl: string;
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
  refreshMicrophone(): Promise<unknown>;
  isAudioOwner(lease: AudioLease): boolean;
  buildVoiceHeaders(): Promise<Record<string, string>>;
  fetchHistory: typeof fetchVoiceHistory;
  fetchSummaries: typeof fetchSummaryList;
  /** Runs once nothing moves any more. */
  whenIdle(work: () => void): void;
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
