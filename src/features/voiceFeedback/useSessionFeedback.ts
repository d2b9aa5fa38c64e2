import { useEffect, useEffectEvent, useState } from "react";
import { failureMessage } from "@/data/failureMessage";
import { fetchSummaryDetail } from "@/features/tutors/api";
import type { SessionArtifact } from "@/features/tutors/voiceRecords";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { withFailureReport } from "@/services/diagnostics/withFailureReport";

const LOAD = {
  category: "voice",
  errorCode: "VOICE_FEEDBACK_LOAD_FAILED",
  operation: "voice_feedback_drawer_load",
  screen: "Practice",
};

/** What was written about a conversation. */
export function useSessionFeedback(summaryId: number) {
  const { t, locale } = useMobileCoreI18n();
  const [artifact, setArtifact] = useState<SessionArtifact | null>(null);
  const [isLoading, setIsLoading] = useState(true);
  const [failure, setFailure] = useState("");
  const [attempt, setAttempt] = useState(0);
  const describe = useEffectEvent((error: unknown) => failureMessage(error, t("core_voice_fb_load_failed")));

  useEffect(() => {
    let isWanted = true;
    async function load() {
      setIsLoading(true);
      setFailure("");
      try {
        const { summary } = await withFailureReport(LOAD, () => fetchSummaryDetail(summaryId));
        if (isWanted) setArtifact(summary);
      } catch (error) {
        if (isWanted) setFailure(describe(error));
      }
      if (isWanted) setIsLoading(false);
    }
    void load();
    return () => {
      isWanted = false;
    };
  }, [summaryId, locale, attempt]);

  return { artifact, isLoading, failure, reload: () => setAttempt((count) => count + 1) };
}
