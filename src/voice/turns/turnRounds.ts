/*
 * Makes the record of one turn out of its state, for a turn that was interrupted, one that failed
 * and one that came to its end. The first two share a helper that leaves `turn` at 0 and
 * `createdAt` empty, and give nothing when too little was said. The complete round takes the
 * server's message first and falls back on the state for the learner's words.
 */
import { number, text } from "@/data/answer";
import type { MessageData } from "@/voice/protocol";
import type { TurnRound } from "@/voice/rounds";
import { resolveFinalAssistantText } from "./gates";
import type { TurnIdentity, TurnState } from "./turnTypes";

/** What is left of a turn that did not come to its end. */
function unfinishedRound(state: TurnState, sessionId: string, userText: string): TurnRound {
  const { turnId, streamId, aiText } = state;
  return { sessionId, turnId, streamId, userText, aiText, turn: 0, createdAt: "" };
}

export function buildInterruptedRound(state: TurnState, sessionId: string): TurnRound | undefined {
  // A turn cut off during recognition has no final words yet, so the provisional transcript stands
  // in.
  const userText = state.userText.trim() || state.transcript.trim();
  if (!userText && !state.aiText.trim()) return undefined;
  return unfinishedRound(state, sessionId, userText);
}

/** Without the learner's words, a reply that broke off is not worth keeping. */
export function buildErrorRound(state: TurnState, sessionId: string, said: string): TurnRound | undefined {
  const userText = said.trim() || state.userText.trim();
  return userText ? unfinishedRound(state, sessionId, userText) : undefined;
}

/**
 * An `id` of 0 becomes undefined.
 */
export const buildCompleteRound = (
  data: MessageData,
  identity: TurnIdentity,
  state: TurnState,
): TurnRound => ({
  id: number(data.id) || undefined,
  sessionId: text(data.sessionId),
  ...identity,
  userText: text(data.userText) || state.userText,
  aiText: resolveFinalAssistantText(text(data.aiText), state.aiText),
  turn: number(data.turn),
  createdAt: text(data.createdAt),
});
