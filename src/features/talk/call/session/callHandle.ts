import type { VOICE_END_REASONS } from "@/analytics/events";
import type { Round } from "@/features/talk/conversation/round";
import type { ReplayedRound, RoundPlayback } from "@/features/talk/conversation/roundPlayback";
import type { VoiceErrorKind } from "@/features/talk/conversation/voiceErrors";
import type { PlanCardData } from "@/features/tutors/planTypes";
import type { MessageKey } from "@/i18n/messages";
import type { VoiceSessionOperations } from "@/voice/session/types";

/** Whether the learner just speaks, or holds a button while speaking. */
export type InterruptMode = "auto" | "ptt";

/** Only a preview says "CONNECTING"; empty outside a call. */
export type CallStage = "" | "CONNECTING" | "WAITING_SPEAK" | "LISTENING" | "PROCESSING" | "SPEAKING";

export type CallEndReason = (typeof VOICE_END_REASONS)[number];

export interface CallStartOptions {
  learningSpaceId?: number;
  inviteId?: string;
  entrySource?: string;
  agentStartsFirstTurn?: boolean;
}

/** One line of the captions. */
export interface CallDisplayLine {
  key: string;
  role: "user" | "ai";
  text: string;
  state: "final" | "live" | "pending";
}

/** All that a call is at this moment. */
export interface RealtimeSessionState extends ReplayedRound {
  /** From the moment that there is somewhere to connect to until the end. */
  inCall: boolean;
  /** The call is being prepared. */
  isConnecting: boolean;
  /** Whether a token is ready before somebody calls. */
  warmupState: "idle" | "warming" | "warm";
  /** Both can hear each other. False while a dropped connection comes back. */
  callConnected: boolean;
  isWsOpen: boolean;
  stage: CallStage;
  /** empty for none; a screen shows the text of `errorKind` */
  error: string;
  errorKind: VoiceErrorKind | undefined;
  /** as the server gave it, or "user_hangup" when it was outside the app; empty while neither has ended anything */
  lastEndReason: string;
  currentSessionId: string;
  /** whole seconds until the call ends because nobody speaks, when they are few */
  idleCountdownSeconds: number | undefined;

  /** The learner is speaking. */
  isUserStreaming: boolean;
  isRecording: boolean;
  /** The tutor can be heard. */
  isTtsPlaying: boolean;
  /** The level of the microphone is published for the whole app, not here. */
  micVolume: number;

  /** The rounds of this call, oldest first. */
  rounds: Round[];
  /** An exchange is under way: the following texts belong to it. */
  showLiveTurn: boolean;
  liveTurnId: string;
  /** what the learner seems to be saying */
  transcript: string;
  /** what the learner said */
  currentUserText: string;
  /** the reply so far; empty until the tutor begins to speak */
  currentAiText: string;
  isAiTextImmediate: boolean;
  /** what the learner says meanwhile, for the next exchange */
  pendingUserTranscript: string;
  callDisplayLines: CallDisplayLine[];
  /** names what the tutor is doing instead of speaking, with a place for `{agent}` */
  toolActionKey: MessageKey | undefined;

  interruptMode: InterruptMode;
  pttPressed: boolean;

  planBoard: PlanCardData | null;
  planBoardOpen: boolean;

  /** A call has no history of its own. */
  isLoadingHistory: boolean;
  historyHasMore: boolean;
  historyLoadingMore: boolean;
  sessionFeedbackStatusMap: ReadonlyMap<string, string>;
}

/** The functions stay the same for the life of the screen. */
export interface RealtimeSessionOperations
  extends Pick<
      VoiceSessionOperations,
      "getAudioPlayedMs" | "getAudioCeilChars" | "getPlaybackRms" | "sendBoardAnswer"
    >,
    Pick<RoundPlayback, "playRoundAudio"> {
  /** Does nothing while there is a call. Never rejects: what goes wrong shows as `error`. */
  startCall(options?: CallStartOptions): Promise<void>;
  /** Everything has stopped when it resolves. The reason is "user_hangup" unless it says otherwise. */
  endCall(reason?: CallEndReason): Promise<void>;
  setInterruptMode(mode: InterruptMode): void;
  /** The button for speaking goes down, and up again. */
  pttPressStart(): void;
  pttPressEnd(): void;
  dismissError(): void;
  loadHistory(): Promise<void>;
  setPlanBoardOpen(isOpen: boolean): void;
}

/** A call with a tutor, as its screen holds it. */
export type RealtimeSessionHandle = RealtimeSessionState & RealtimeSessionOperations;

export const NEW_CALL: RealtimeSessionState = {
  inCall: false,
  isConnecting: false,
  warmupState: "idle",
  callConnected: false,
  isWsOpen: false,
  stage: "",
  error: "",
  errorKind: undefined,
  lastEndReason: "",
  currentSessionId: "",
  idleCountdownSeconds: undefined,
  isUserStreaming: false,
  isRecording: false,
  isTtsPlaying: false,
  micVolume: 0,
  rounds: [],
  showLiveTurn: false,
  liveTurnId: "",
  transcript: "",
  currentUserText: "",
  currentAiText: "",
  isAiTextImmediate: false,
  pendingUserTranscript: "",
  callDisplayLines: [],
  toolActionKey: undefined,
  interruptMode: "auto",
  pttPressed: false,
  playingRoundKey: undefined,
  loadingRoundKey: undefined,
  planBoard: null,
  planBoardOpen: false,
  isLoadingHistory: false,
  historyHasMore: false,
  historyLoadingMore: false,
  sessionFeedbackStatusMap: new Map(),
};
