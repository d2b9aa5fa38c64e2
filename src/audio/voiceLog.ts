import { recordDiagnostic } from "@/services/diagnostics/log";

const TROUBLE = /error|failed|failure|fallback|drop|timeout/i;

/** Every step of hearing and speaking goes through here; a name that speaks of trouble makes it a warning. */
export function logVoiceDebug(event: string, data?: Record<string, unknown>): void {
  recordDiagnostic("voice", event, data, { level: TROUBLE.test(event) ? "warn" : "info" });
}

/** Marks in the log where a conversation begins or ends. */
export function markVoiceLogSession(event: string, data?: Record<string, unknown>): void {
  recordDiagnostic("voice.session", event, data);
}

// The voice log is a part of the diagnostics log. Developer tools ask for a file of its own, which is never written.

export const VOICE_DEBUG_LOG_RELATIVE_PATH = "Documents/logs/voice-debug.log";
export function setVoiceDebugEnabled(_enabled: boolean): void {}
export async function flushVoiceLogs(): Promise<void> {}
