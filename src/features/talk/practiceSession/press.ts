import type { AudioLease } from "@/audio/audioLease";
import { RECORD_SAMPLE_RATE } from "@/audio/pcm";
import type { AutomaticErrorContext } from "@/services/diagnostics/automaticErrorReporting";
import { genRealtimeID } from "@/voice/rounds";
import { createVoiceLatencyTrace } from "@/voice/trace/latencyTrace";
import { createCapturedSpeech } from "./capturedSpeech";
import type { PracticeServices } from "./practiceServices";
import type { FailureReport } from "./practiceStore";

export type Press = ReturnType<typeof createPress>;

/** One press of the talk button, and what becomes of it. */
export function createPress(
  { clock, log }: Pick<PracticeServices, "clock" | "log">,
  turnSeq: number,
  pressedAtMonotonicMs: number,
  context: AutomaticErrorContext,
) {
  const trace = createVoiceLatencyTrace({ mode: "practice", now: clock.now, log });
  trace.mark("t_intent");
  const pressedAt = clock.now();
  const press = {
    clientTurnId: genRealtimeID(),
    turnSeq,
    pressedAt,
    pressedAtMonotonicMs,
    releasedAt: 0,
    context,
    trace,
    speech: createCapturedSpeech(),
    /** All of the speech is there. */
    isSpeechComplete: false,
    sampleRate: RECORD_SAMPLE_RATE,
    lease: undefined as AudioLease | undefined,
    /** The recogniser hears what is said, or will. */
    sttActive: false,
    /** The recogniser has been called. */
    isRecognitionCalled: false,
    /** The recogniser has answered all that was said. */
    isHeardOut: false,
    /** Something was sent, or nothing will be: each press has one outcome. */
    turnSubmitted: false,
    /** For the log; -1 for what has not happened. */
    times: () => ({
      clientTurnId: press.clientTurnId,
      fromIntentMs: clock.now() - pressedAt,
      fromReleaseMs: press.releasedAt ? clock.now() - press.releasedAt : -1,
    }),
  };
  return press;
}

/** Names the press in a report of what went wrong with it. */
export const reportOf = (press: Press, report: Omit<FailureReport, "captured">): FailureReport => ({
  captured: press.context,
  ...report,
  context: { turnId: press.clientTurnId, ...report.context },
});
