/*
 * Sends a take to the server and turns the outcome into a result, an error text and two flags for
 * the screen. submit encodes and sends the answer, refreshes the results, then leaves the waiting
 * to followScoring, whose single outcome comes back through end. Errors of sending land in the
 * catch of submit, errors of scoring in end; both are reported and set isScoring back to false, so
 * that submit can be called again.
 */
import { useQueryClient } from "@tanstack/react-query";
import { useEffect, useRef, useState } from "react";
import { RECORD_SAMPLE_RATE } from "@/audio/pcm";
import { failureMessage } from "@/data/failureMessage";
import { sendOnce } from "@/data/sendOnce";
import { getAssessmentSession, submitSpeakingAssessment } from "@/features/levelTests/assessment/api";
import { refreshResults } from "@/features/levelTests/assessment/queries";
import type { SpeakingAssessmentResult } from "@/features/levelTests/assessment/speakingTypes";
import type { AssessmentId } from "@/features/levelTests/assessment/types";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { systemClock } from "@/platform/clock";
import { encodeBase64 } from "@/platform/storage/base64";
import {
  type AutomaticErrorReport,
  captureAutomaticErrorContext,
  reportAutomaticError,
} from "@/services/diagnostics/automaticErrorReporting";
import { useIsOpen } from "@/ui/useIsOpen";
import { followScoring, type ScoringOutcome } from "./followScoring";
import type { SpeakingTake } from "./takeRecorder";

/** Hands in an answer and waits for what the server makes of it. Scoring goes on there when the learner leaves. */
export function useScoring(sessionId: AssessmentId, onResult: (result: SpeakingAssessmentResult) => void) {
  const { t } = useMobileCoreI18n();
  const queryClient = useQueryClient();
  const isOpen = useIsOpen();
  const [isScoring, setScoring] = useState(false);
  const [isHandedIn, setHandedIn] = useState(false);
  const [error, setError] = useState("");
  // Does nothing until polling has begun, so that unmounting can call it at any time.
  const stopFollowing = useRef(() => {});
  useEffect(() => () => stopFollowing.current(), []);

  async function submit({ pcm, durationMs }: SpeakingTake) {
    if (isScoring) return;
    setScoring(true);
    setHandedIn(false);
    setError("");
    // Captured at the press, since a report may follow minutes later and should carry the context
    // of this attempt.
    const reportingContext = captureAutomaticErrorContext();
    const report = (failure: Pick<AutomaticErrorReport, "errorCode" | "operation" | "error" | "context">) =>
      void reportAutomaticError({
        ...reportingContext,
        ...failure,
        category: "learning",
        screen: "AssessmentSpeaking",
        finalFailure: true,
      });

    function end(outcome: ScoringOutcome<SpeakingAssessmentResult>) {
      // isScoring stays true after a success, so submit() goes on refusing further answers.
      if (outcome.kind === "completed") return onResult(outcome.result);
      setScoring(false);
      if (outcome.kind === "failed") {
        report({
          errorCode: "ASSESSMENT_SCORING_FAILED",
          operation: "assessment_speaking_scoring",
          error: new Error("assessment speaking scoring failed"),
          context: { sessionId, state: "failed" },
        });
        return setError(t("assessment_speaking_scoring_failed"));
      }
      // Only lost is left here. state tells a timeout from too many failed requests, attempt how
      // many failed in a row.
      const { state, attempt } = outcome;
      report({
        errorCode: "ASSESSMENT_SCORING_POLL_FAILED",
        operation: "assessment_speaking_scoring_poll",
        error: outcome.error,
        context: { sessionId, state, attempt },
      });
      setError(t("assessment_error_generic"));
    }

    try {
      const answer = { sessionId, pcmBase64: encodeBase64(pcm), sampleRate: RECORD_SAMPLE_RATE, durationMs };
      // The recording itself is too long for a name.
      const submitted = await sendOnce({ sessionId, durationMs }, (headers) =>
        submitSpeakingAssessment(answer, headers),
      );
      // The answer has been sent but not yet scored; a later scoring error leaves this true.
      setHandedIn(true);
      // Whoever has left meanwhile may be looking at the history already.
      refreshResults(queryClient, "speaking");
      // Without this check polling would start after the unmount, when the cleanup that stops it
      // has already run.
      if (!isOpen.current) return;
      stopFollowing.current = followScoring(
        () => getAssessmentSession("speaking", submitted.sessionId),
        systemClock,
        end,
      );
    } catch (failure) {
      // Polling errors do not come here: followScoring returns at once and passes them to end.
      report({
        errorCode: "ASSESSMENT_SUBMIT_FAILED",
        operation: "assessment_speaking_submit",
        error: failure,
        context: { sessionId },
      });
      setScoring(false);
      setError(failureMessage(failure, t("assessment_error_generic")));
    }
  }

  return { isScoring, isHandedIn, error, submit, forgetError: () => setError("") };
}
