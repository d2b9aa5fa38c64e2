export const MAX_DIAGNOSTIC_STRING_LENGTH = 1200;
export const MAX_DIAGNOSTIC_ARRAY_LENGTH = 40;
export const MAX_DIAGNOSTIC_DEPTH = 5;

const HARDWARE_KEY = /(?:portname|portuid|accessoryname|bluetoothname|devicename)$/i;
const SECRET_KEY =
  /authorization|cookie|token|password|secret|credential|email|phone|responsebody|requestbody|payload|prompt|transcript|usertext|aitext|content|base64|pcm|opus|audioframe|text$/i;
const ID_KEY = /^(?:user|account|member|device)id$/i;
const URL_KEY = /url$/i;

/** Counts and times of the audio path: their names hold "pcm", "opus" or "audioFrame", their values nothing private. */
const AUDIO_COUNTERS = new Set(
  [
    "pcmChunks",
    "pcmBytes",
    "queuedPcmChunks",
    "queuedPcmBytes",
    "opusPackets",
    "opusBytes",
    "pcmPackets",
    "pcmSentBytes",
    "firstPcmAt",
    "firstPcmDelayMs",
    "firstAudioFrameDelayMs",
    "nativeQueueWaitMs",
    "nativeEngineAcquireMs",
    "nativeGraphPrepareMs",
    "nativeInputNodeMs",
    "nativeInputFormatMs",
    "nativeTapInstallMs",
    "nativePrepareMs",
    "nativeStartMs",
    "nativeFrameDurationMs",
    "nativeFirstFrameHostTime",
  ].map((name) => name.toLowerCase()),
);

/** What an earlier pass has left in place of a value; it holds nothing private and stays as it is. */
const MARKER =
  /^<(?:redacted(?:-hardware-id|-id|-email)?|redacted(?: array)? len=\d+|max-depth|long-string len=\d+)>$/;
const TRUNCATED = /^<truncated items=(\d+)>$/;

const URLS = /(?:https?|wss?):\/\/[^\s<>"']+/gi;
const BEARER_TOKENS = /bearer\s+[\w.~+/=-]+/gi;
const EMAIL_ADDRESSES = /\b[\w.%+-]+@[a-z0-9.-]+\.[a-z]{2,}\b/gi;

function sanitizeUrl(text: string): string {
  try {
    const url = new URL(text);
    url.username = "";
    url.password = "";
    url.search = "";
    url.hash = "";
    return url.toString();
  } catch {
    return text.split("?", 1)[0] ?? "";
  }
}

function sanitizeString(text: string): string {
  const clean = text
    .replace(URLS, sanitizeUrl)
    .replace(BEARER_TOKENS, "Bearer <redacted>")
    .replace(EMAIL_ADDRESSES, "<redacted-email>");
  return clean.length > MAX_DIAGNOSTIC_STRING_LENGTH ? `<long-string len=${clean.length}>` : clean;
}

function redactSecret(value: unknown): unknown {
  if (value === null || value === undefined) return value;
  if (typeof value === "string") return MARKER.test(value) ? value : `<redacted len=${value.length}>`;
  return Array.isArray(value) ? `<redacted array len=${value.length}>` : "<redacted>";
}

function sanitizeList(list: unknown[], depth: number): unknown[] {
  const earlier = TRUNCATED.exec(String(list.at(-1)));
  const items = earlier ? list.slice(0, -1) : list;
  const omitted = Math.max(0, items.length - MAX_DIAGNOSTIC_ARRAY_LENGTH) + Number(earlier?.[1] ?? 0);
  const kept = items
    .slice(0, MAX_DIAGNOSTIC_ARRAY_LENGTH)
    .map((item) => sanitizeDiagnosticValue(item, "", depth + 1));
  return omitted > 0 ? [...kept, `<truncated items=${omitted}>`] : kept;
}

/** A copy of the value that may be written down and sent: no secrets, no learner's words, no names of people's things. */
export function sanitizeDiagnosticValue(value: unknown, key = "", depth = 0): unknown {
  const name = key.replace(/[_-]/g, "");
  const missing = value === null || value === undefined;
  if (HARDWARE_KEY.test(name)) return missing ? value : "<redacted-hardware-id>";
  if (SECRET_KEY.test(name) && !AUDIO_COUNTERS.has(name.toLowerCase())) return redactSecret(value);
  if (ID_KEY.test(name)) return missing ? value : "<redacted-id>";
  if (missing || typeof value === "boolean" || typeof value === "number") return value;
  if (typeof value === "string") return sanitizeString(URL_KEY.test(name) ? sanitizeUrl(value) : value);
  if (typeof value === "bigint") return value.toString();
  if (depth >= MAX_DIAGNOSTIC_DEPTH) return "<max-depth>";
  if (Array.isArray(value)) return sanitizeList(value, depth);
  if (typeof value !== "object") return sanitizeString(String(value));
  return Object.fromEntries(
    Object.entries(value).map(([field, item]) => [field, sanitizeDiagnosticValue(item, field, depth + 1)]),
  );
}

export function sanitizeDiagnosticData(data: unknown): unknown {
  return data ? sanitizeDiagnosticValue(data) : undefined;
}

export interface DiagnosticErrorFields {
  errorClass: string;
  errorMessage?: string;
  errorCode?: string | number;
  errorDomain?: string;
  errorCause?: DiagnosticErrorFields;
}

const MAX_CAUSES = 2;

function readField(value: unknown, key: string): unknown {
  if (typeof value !== "object" || value === null) return undefined;
  try {
    return (value as Record<string, unknown>)[key];
  } catch {
    return undefined;
  }
}

function describe(error: unknown, level: number, described: Set<unknown>): DiagnosticErrorFields {
  described.add(error);
  const name = readField(error, "name");
  const message = typeof error === "string" ? error : readField(error, "message");
  const code = readField(error, "code");
  const domain = readField(error, "domain");
  const cause = readField(error, "cause");
  const fields: DiagnosticErrorFields = {
    errorClass: typeof name === "string" && name ? name : "UnknownError",
  };
  if (typeof message === "string") fields.errorMessage = message;
  if (typeof code === "string" || typeof code === "number") fields.errorCode = code;
  if (typeof domain === "string") fields.errorDomain = domain;
  if (cause !== null && cause !== undefined && level < MAX_CAUSES && !described.has(cause)) {
    fields.errorCause = describe(cause, level + 1, described);
  }
  return fields;
}

/** An error as a small plain record, ready to be spread into the data of an entry. */
export function diagnosticError(error: unknown): DiagnosticErrorFields {
  return sanitizeDiagnosticData(describe(error, 0, new Set())) as DiagnosticErrorFields;
}
