import type { PreemptReason } from "@/audio/audioLease";
import { HUNG_UP } from "@/platform/sound/pcmAudioTypes";
import type { AutomaticErrorReport } from "@/services/diagnostics/automaticErrorReporting";
import { errorText } from "@/services/errorText";
import type { CallEndReason } from "./callHandle";
import type { createCallOutcome } from "./callOutcome";
import type { CallServices } from "./callServices";
import type { CallStore } from "./callStore";

interface EndingCall {
  /** Nothing of the call is left but its rounds. Returns the way to give the device's sound back. */
  resetCallState(): () => Promise<void>;
  /** All parts stop at the same moment; none waits for another. */
  stop(): Promise<unknown>[];
}

/** However a call ends, it is told why, everything stops, and the device's sound is given back. */
export function createCallEnding(
  { log }: Pick<CallServices, "log">,
  { getState, show, showVoiceError, clearError }: CallStore,
  outcome: ReturnType<typeof createCallOutcome>,
  { resetCallState, stop }: EndingCall,
) {
  let quiescing: Promise<void> | undefined;

  /** Each part stops though another fails. */
  function quiesceCallAudio(): Promise<void> {
    quiescing ??= (async () => {
      const ended = await Promise.allSettled(stop());
      const failed = ended.find(({ status }) => status === "rejected");
      if (failed?.status === "rejected") throw failed.reason;
    })().finally(() => {
      quiescing = undefined;
    });
    return quiescing;
  }

  async function teardownCall() {
    const giveBack = resetCallState();
    await quiesceCallAudio().finally(giveBack);
  }

  const reportCallAudioSessionInvalidated = (detail?: string) =>
    outcome.report({
      errorCode: "VOICE_AUDIO_SESSION_INVALIDATED",
      operation: "realtime_audio_session",
      error: new Error("call audio profile invalidated"),
      context: { sessionId: getState().currentSessionId, reason: detail || "profile_invalidated" },
    });

  async function endCall(reason: CallEndReason = "user_hangup") {
    outcome.reportCallOutcome(reason, "cancelled");
    // A call that went on outlived whatever went wrong in it; one that never came about tells why.
    if (outcome.hasConnected()) clearError();
    await teardownCall();
    log("rt_ws_closed", { reason: "end_call" });
  }

  return {
    teardownCall,
    endCall,
    /** until the call before has put its things away */
    whenQuiet: async () => quiescing,
    async failCall(
      reason: string,
      failure: Pick<AutomaticErrorReport, "error" | "expected" | "origin">,
      errorCode = "VOICE_SESSION_FAILED",
    ) {
      const { currentSessionId: sessionId } = getState();
      outcome.reportCallOutcome("abnormal", "connect_failed");
      log("rt_call_failed", { reason });
      const context = { sessionId, reason };
      outcome.report({ ...failure, errorCode, operation: "realtime_session", context });
      await teardownCall().catch((error) => log("rt_audio_quiesce_failed", { message: errorText(error) }));
    },
    /** Something else has taken the device's sound, or it is no more. */
    dropCallOnPreempt(reason: PreemptReason, detail?: string) {
      if (detail === HUNG_UP) {
        show({ lastEndReason: "user_hangup" });
        endCall().catch((error) => log("rt_audio_quiesce_failed", { message: errorText(error) }));
        return;
      }
      if (reason === "profile-invalidated") {
        const isPlayback = detail?.startsWith("AUDIO_PLAYBACK_FAILED");
        const about = detail || "audio profile invalidated";
        showVoiceError(new Error(isPlayback ? detail : `AUDIO_SESSION_FAILED: ${about}`));
        reportCallAudioSessionInvalidated(detail);
      }
      outcome.reportCallOutcome("abnormal", "connect_failed");
      resetCallState();
      quiesceCallAudio().catch((error) => log("rt_audio_quiesce_failed", { message: errorText(error) }));
    },
  };
}
