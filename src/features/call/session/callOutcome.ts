import type { VOICE_START_RESULTS } from "@/analytics/events";
import type { AutomaticErrorReport } from "@/services/diagnostics/automaticErrorReporting";
import type { TurnRound } from "@/voice/rounds";
import type { CallEndReason } from "./callHandle";
import type { CallServices } from "./callServices";

type StartResult = (typeof VOICE_START_RESULTS)[number];
type CallFailure = Pick<
  AutomaticErrorReport,
  "errorCode" | "operation" | "error" | "expected" | "origin" | "context"
>;

/** What is told of a call: how it began, the first exchange, how it ended, each once; and what went wrong. */
export function createCallOutcome({
  capture,
  captureErrorContext,
  reportError,
}: Pick<CallServices, "capture" | "captureErrorContext" | "reportError">) {
  let context = captureErrorContext();
  /** what was told of the latest call */
  let told = { start: true, firstTurn: false, end: false };
  let hasConnected = false;
  let openingTurnId: string | undefined;

  function tellStart(result: StartResult) {
    if (told.start) return;
    told.start = true;
    hasConnected = result === "connected";
    capture({ name: "voice_session_start_result", properties: { result } });
  }

  return {
    begin() {
      context = captureErrorContext();
      told = { start: false, firstTurn: false, end: false };
      hasConnected = false;
      openingTurnId = undefined;
    },
    /** There was no call: nothing else is told of it. */
    refuse: () => capture({ name: "voice_session_start_result", properties: { result: "mic_denied" } }),
    tellStart,
    hasConnected: () => hasConnected,
    tellEnd(reason: CallEndReason, unconnected: StartResult) {
      tellStart(unconnected);
      if (!hasConnected || told.end) return;
      told.end = true;
      capture({ name: "voice_session_ended", properties: { reason } });
    },
    /** The app said this in the learner's name. */
    setOpeningTurn(turnId: string) {
      openingTurnId = turnId;
    },
    countRound({ id, turnId }: TurnRound) {
      if (!hasConnected || told.firstTurn || !id || turnId === openingTurnId) return;
      told.firstTurn = true;
      capture({ name: "voice_first_turn_completed" });
      capture({ name: "learning_action_completed", properties: { action: "voice_session" } });
    },
    report: (failure: CallFailure) =>
      reportError({ ...context, category: "voice", screen: "Voice", finalFailure: true, ...failure }),
  };
}
