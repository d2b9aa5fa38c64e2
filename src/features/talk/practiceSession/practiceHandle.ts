import type { Round } from "@/features/talk/conversation/round";
import type { ReplayedRound, RoundPlayback } from "@/features/talk/conversation/roundPlayback";
import type { VoiceErrorKind } from "@/features/talk/conversation/voiceErrors";
import type { SummaryListItem } from "@/features/tutors/voiceRecords";
import type { VoiceSessionOperations } from "@/voice/session/types";

/** The longest message that can be typed, in characters as people count them. */
export const TEXT_INPUT_MAX_RUNES = 800;

/** What the tutor and the learner are at; empty when nothing is under way. Only a preview thinks and speaks. */
export type PracticeStage = "" | "LISTENING" | "STREAMING_STT" | "PROCESSING" | "THINKING" | "SPEAKING";

/** All that the screen of a chat draws. */
export interface PracticeSessionState extends ReplayedRound {
  /** oldest first */
  rounds: Round[];
  /** The learner holds the talk button. */
  isPracticeActive: boolean;
  /** The button is held, and the microphone is not ready yet. */
  isPracticeConnecting: boolean;
  /** What was said is not with the server yet: another press is refused. */
  isVoiceTurnProcessing: boolean;
  textDraft: string;
  /** A typed message is out, and its round has not come back. */
  textSending: boolean;
  stage: PracticeStage;
  /** in words for the learner; empty for none */
  error: string;
  /** what the error is about, for the text in the learner's language */
  errorKind: VoiceErrorKind | undefined;
  /** The newest page is loading. */
  isLoadingHistory: boolean;
  bootstrapping: boolean;
  historyHasMore: boolean;
  historyLoadingMore: boolean;
  currentSessionId: string;
  /** The exchange under way is shown below the rounds. */
  showLiveTurn: boolean;
  currentAiText: string;
  currentUserText: string;
  /** The server has the turn, and no round has closed it. */
  isAwaitingAiResponse: boolean;
  isRecording: boolean;
  recordingDurationMs: number;
  /** The tutor can be heard, live or from an earlier round. */
  isTtsPlaying: boolean;
  liveTurnId: string;
  summaries: SummaryListItem[];
  /** by the `roundSeq` of the last round that each tells of */
  roundSeqToSummaryMap: ReadonlyMap<number, SummaryListItem>;
}

/** The functions stay the same for the life of the screen. */
export interface PracticeSessionOperations
  extends Pick<
      VoiceSessionOperations,
      "getAudioPlayedMs" | "getAudioCeilChars" | "getPlaybackRms" | "sendBoardAnswer"
    >,
    Pick<RoundPlayback, "playRoundAudio" | "stopRoundAudio" | "getReplayAudioPlayedMs"> {
  setTextDraft(text: string): void;
  /** The talk button goes down, and up again. Neither ever rejects. */
  startPractice(): Promise<void>;
  stopPractice(): Promise<void>;
  /** Cuts the reply short. Keep the live slot when a press follows at once. */
  interruptResponse(options?: { preserveLiveSlot?: boolean }): void;
  /** Sends the draft, or another text in its place. */
  sendText(text?: string): Promise<void>;
  /** The newest page, or the one before the round with this id. Resolves to how many rounds came. */
  loadHistory(before?: number): Promise<number>;
  dismissError(): void;
  /** Makes sure that there is a session. Rejects when there is none to be had; the error shows by then. */
  resumeSession(): Promise<void>;
  endSession(): Promise<void>;
}

/** A chat with a tutor, as its screen holds it. */
export type PracticeSessionHandle = PracticeSessionState & PracticeSessionOperations;

export const NEW_PRACTICE: PracticeSessionState = {
  rounds: [],
  isPracticeActive: false,
  isPracticeConnecting: false,
  isVoiceTurnProcessing: false,
  textDraft: "",
  textSending: false,
  stage: "",
  error: "",
  errorKind: undefined,
  isLoadingHistory: true,
  bootstrapping: false,
  historyHasMore: false,
  historyLoadingMore: false,
  currentSessionId: "",
  showLiveTurn: false,
  currentAiText: "",
  currentUserText: "",
  isAwaitingAiResponse: false,
  isRecording: false,
  recordingDurationMs: 0,
  isTtsPlaying: false,
  liveTurnId: "",
  playingRoundKey: undefined,
  loadingRoundKey: undefined,
  summaries: [],
  roundSeqToSummaryMap: new Map(),
};
