/*
 * Pins down how finished rounds, the live exchange and pending speech become one list of captions.
 * Each row lays a partial state over NEW_CALL and the shared rounds, and the resulting turns are
 * squeezed into short strings, with "…" marking a live one.
 */
import { NEW_CALL, type RealtimeSessionState } from "@/features/talk/call/session/callHandle";
import { subtitleTurns } from "./subtitleTurns";

const round = { userText: "Hi", aiText: "Hello", turn: 1 };
/**
 * The first belongs to another session and must drop out; " a " must come out trimmed as turn-a;
 * the tip has no turnId, so its localId names it.
 */
const rounds = [
  { ...round, sessionId: "before", turnId: "x" },
  { ...round, sessionId: "now", turnId: " a " },
  { ...round, sessionId: "now", localId: "tip", aiText: "", systemTip: "cooldown" },
];

test.each<[string, Partial<RealtimeSessionState>, string[]]>([
  ["nothing of an earlier call", {}, ["turn-a: Hi/Hello", "round-tip: Hi/cooldown"]],
  ["no round without a session", { currentSessionId: "" }, []],
  [
    "a live exchange at its place",
    { liveTurnId: "a", currentAiText: "Hello there" },
    ["turn-a: Hi/Hello there…", "round-tip: Hi/cooldown"],
  ],
  [
    "all of a reply that has been heard, and under it what the learner says next",
    { liveTurnId: "a", transcript: "And", rounds: rounds.slice(0, 2) },
    ["turn-a: Hi/Hello", "live-turn: And/…"],
  ],
  [
    "a live exchange without a name, and what is said meanwhile",
    { rounds: [], transcript: "I", currentUserText: "old", pendingUserTranscript: "And" },
    ["live-turn: I/…", "pending-next-user: And/…"],
  ],
])("captions show %s", (_name, talk, expected) => {
  // The row is spread last, so it can replace the session id and the rounds.
  const turns = subtitleTurns({ ...NEW_CALL, currentSessionId: "now", rounds, ...talk });
  expect(
    turns.map(
      ({ turnId, userText, aiText, systemTip = "", isLive }) =>
        `${turnId}: ${userText}/${aiText}${systemTip}${isLive ? "…" : ""}`,
    ),
  ).toEqual(expected);
});
