import type { RealtimeSessionState } from "@/features/talk/call/session/callHandle";
import type { LyricTurn } from "@/features/talk/call/subtitles/lyricLines";

type Talk = Pick<
  RealtimeSessionState,
  | "currentSessionId"
  | "rounds"
  | "liveTurnId"
  | "transcript"
  | "currentUserText"
  | "currentAiText"
  | "pendingUserTranscript"
>;

/** The exchanges of this call, with the one that is going on and what the learner says meanwhile. */
export function subtitleTurns(talk: Talk): LyricTurn[] {
  const sessionId = talk.currentSessionId.trim();
  const turns: LyricTurn[] = talk.rounds
    .filter((round) => sessionId && round.sessionId?.trim() === sessionId)
    .map(({ turnId, localId, id, turn, userText, aiText, systemTip }) => ({
      turnId: turnId?.trim() ? `turn-${turnId.trim()}` : `round-${localId || id || `${sessionId}-${turn}`}`,
      userText,
      aiText,
      isLive: false,
      systemTip,
    }));

  const { transcript, currentUserText, currentAiText: aiText } = talk;
  if (transcript || currentUserText || aiText) {
    const liveId = talk.liveTurnId.trim();
    const turnId = liveId ? `turn-${liveId}` : "live-turn";
    const place = liveId ? turns.findIndex((turn) => turn.turnId === turnId) : -1;
    const known = turns[place];
    if (known) {
      // A reply that the voice is done with has nothing left to wait for.
      const texts = { userText: currentUserText || known.userText, aiText: aiText || known.aiText };
      turns[place] = { ...known, ...texts, isLive: aiText !== "" };
      // The exchange is complete: what is heard now begins the next one, which has no name yet.
      if (transcript) turns.push({ turnId: "live-turn", userText: transcript, aiText: "", isLive: true });
    } else turns.push({ turnId, userText: transcript || currentUserText, aiText, isLive: true });
  }
  if (talk.pendingUserTranscript) {
    const pending = { userText: talk.pendingUserTranscript, aiText: "", isLive: true };
    turns.push({ turnId: "pending-next-user", ...pending });
  }
  return turns;
}
