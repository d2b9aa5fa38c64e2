import type { Round } from "@/features/talk/conversation/round";

// What a round is called: as an element of the list, as the newest one, and to the player.

/** `index` is its place among the rounds, for one that has nothing else of its own. */
export function getRoundStableKey(round: Round, index = 0): string {
  const { localId, id, turnId, streamId, sessionId, turn } = round;
  if (localId) return `practice-round-local-${localId}`;
  if (id !== undefined) return `practice-round-${id}`;
  if (turnId) return `practice-round-turn-${turnId}`;
  if (streamId) return `practice-round-stream-${streamId}`;
  return sessionId ? `practice-round-${sessionId}-${turn}-${index}` : `practice-round-idx-${index}`;
}

const hasOwnId = ({ localId, id, turnId, streamId }: Round) =>
  Boolean(localId || turnId || streamId) || id !== undefined;

/** Empty for a round that cannot be told from others. */
export function getRoundTailKey(round: Round): string {
  if (hasOwnId(round)) return getRoundStableKey(round);
  return round.sessionId ? `practice-round-${round.sessionId}-${round.turn}` : "";
}

export function getRoundPlaybackKey({ localId, id, turnId, streamId, sessionId, turn }: Round): string {
  if (localId) return `local-${localId}`;
  if (id !== undefined) return String(id);
  if (turnId) return `turn-${turnId}`;
  return streamId ? `stream-${streamId}` : `${sessionId || "s"}-t${turn}`;
}

/** A reply that is still spoken is shown by the live slot alone. */
export const isRoundInLiveSlot = (
  round: Round,
  liveTurnId: string,
  showLiveTurn: boolean,
  isTtsPlaying: boolean,
): boolean => showLiveTurn && isTtsPlaying && liveTurnId !== "" && round.turnId === liveTurnId;
