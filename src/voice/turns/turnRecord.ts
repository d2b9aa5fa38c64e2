import type { TurnRound } from "@/voice/rounds";
import { isForeignTurn } from "./turnIdentity";
import { buildInterruptedRound } from "./turnRounds";
import type { TurnEffect, TurnIdentity, TurnState } from "./turnTypes";

export const INITIAL_STATE: TurnState = {
  phase: "idle",
  turnId: "",
  streamId: "",
  transcript: "",
  userText: "",
  aiText: "",
  rawAiText: "",
  ttsActive: false,
};

/** What a turn shows when it is over. */
export const DONE = { phase: "idle", aiText: "", rawAiText: "", userText: "" } as const;

export interface TurnProgress {
  /** complete, while its sound still plays */
  pendingRound?: TurnRound;
  finalizedThisTurn?: boolean;
  /** Playback failed or was cancelled: nothing will play out. */
  audioUnavailableThisTurn?: boolean;
  sawAudioThisTurn?: boolean;
  /** All sound has come; the player has yet to play it out. */
  awaitingDrain?: boolean;
}

/** What is known of the current turn. Records are replaced, never changed, so that an earlier one can come back. */
export class TurnRecord {
  state = INITIAL_STATE;
  progress: TurnProgress = {};
  lastSessionId = "";
  /** The tutor has hung up and is still heard. */
  pendingConversationEndedReason: string | undefined;

  set(patch: Partial<TurnState>): TurnEffect {
    this.state = { ...this.state, ...patch };
    return { type: "state", state: this.state };
  }

  note(change: TurnProgress): void {
    this.progress = { ...this.progress, ...change };
  }

  clear(): TurnEffect {
    this.progress = {};
    this.pendingConversationEndedReason = undefined;
    return this.set(INITIAL_STATE);
  }

  hasHungUp(): boolean {
    return this.pendingConversationEndedReason !== undefined;
  }

  /** The end that waited for the last words, now that they are over or will not be heard. */
  takeConversationEnd(): TurnEffect[] {
    const reason = this.pendingConversationEndedReason;
    this.pendingConversationEndedReason = undefined;
    return reason === undefined ? [] : [{ type: "conversationEnded", reason }];
  }

  isForeign(identity: TurnIdentity): boolean {
    return isForeignTurn(this.state, identity);
  }

  /** The message's ids, or else those of the turn. */
  boundaryIdentity({ turnId, streamId }: TurnIdentity): TurnIdentity {
    return { turnId: turnId || this.state.turnId, streamId: streamId || this.state.streamId };
  }

  /** The round as far as it got. */
  buildInterruptedRound(): TurnRound | undefined {
    return this.progress.pendingRound ?? buildInterruptedRound(this.state, this.lastSessionId);
  }
}

export const committed = (round?: TurnRound): TurnEffect[] => (round ? [{ type: "commitRound", round }] : []);

export const finalized = (round?: TurnRound): TurnEffect[] =>
  round ? [{ type: "finalizeRound", round }] : [];
