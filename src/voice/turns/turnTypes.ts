import type { LipSyncConfig, MessageData } from "@/voice/protocol";
import type { RoundAudioFrame, TurnRound } from "@/voice/rounds";

/** An id may be empty, and then says nothing. */
export interface TurnIdentity {
  turnId: string;
  streamId: string;
}

export type TurnPhase =
  | "idle"
  /** The learner's speech is being recognised. */
  | "listening"
  /** The learner has finished, the reply has not begun. */
  | "thinking"
  /** The reply is coming as text, without sound yet. */
  | "streaming"
  | "speaking";

export interface TurnState extends TurnIdentity {
  phase: TurnPhase;
  /** what the learner seems to be saying, not final */
  transcript: string;
  userText: string;
  /** the reply so far, as it is shown, and as the server wrote it */
  aiText: string;
  rawAiText: string;
  /** The tutor's speech is arriving or playing. */
  ttsActive: boolean;
}

export interface BoundaryEffect extends TurnIdentity {
  type: "boundary";
  kind: "word" | "sentence" | "viseme";
  offsetMs: number;
  durationMs: number;
  text: string;
  visemeId: number;
  estimated?: boolean;
  sentenceEnd?: true;
}

/** What the turn machine asks for. A list of them is performed in its order. */
export type TurnEffect =
  | { type: "state"; state: TurnState }
  | { type: "reveal"; clean: string; raw: string }
  | ({ type: "performance"; performance: unknown[]; text: string } & TurnIdentity)
  | { type: "transcript" | "pendingTranscript"; text: string }
  | ({ type: "userFinal"; text: string } & TurnIdentity)
  | { type: "audioFrame"; seq: number; codec: number; payload: Uint8Array }
  | ({ type: "audioBase64" } & RoundAudioFrame)
  /** A new turn begins for the ear. */
  | { type: "audioReset"; text?: string }
  | { type: "audioEnd" | "audioInterruptStop" | "cancelFinalize" }
  | BoundaryEffect
  | ({ type: "lipSync"; config: LipSyncConfig } & TurnIdentity)
  /** A committed round may still change, a finalized one is done. */
  | { type: "commitRound" | "finalizeRound"; round: TurnRound }
  | { type: "scheduleFinalize"; ms: number; reason: string }
  | { type: "botReady" | "board"; data: MessageData }
  /** as the server sent it */
  | { type: "error"; data: unknown }
  | { type: "nudge"; nudge: string; roundCount: number }
  | { type: "systemTip"; code: string; userText: string; roundCount: number }
  | { type: "plan"; updated: boolean; data: MessageData }
  | { type: "toolStatus"; phase: string; toolProviderKey: string; toolName: string }
  | { type: "conversationEnded"; reason: string }
  | { type: "dropLateUntil"; ms: number }
  | { type: "interruptRejected"; reason: string; restored: boolean };
