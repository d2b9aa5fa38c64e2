import { useQueryClient } from "@tanstack/react-query";
import { useRef, useState } from "react";
import { failureMessage, refusalCode } from "@/data/failureMessage";
import { sendOnce } from "@/data/sendOnce";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { withFailureReport } from "@/services/diagnostics/withFailureReport";
import { useIsOpen } from "@/ui/useIsOpen";
import { useOneAtATime } from "@/ui/useOneAtATime";
import { getAssessmentSession, type ReportOf } from "./api";
import { refreshResults } from "./queries";
import type { AssessmentId, AssessmentKind, AssessmentStageResponse } from "./types";

const SCREENS = {
  vocab: "AssessmentVocab",
  reading: "AssessmentReading",
  listening: "AssessmentListening",
  speaking: "AssessmentSpeaking",
} as const;

/** Where the learner is: before the test, in one of its parts, or at a report, new or from the history. */
export type TestStep<Stage, Report> =
  { at: "intro" } | { at: "stage"; stage: Stage } | { at: "report"; report: Report; isPast: boolean };

export type SubmitFailure = "request_failed" | "empty_response";

/** The way through a level test, the same for each kind: start, hand in part after part, read the report. */
export function useTest<
  Kind extends AssessmentKind,
  Stage extends { sessionId: AssessmentId; stage?: number },
>(kind: Kind, startTest: (selfBand?: string) => Promise<Stage>) {
  type Report = ReportOf<Kind>;
  const { t } = useMobileCoreI18n();
  const queryClient = useQueryClient();
  const isOpen = useIsOpen();
  const [step, setStep] = useState<TestStep<Stage, Report>>({ at: "intro" });
  const [error, setError] = useState("");
  const [isStarting, runStart] = useOneAtATime();
  const [isSubmitting, runSubmit] = useOneAtATime();
  /** Whoever has left the intro wants no past report any more. */
  const visit = useRef(0);

  const generic = t("assessment_error_generic");

  function go(next: TestStep<Stage, Report>) {
    visit.current += 1;
    setStep(next);
  }

  function start(selfBand?: string) {
    visit.current += 1;
    runStart(async () => {
      setError("");
      try {
        go({ at: "stage", stage: await startTest(selfBand) });
      } catch (failure) {
        const isTestedToday = refusalCode(failure) === "QUOTA_EXCEEDED";
        setError(isTestedToday ? t("assessment_cooldown_notice") : failureMessage(failure, generic));
      }
    });
  }

  /** Opens a report from the history. */
  async function openPast(sessionId: AssessmentId) {
    if (isStarting) return;
    setError("");
    visit.current += 1;
    const opened = visit.current;
    try {
      const { status, result } = await getAssessmentSession(kind, sessionId);
      if (opened !== visit.current || status !== "completed" || !result) return;
      go({ at: "report", report: result, isPast: true });
    } catch (failure) {
      if (opened === visit.current) setError(failureMessage(failure, generic));
    }
  }

  function finish(report: Report) {
    refreshResults(queryClient, kind);
    go({ at: "report", report, isPast: false });
  }

  /**
   * Hands in the answers of the current part. Sent again after a failure they count once, whatever became of the first
   * attempt. When neither a report nor a next part comes back, the learner reads so, and `onFailure` decides where.
   */
  function submit(
    send: (headers: Record<string, string>) => Promise<AssessmentStageResponse<Stage, Report>>,
    onFailure: (failure: SubmitFailure) => void = () => {},
  ) {
    if (step.at !== "stage") return;
    const { sessionId, stage } = step.stage;
    const context = { sessionId, state: "request_failed" as SubmitFailure };
    const operation = {
      category: "learning",
      errorCode: "ASSESSMENT_SUBMIT_FAILED",
      operation: `assessment_${kind}_submit`,
      screen: SCREENS[kind],
      context,
    } as const;
    runSubmit(async () => {
      setError("");
      try {
        const { report, next } = await withFailureReport(operation, async () => {
          const answer = await sendOnce({ sessionId, stage }, send);
          if (answer.report || answer.next) return answer;
          context.state = "empty_response";
          throw new Error(`assessment ${kind} submit returned neither report nor next stage`);
        });
        if (report) finish(report);
        else if (next) go({ at: "stage", stage: next });
      } catch (failure) {
        if (!isOpen.current) return;
        setError(failureMessage(failure, generic));
        onFailure(context.state);
      }
    });
  }

  return {
    step,
    error,
    setError,
    isStarting,
    isSubmitting,
    start,
    submit,
    finish,
    openPast,
    backToIntro: () => go({ at: "intro" }),
  };
}
