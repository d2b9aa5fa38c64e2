import type { AudioLease, AudioSessionProfile } from "@/audio/audioLease";
import type { RecentIntent } from "@/routes";
import type { AvatarCommand } from "@/voice/avatarCommand";
import type { MessageData, VoiceMode } from "@/voice/protocol";
import type { RoundAudioFrame, TurnRound } from "@/voice/rounds";
import type { StreamingFetch } from "@/voice/transport";
import type { TurnState } from "@/voice/turns/turnTypes";

export type ConnectionPhase = "idle" | "connecting" | "open" | "ready" | "retrying" | "failed";

/** A request or a connection failed. */
export interface VoiceTransportError {
  message: string;
  code?: string;
  fatal: true;
  cause: unknown;
  stack?: string;
}

/** The server says that something went wrong. */
export interface VoiceServerError {
  origin: "server";
  message: string;
  /** empty when there is none */
  code: string;
  reason?: string;
  fatal?: boolean;
  turnId?: string;
  streamId?: string;
  userText?: string;
}

interface VoiceSessionCallbacks {
  /** The connection is "ready" by then. Comes again after each reconnect. */
  onReady?(data: MessageData): void;
  onConnectionFailed?(reason: string): void;
  onError?(error: VoiceTransportError | VoiceServerError): void;
  /** Something came from the server. */
  onProgress?(): void;
  onAvatarFeed?(commands: AvatarCommand[]): void;
  /** These two come again and again; the first one counts. */
  onFirstText?(): void;
  onFirstAudio?(): void;
  onUserFinal?(text: string, turnId: string, streamId: string): void;
  /** The round may still change. */
  onCommitRound?(round: TurnRound): void;
  onFinalizeRound?(round: TurnRound): void;
  onConversationEnded?(reason: string): void;
  onNudge?(nudge: string, roundCount: number): void;
  onSystemTip?(code: string, userText: string, roundCount: number): void;
  onPlan?(updated: boolean, card: MessageData): void;
  onToolStatus?(phase: string, toolProviderKey: string, toolName: string): void;
  onBoardUpdated?(data: MessageData): void;
  /** The tutor would not be interrupted. */
  onInterruptRejected?(reason: string, restored: boolean): void;
  onPlaybackError?(reason: string): void;
}

export interface VoiceSessionOptions extends VoiceSessionCallbacks {
  /** stays the same for the life of a session */
  mode: VoiceMode;
  personaKey?: string;
  scene?(): string | undefined;
  recentIntent?(): RecentIntent | undefined;

  // "realtime"

  /** `connect` does nothing until there is one. */
  wsUrl?: string;
  /** goes to the server with "client-ready" */
  clientReadyData?: MessageData;

  // "message"

  sseBaseUrl?: string;
  sseHeaders?(): Record<string, string>;
  sseFetchImpl?: StreamingFetch;
  audioProfile?: AudioSessionProfile;
}

/** What a screen draws. */
export interface VoiceSessionState {
  state: TurnState;
  /** the tutor's reply so far */
  revealText: string;
  transcript: string;
  /** what the learner said meanwhile; it waits for its turn */
  pendingTranscript: string;
  connected: boolean;
  /** Never in "message" mode, which has no connection to wait for. */
  ready: boolean;
  connectionPhase: ConnectionPhase;
  /** "message" mode only */
  sinkPlaying: boolean;
}

/** The functions stay the same for the life of a session. */
export interface VoiceSessionOperations {
  /** As it is at this moment, also inside a callback. */
  getState(): VoiceSessionState;
  connect(): void;
  disconnect(): void;
  ensureSession(): Promise<void>;
  sendUserText(text: string, turnId: string, streamId?: string): Promise<void>;
  submitAudioTurn(chunks: readonly Uint8Array[], turnId: string, sampleRate?: number): Promise<void>;
  /** False when the frame was not sent. */
  sendMicAudio(frame: Uint8Array): boolean;
  getMicBufferedAmount(): number;
  interruptTurn(): { finalized: boolean };
  sendBoardAnswer(questionId: string, selectedOptionIds: readonly string[]): Promise<boolean>;
  /** To be called now and then while timers may be late. */
  maintainRealtimeConnection(): void;
  maintainRealtimePlayback(): Promise<void>;
  getAudioPlayedMs(): number;
  /** how many characters of the reply have been spoken */
  getAudioCeilChars(): number;
  getPlaybackRms(): number;
  isSinkPlaying(): boolean;
  /** Lets the tutor sound under the caller's lease. */
  activateAudioLease(lease: AudioLease): Promise<void>;
  detachAudioLease(lease: AudioLease): void;
  /** Hands over the speech of the current turn. */
  takeTurnAudio(): RoundAudioFrame[];
}

export type VoiceSessionHandle = VoiceSessionState & VoiceSessionOperations;

/** A conversation as its owner holds it, on a screen or not. */
export interface VoiceClient extends VoiceSessionOperations {
  subscribe(listener: (state: VoiceSessionState) => void): () => void;
  /** Callbacks are always taken from the latest options, what a connection is made of from those at `connect`. */
  setOptions(options: VoiceSessionOptions): void;
}
