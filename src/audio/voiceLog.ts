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
