/*
 * Maps a stage name to a translated label and sorts stages into thinking and listening. All three
 * lookups go through `nameOf`, so they ignore case and outer blanks, and keys and list entries
 * must be written in capitals. Labels and groups are separate tables: a new stage has to be
 * entered in each one that concerns it.
 */
import type { MessageKey, Translator } from "@/i18n/messages";

const LABELS = new Map<string, MessageKey>([
  ["READY", "core_voice_ready"],
  ["S2S_READY", "core_voice_listening"],
  ["STREAMING_STT", "core_voice_listening"],
  ["LISTENING", "core_voice_listening"],
  ["LLM", "core_voice_ai_thinking"],
  ["THINKING", "core_voice_ai_thinking"],
  ["CONNECTING", "core_voice_connecting"],
  ["SESSION_STARTED", "core_voice_session_started"],
  ["SESSION_ENDED", "core_voice_session_ended"],
  ["WAITING_SPEAK", "core_voice_waiting_speak"],
  ["YOUR_TURN", "core_voice_your_turn"],
  ["PROCESSING", "core_voice_processing"],
  ["INTERRUPTED", "core_voice_interrupted"],
  ["CALL_ENDED", "core_voice_call_ended"],
  ["COACH_JOINING", "core_voice_mentor_joining"],
]);
/**
 * Wider than the thinking label: PROCESSING and COACH_JOINING count as thinking but have texts of
 * their own.
 */
const THINKING = ["LLM", "THINKING", "PROCESSING", "COACH_JOINING"];
const LISTENING = ["S2S_READY", "STREAMING_STT", "LISTENING", "WAITING_SPEAK", "YOUR_TURN", "READY_FOR_TURN"];

const nameOf = (stage?: string | null) => (stage ?? "").trim().toUpperCase();

/** What the server is doing in a conversation, in words. A stage without a text is shown as it came. */
export function getStageLabel(stage: string | null | undefined, t: Translator, agentName?: string): string {
  if (!stage) return t("core_voice_idle");
  const key = LABELS.get(nameOf(stage));
  if (!key) return stage;
  const agent = agentName?.trim();
  // Only the thinking label can name the tutor; a blank name counts as none.
  return key === "core_voice_ai_thinking" && agent ? t("core_voice_thinking", { agent }) : t(key);
}

export const isThinkingStage = (stage?: string | null): boolean => THINKING.includes(nameOf(stage));
export const isListeningStage = (stage?: string | null): boolean => LISTENING.includes(nameOf(stage));
