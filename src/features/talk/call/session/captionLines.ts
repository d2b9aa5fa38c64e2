import type { CallDisplayLine, RealtimeSessionState } from "./callHandle";

type Captioned = Pick<
  RealtimeSessionState,
  | "rounds"
  | "showLiveTurn"
  | "transcript"
  | "currentUserText"
  | "currentAiText"
  | "pendingUserTranscript"
  | "isTtsPlaying"
>;

/** Everything that was said, with what is being said at the end. */
export function captionLines(call: Captioned): CallDisplayLine[] {
  const { showLiveTurn, transcript, currentUserText, currentAiText, pendingUserTranscript } = call;
  const lines: CallDisplayLine[] = call.rounds.flatMap(({ id, sessionId, turn, userText, aiText }, place) => {
    const key = id ?? `${sessionId || "session"}-${place}-${turn}`;
    return [
      { key: `${key}-user`, role: "user", text: userText, state: "final" },
      { key: `${key}-ai`, role: "ai", text: aiText, state: "final" },
    ] satisfies CallDisplayLine[];
  });
  if (showLiveTurn) {
    lines.push(
      transcript
        ? { key: "live-user", role: "user", text: transcript, state: "live" }
        : { key: "pending-user", role: "user", text: currentUserText, state: "pending" },
      { key: "live-ai", role: "ai", text: currentAiText, state: call.isTtsPlaying ? "pending" : "live" },
    );
  }
  lines.push({ key: "pending-next-user", role: "user", text: pendingUserTranscript, state: "live" });
  return lines.filter(({ text }) => text);
}
