import { randomUuid } from "@/platform/device";

export const VOICE_HISTORY_CACHE_KEY_PREFIX = "corvane-voice-history:v1";

/** Names a turn that begins on this device. */
export const genRealtimeID = randomUuid;

/** Where the rounds with one tutor are kept. The scope does not count: there is one history. */
export function buildVoiceHistoryCacheKey(_scope: string, ownerId: string, personaKey: string): string {
  return [VOICE_HISTORY_CACHE_KEY_PREFIX, ownerId || "guest", personaKey.trim() || "default"].join(":");
}

/** "Mar 5, 08:05 PM", whatever the language of the interface. Empty when there is no valid time. */
export function formatRoundTime(time: string | null | undefined): string {
  const date = new Date(time ?? "");
  if (Number.isNaN(date.getTime())) return "";
  return date.toLocaleString("en-US", {
    month: "short",
    day: "numeric",
    hour: "2-digit",
    minute: "2-digit",
    hour12: true,
  });
}
