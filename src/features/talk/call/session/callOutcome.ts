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

/** What has been told of the latest call. */
interface CallAnalyticsRecord {
  resultSent: boolean;
  connected: boolean;
  firstTurnSent: boolean;
  endSent: boolean;
}

const NOTHING_TOLD: CallAnalyticsRecord = {
  resultSent: false,
  connected: false,
  firstTurnSent: false,
  endSent: false,
};

/** What is told of a call: how it began, the first exchange, how it ended, each once; and what went wrong. */
export function createCallOutcome({
  capture,
  captureErrorContext,
  reportError,
}: Pick<CallServices, "capture" | "captureErrorContext" | "reportError">) {
  let context = captureErrorContext();
  let told: CallAnalyticsRecord = { ...NOTHING_TOLD, resultSent: true };
  let openingTurnId: string | undefined;

  function sendStartResult(result: StartResult) {
    if (told.resultSent) return;
    told.resultSent = true;
    told.connected = result === "connected";
    capture({ name: "voice_session_start_result", properties: { result } });
  }

  function sendEndReason(reason: CallEndReason) {
    if (!told.connected || told.endSent) return;
    told.endSent = true;
    capture({ name: "voice_session_ended", properties: { reason } });
  }

  return {
    begin() {
      context = captureErrorContext();
      told = { ...NOTHING_TOLD };
      openingTurnId = undefined;
    },
    /** There was no call: nothing else is told of it. */
    refuse: () => capture({ name: "voice_session_start_result", properties: { result: "mic_denied" } }),
    sendStartResult,
    hasConnected: () => told.connected,
    /** The start result counts for a call that never came about. */
    reportCallOutcome(endReason: CallEndReason, startResult: StartResult) {
      sendStartResult(startResult);
      sendEndReason(endReason);
    },
    /** The app said this in the learner's name. */
    setOpeningTurn(turnId: string) {
      openingTurnId = turnId;
    },
    countRound({ id, turnId }: TurnRound) {
      if (!told.connected || told.firstTurnSent || !id || turnId === openingTurnId) return;
      told.firstTurnSent = true;
      capture({ name: "voice_first_turn_completed" });
      capture({ name: "learning_action_completed", properties: { action: "voice_session" } });
    },
    report: (failure: CallFailure) =>
      reportError({ ...context, category: "voice", screen: "Voice", finalFailure: true, ...failure }),
  };
}
