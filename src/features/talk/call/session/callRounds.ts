import type { Round } from "@/features/talk/conversation/round";
import type { TurnRound } from "@/voice/rounds";

/** Takes in a report of an exchange. One that is reported again is brought up to date at its place. */
export function mergeCallRound(rounds: readonly Round[], report: TurnRound): Round[] {
  const { id, sessionId, turn, userText, aiText } = report;
  const [turnId, streamId] = [report.turnId.trim(), report.streamId.trim()];
  const createdAt = report.createdAt || undefined;
  const round: Round = {
    id,
    sessionId,
    turnId: turnId || undefined,
    streamId: streamId || undefined,
    userText,
    aiText,
    turn,
    createdAt,
  };
  const replace = (place: number, change: (known: Round) => Round) =>
    rounds.map((known, index) => (index === place ? change(known) : known));

  const sameTurn = turnId ? rounds.findIndex((known) => known.turnId === turnId) : -1;
  if (sameTurn >= 0) {
    return replace(sameTurn, (known) => ({
      ...known,
      ...round,
      id: id ?? known.id,
      userText: userText || known.userText,
      aiText: aiText || known.aiText,
      createdAt: createdAt ?? known.createdAt,
    }));
  }
  const sameStream = streamId ? rounds.findIndex((known) => known.streamId === streamId) : -1;
  if (sameStream >= 0) return replace(sameStream, (known) => ({ ...known, ...round, id: id ?? known.id }));
  return [...rounds, round];
}
