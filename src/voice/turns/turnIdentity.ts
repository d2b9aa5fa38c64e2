import type { TurnIdentity } from "./turnTypes";

type MaybeIdentity = Partial<TurnIdentity>;

/** An id that one of the two lacks says nothing about the other. */
const differ = (a?: string, b?: string) => Boolean(a && b && a !== b);

/** Whether a message belongs to another turn than the current one. */
export const isForeignTurn = (current: MaybeIdentity, incoming: MaybeIdentity): boolean =>
  differ(current.turnId, incoming.turnId) || differ(current.streamId, incoming.streamId);

/** No message from the server carries these ids, so that all that still comes of the turn is foreign. */
export const interruptedTurnIdentity = (turnId?: string, streamId?: string): TurnIdentity => ({
  turnId: `interrupted:${turnId || "unknown"}`,
  streamId: `interrupted:${streamId || "unknown"}`,
});
