import type { MessageKey } from "@/i18n/messages";
import { asRecord } from "@/services/isRecord";
import { isVoiceServiceBusy, VOICE_SERVICE_BUSY_KEY } from "@/voice/protocol";

/** What went wrong in a conversation, as far as the learner needs to know. A "silent" failure is not shown. */
export type VoiceErrorKind =
  | "session_replaced"
  | "service_busy"
  | "playback_failed"
  | "audio_failed"
  | "silent"
  | "mic_denied"
  | "tts_unavailable"
  | "session_unstable"
  | "generic";

export const VOICE_ERROR_I18N_KEYS: Record<Exclude<VoiceErrorKind, "silent">, MessageKey> = {
  mic_denied: "core_voice_err_mic_denied",
  tts_unavailable: "voice_error_tts_unavailable",
  session_unstable: "voice_error_session_unstable",
  generic: "voice_error_generic",
  session_replaced: "voice_error_session_replaced",
  playback_failed: "voice_error_playback_failed",
  audio_failed: "voice_error_audio_failed",
  service_busy: VOICE_SERVICE_BUSY_KEY,
};

/** For callers that keep a message: a screen that knows the kind shows its text in the learner's language. */
const BUILT_IN_TEXTS: Record<Exclude<VoiceErrorKind, "silent" | "service_busy">, string> = {
  mic_denied: "Microphone access is off. Enable it in Settings to use voice practice.",
  tts_unavailable: "Voice synthesis is temporarily unavailable. Please try again.",
  session_unstable: "Connection is unstable. Please try again.",
  generic: "Something went wrong. Please try again.",
  playback_failed: "Audio playback failed. Tap the play button to retry.",
  audio_failed: "An audio problem ended the call. Please reconnect.",
  session_replaced: "This call was taken over by another device.",
};

const textOf = (value: unknown) => (typeof value === "string" ? value : "");

function messageOf(error: unknown): string {
  if (error === undefined || error === null) return "";
  if (typeof error === "object" && "message" in error) return textOf(error.message);
  return typeof error === "string" ? error : `unknown ${typeof error}`;
}

const has = (message: string, ...fragments: string[]) =>
  fragments.some((fragment) => message.includes(fragment));

/** Sorts any failure: of a request, the server, speech recognition, playback, the microphone or the app itself. */
export function classifyVoiceError(error: unknown, code?: string, reason?: string): VoiceErrorKind {
  const fields = asRecord(error);
  const failureCode = code ?? textOf(fields.code);
  const failureReason = reason ?? textOf(fields.reason);
  const raw = messageOf(error);
  const isAbout = (known: string) => failureCode === known || raw.startsWith(known);

  if (failureCode === "SESSION_REPLACED") return "session_replaced";
  if (isVoiceServiceBusy(failureCode, failureReason)) return "service_busy";
  if (isAbout("AUDIO_PLAYBACK_FAILED")) return "playback_failed";
  if (isAbout("AUDIO_SESSION_FAILED")) return "audio_failed";

  const message = raw.trim().toLowerCase();
  if (!message || message === "abort" || textOf(fields.name).toLowerCase() === "aborterror") return "silent";
  if (has(message, "context canceled", "context cancelled", "aborted", "aborterror")) return "silent";

  const isPermission = has(message, "permission") && has(message, "record", "microphone", "mic ");
  if (isPermission) return "mic_denied";

  const isSlowVoice = has(message, "timeout") && has(message, "tts", "doubao", "polly", "i/o");
  if (isSlowVoice || has(message, "tts temporarily", "tts unavailable", "read tcp")) return "tts_unavailable";

  const isUnprepared = has(
    message,
    "build agent prompt",
    "find learning space",
    "get space info",
    "prompt context",
  );
  return isUnprepared ? "session_unstable" : "generic";
}

/** Nothing for a failure that is not shown. */
export function toUserVoiceError(error: unknown, code?: string, reason?: string): string | undefined {
  const kind = classifyVoiceError(error, code, reason);
  if (kind === "silent") return undefined;
  return BUILT_IN_TEXTS[kind === "service_busy" ? "generic" : kind];
}

export const toUserVoiceErrorOrEmpty = (error: unknown, code?: string, reason?: string): string =>
  toUserVoiceError(error, code, reason) ?? "";

/** What a screen shows of a failure; nothing when it is none of the learner's business. */
export function shownVoiceError(error: unknown): { error: string; errorKind: VoiceErrorKind | undefined } {
  const text = toUserVoiceErrorOrEmpty(error);
  return { error: text, errorKind: text ? classifyVoiceError(error) : undefined };
}

/** Anything can be thrown; what is no error gets a name. */
export const asError = (thrown: unknown, name: string): Error =>
  thrown instanceof Error ? thrown : new Error(name);
