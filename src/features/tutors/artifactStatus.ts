import { coerceString } from "@/voice/recordReader";
import type { SessionListItem } from "./voiceRecords";

const STATUSES = ["pending", "generated", "failed", "skipped", "active"] as const;

/** How far the server is with what it writes about a conversation. */
export type SessionArtifactStatus = (typeof STATUSES)[number] | "unknown";

export function normalizeSessionArtifactStatus(raw: unknown): SessionArtifactStatus {
  const status = coerceString(raw).trim().toLowerCase();
  return STATUSES.find((known) => known === status) ?? "unknown";
}

export const isSessionFeedbackReady = (raw: unknown): boolean =>
  normalizeSessionArtifactStatus(raw) === "generated";

/** The status of the feedback by session. */
export const buildSessionFeedbackStatusMap = (
  items: Pick<SessionListItem, "session_id" | "artifact_status">[],
): Map<string, SessionArtifactStatus> =>
  new Map(
    items
      .map(
        ({ session_id, artifact_status }) =>
          [
            coerceString(session_id).trim(),
            normalizeSessionArtifactStatus(artifact_status?.feedback),
          ] as const,
      )
      .filter(([sessionId]) => sessionId),
  );
