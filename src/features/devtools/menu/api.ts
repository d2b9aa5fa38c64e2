import { anyRecord, flag, listOf, number, optional, orElse, record, required, text } from "@/data/answer";
import { directClient } from "@/data/http";

const words = optional(text);

const readSegment = record({
  key: required(text),
  tokenEstimate: number,
  sourceFn: text,
  sourceFile: text,
  dataSource: words,
  matched: flag,
  bundleOk: flag,
  /** That there is one says enough. */
  bundleErr: words,
  guideOk: flag,
  infoOk: flag,
});

/** A piece of a prompt; of the tutor's powers too, whose keys begin with "power:". */
export type PromptSegment = ReturnType<typeof readSegment>;

const readPrompt = record({
  model: text,
  systemTokens: number,
  /** It was put together for an earlier turn. */
  promptComplete: flag,
  segments: listOf(readSegment),
  /** by the segments' keys */
  sectionContent: orElse(anyRecord, {}),
});

/** How the prompt of one turn was put together. */
export type PromptDebugInfo = ReturnType<typeof readPrompt>;

const readSession = record({
  sessionId: text,
  llmDebug: optional(
    record({ sessionChatTurns: listOf(record({ turn: number, debug: optional(readPrompt) })) }),
  ),
});

export type LatestVoiceSessionArtifact = ReturnType<typeof readSession>;

export type VoiceMode = "practice" | "realtime";

/** Null before the first conversation. */
export async function fetchLatestVoiceSession(mode: VoiceMode): Promise<LatestVoiceSessionArtifact | null> {
  const { data } = await directClient.get("/dev/voice/latest-session", { params: { mode } });
  return data?.artifact ? readSession(data.artifact) : null;
}

/** How the deliveries to the account's devices ended. */
export type PushTriggerStats = ReturnType<typeof readStats>;
const readStats = record({ attempted: number, delivered: number, failed: number, invalid: number });

/** Lets the tutor call now. A forced alert is one that the system shows by itself. */
export async function triggerVoiceInvite(forcesAlert: boolean): Promise<PushTriggerStats | null> {
  const path = "/dev/voice/invite-schedule/trigger-now";
  const { data } = await directClient.post(forcesAlert ? `${path}?force_alert=true` : path);
  return data?.push ? readStats(data.push) : null;
}
