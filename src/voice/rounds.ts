import { generateUUID } from "@/platform/device";

export const VOICE_HISTORY_CACHE_KEY_PREFIX = "corvane-voice-history:v1";

/** One exchange with a tutor as the live conversation knows it. */
export interface TurnRound {
  /** Only what the server has stored has one. */
  id?: number;
  sessionId: string;
  turnId: string;
  streamId: string;
  userText: string;
  aiText: string;
  /** 0 for a round that was put together on the device */
  turn: number;
  createdAt: string;
}

/** A piece of the tutor's speech, kept to be heard again. */
export interface RoundAudioFrame {
  seq: number;
  codec: "pcm" | "opus";
  /** base64 */
  data: string;
}

/** Names a turn that begins on this device. */
export const genRealtimeID = generateUUID;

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
