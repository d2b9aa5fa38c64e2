import { useCallback } from "react";
import { failureMessage } from "@/data/failureMessage";
import type { fetchSummaryDetail } from "@/features/tutors/api";
import { useFreshAnswer } from "@/features/tutors/useFreshAnswer";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { withFailureReport } from "@/services/diagnostics/withFailureReport";

/** How a place in the app asks for what was written. */
export interface FeedbackSource {
  fetch: typeof fetchSummaryDetail;
  operation: string;
  screen: string;
}

/** What was written about a conversation. `source` is the same at each render. */
export function useSessionFeedback(summaryId: string | number, source: FeedbackSource) {
  const { t } = useMobileCoreI18n();
  const ask = useCallback(() => {
    const { fetch, ...place } = source;
    const operation = { category: "voice", errorCode: "VOICE_FEEDBACK_LOAD_FAILED", ...place } as const;
    return withFailureReport(operation, () => fetch(summaryId));
  }, [summaryId, source]);
  const { answer, isLoading, failure, reload } = useFreshAnswer(ask);
  return {
    artifact: answer?.summary,
    isLoading,
    failure: failure ? failureMessage(failure, t("core_voice_fb_load_failed")) : "",
    reload,
  };
}
