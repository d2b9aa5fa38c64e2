import { failureMessage } from "@/data/failureMessage";
import { fetchSummaryDetail } from "@/features/tutors/api";
import { normalizeSessionArtifact } from "@/features/tutors/voiceRecords";

const STILL_WRITING = /generating|not ready|processing|生成中/i;

/** A refusal that only says that the tutor is still writing is an answer, too. */
export async function fetchWrittenSummary(id: string | number) {
  try {
    return await fetchSummaryDetail(id);
  } catch (error) {
    const message = failureMessage(error, error instanceof Error ? error.message : "");
    if (!STILL_WRITING.test(message)) throw error;
    return { summary: normalizeSessionArtifact({ feedback: { status: "generating" } }) };
  }
}
