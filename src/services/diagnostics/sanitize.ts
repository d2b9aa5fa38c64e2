import { errorField } from "./scrub";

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
  /^<(?:redacted(?:-hardware-id|-id|-email|-phone)?|redacted(?: array)? len=\d+|max-depth|long-string len=\d+)>$/;
const TRUNCATED = /^<truncated items=(\d+)>$/;

/** A sign-in code under a name that says nothing else; an error's own code is no secret. */
const CODE_KEY = /(?<!error)code$/i;
const SIGN_IN_CODE = /^\d{6}$/;

const URLS = /(?:https?|wss?):\/\/[^\s<>"']+/gi;

/** Private things inside a text. Each leaves what an earlier pass has put in its place alone. */
const PRIVATE_PARTS: [RegExp, string][] = [
  [/bearer\s+[\w.~+/=-]+/gi, "Bearer <redacted>"],
  // Headers, and fields of forms, addresses and JSON texts.
  [
    /((?:authorization|cookie)[\\"']*\s*[:=](?![\s\\"']*bearer\s)[\s\\"']*)[^\s\\"'<][^\r\n\\"'<]*/gi,
    "$1<redacted>",
  ],
  [
    /((?:token|password|secret|credential|api[_-]?key)[\\"']*\s*[:=]\s*[\\"']*)[^\s,;&\\"'}<]+/gi,
    "$1<redacted>",
  ],
  [/((?<!error[_-]?)code[\\"']*\s*[:=]\s*[\\"']*)\d{6}\b/gi, "$1<redacted>"],
  [/(?<![\w.%+-])[\w.%+-]+(?:@|%40)[a-z0-9.-]+\.[a-z]{2,}\b/gi, "<redacted-email>"],
  [/(?<![\w.])(?:\+\d[\d ()-]{6,17}\d|(?:86)?1[3-9]\d[ -]?\d{4}[ -]?\d{4})(?!\w)/g, "<redacted-phone>"],
];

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
  let clean = text.replace(URLS, sanitizeUrl);
  for (const [pattern, marker] of PRIVATE_PARTS) clean = clean.replace(pattern, marker);
  return clean.length > MAX_DIAGNOSTIC_STRING_LENGTH ? `<long-string len=${clean.length}>` : clean;
}

function redactSecret(value: unknown): unknown {
  if (value === null || value === undefined) return value;
  if (typeof value === "string") return MARKER.test(value) ? value : `<redacted len=${value.length}>`;
  return Array.isArray(value) ? `<redacted array len=${value.length}>` : "<redacted>";
}

function sanitizeList(list: unknown[], depth: number): unknown[] {
  const last = list.at(-1);
  const earlier = typeof last === "string" ? TRUNCATED.exec(last) : null;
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
  if (typeof value === "string") {
    if (CODE_KEY.test(name) && SIGN_IN_CODE.test(value)) return redactSecret(value);
    return sanitizeString(URL_KEY.test(name) ? sanitizeUrl(value) : value);
  }
  if (typeof value === "bigint") return value.toString();
  if (depth >= MAX_DIAGNOSTIC_DEPTH) return "<max-depth>";
  if (Array.isArray(value)) return sanitizeList(value, depth);
  // Sound, mostly; a field for every byte would also take seconds.
  if (ArrayBuffer.isView(value)) return `<redacted array len=${value.byteLength}>`;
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

function describe(error: unknown, level: number, described: Set<unknown>): DiagnosticErrorFields {
  described.add(error);
  const name = errorField(error, "name");
  const message = typeof error === "string" ? error : errorField(error, "message");
  const code = errorField(error, "code");
  const domain = errorField(error, "domain");
  const cause = errorField(error, "cause");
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
