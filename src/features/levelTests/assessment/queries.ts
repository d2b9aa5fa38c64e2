import {
  type InvalidateOptions,
  type QueryClient,
  useMutation,
  useQuery,
  useQueryClient,
} from "@tanstack/react-query";
import { isFirstLoad } from "@/data/isFirstLoad";
import { queryKeys } from "@/data/queryKeys";
import { sendOnce } from "@/data/sendOnce";
import { useAuthenticatedQueryEnabled } from "@/data/useAuthenticatedQueryEnabled";
import { getUserSettings } from "@/data/userApi";
import { renewOffers } from "@/features/articles/followLevel";
import { refreshWords } from "@/features/words/wordCache";
import { withFailureReport } from "@/services/diagnostics/withFailureReport";
import {
  confirmVocabAssessment,
  getAssessmentHistory,
  getAssessmentOverview,
  getAssessmentSession,
} from "./api";
import type { AssessmentId, AssessmentKind } from "./types";
import type { VocabConfirmation } from "./vocabTypes";

/** Without an answer the tests are as for somebody new, so a failure is not worth a report. */
const meta = { automaticError: false };

/** What the learner has been tested in, and at which levels. */
export function useAssessmentOverview() {
  const query = useQuery({
    queryKey: queryKeys.assessment.overview(),
    queryFn: getAssessmentOverview,
    // A test may have been scored since.
    staleTime: 0,
    enabled: useAuthenticatedQueryEnabled(),
    meta,
  });
  return { data: query.data, isLoading: isFirstLoad(query), refetch: query.refetch };
}

export const useAssessmentHistory = (kind: AssessmentKind) =>
  useQuery({
    queryKey: queryKeys.assessment.history(kind),
    queryFn: () => getAssessmentHistory(kind),
    staleTime: 0,
    enabled: useAuthenticatedQueryEnabled(),
    meta,
  });

/** A test has ended: whatever tells of results asks again. */
export function refreshResults(client: QueryClient, kind: AssessmentKind, options?: InvalidateOptions) {
  void client.invalidateQueries({ queryKey: queryKeys.assessment.overview() }, options);
  void client.invalidateQueries({ queryKey: queryKeys.assessment.history(kind) }, options);
  if (kind !== "reading") return;
  // Articles are picked and written for the level that somebody reads at.
  renewOffers();
  getUserSettings().catch(() => {});
}

const SCORING_POLL_MS = 2500;

/** Follows a test that the server still scores, until the history no longer says so. */
export function useScoringWatch(kind: AssessmentKind, sessionId: AssessmentId = "") {
  const queryClient = useQueryClient();
  useQuery({
    queryKey: queryKeys.assessment.session(sessionId),
    queryFn: async () => {
      const { status } = await getAssessmentSession(kind, sessionId);
      // A list that is slower than this would never arrive if each answer began it anew.
      if (status !== "scoring") refreshResults(queryClient, kind, { cancelRefetch: false });
      return status;
    },
    refetchInterval: SCORING_POLL_MS,
    retry: false,
    gcTime: 0,
    enabled: useAuthenticatedQueryEnabled(sessionId !== ""),
    meta,
  });
}

/** Takes over what the learner chose from the report: a level, words that are known and words to learn. */
export function useVocabConfirmation() {
  const queryClient = useQueryClient();
  return useMutation({
    mutationFn: (confirmation: VocabConfirmation) =>
      withFailureReport(
        {
          category: "learning",
          errorCode: "ASSESSMENT_CONFIRM_FAILED",
          operation: "assessment_vocab_confirm",
          screen: "AssessmentVocab",
          context: { sessionId: confirmation.sessionId },
        },
        () => sendOnce(confirmation, (headers) => confirmVocabAssessment(confirmation, headers)),
      ),
    onSuccess: ({ appliedBand }) => {
      refreshWords(queryClient);
      if (appliedBand) getUserSettings().catch(() => {});
    },
  });
}
