import { useQuery } from "@tanstack/react-query";
import { AT_EACH_VISIT } from "@/data/atEachVisit";
import { failureMessage } from "@/data/failureMessage";
import type { fetchSummaryDetail } from "@/features/tutors/api";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { withFailureReport } from "@/services/diagnostics/withFailureReport";

/** How a place in the app asks for what was written. */
export interface FeedbackSource {
  fetch: typeof fetchSummaryDetail;
  operation: string;
  screen: string;
}

/** What was written about a conversation, in the language of the interface. */
export function useSessionFeedback(summaryId: string | number, { fetch, ...place }: FeedbackSource) {
  const { t, locale } = useMobileCoreI18n();
  const operation = { category: "voice", errorCode: "VOICE_FEEDBACK_LOAD_FAILED", ...place } as const;
  const { data, error, isFetching, refetch } = useQuery({
    queryKey: ["sessionFeedback", place.operation, summaryId, locale],
    queryFn: () => withFailureReport(operation, () => fetch(summaryId)),
    retry: false,
    ...AT_EACH_VISIT,
  });
  return {
    artifact: data?.summary,
    isLoading: isFetching,
    failure: error ? failureMessage(error, t("core_voice_fb_load_failed")) : "",
    reload: () => void refetch(),
  };
}
