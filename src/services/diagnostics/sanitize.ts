import { errorField } from "./scrub";

export const MAX_DIAGNOSTIC_STRING_LENGTH = 1200;
export const MAX_DIAGNOSTIC_ARRAY_LENGTH = 40;
export const MAX_DIAGNOSTIC_DEPTH = 5;

// Names of fields, written in lower case and without "_" and "-".
const HARDWARE_KEY = /(?:portname|portuid|accessoryname|bluetoothname|devicename)$/;
const SECRET_KEY =
  /authorization|cookie|token|password|secret|credential|email|phone|responsebody|requestbody|payload|prompt|transcript|usertext|aitext|content|base64|pcm|opus|audioframe|text$/;
const ID_KEY = /^(?:user|account|member|device)id$/;
const URL_KEY = /url$/;
/** A sign-in code may stand under a name that says nothing else; an error's own code is no secret. */
const CODE_KEY = /(?<!error)code$/;
const SIGN_IN_CODE = /^\d{6}$/;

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

type KeyKind = "hardware" | "secret" | "id" | "url" | "code" | "plain";

function kindOf(key: string): KeyKind {
  const name = key.replace(/[_-]/g, "").toLowerCase();
  if (HARDWARE_KEY.test(name)) return "hardware";
  if (SECRET_KEY.test(name) && !AUDIO_COUNTERS.has(name)) return "secret";
  if (ID_KEY.test(name)) return "id";
  if (URL_KEY.test(name)) return "url";
  return CODE_KEY.test(name) ? "code" : "plain";
}

/** The same few names return in every entry. */
const knownKinds = new Map<string, KeyKind>();
const MAX_KNOWN_KINDS = 2000;

function keyKind(key: string): KeyKind {
  const known = knownKinds.get(key);
  if (known) return known;
  const kind = kindOf(key);
  if (knownKinds.size < MAX_KNOWN_KINDS) knownKinds.set(key, kind);
  return kind;
}

const ABSOLUTE_URL = /^\s*[a-z][a-z\d+.-]*:/i;
const URLS = /(?:https?|wss?):\/\/[^\s<>"']+/gi;

/** Every private thing in a text has one of these marks; most texts have none and need no closer look. */
const MAY_BE_PRIVATE = /[@:=+]|%40|bearer\s|1[3-9]\d[ -]?\d{4}/i;

/** Each leaves what an earlier pass has put in its place alone. */
const PRIVATE_PARTS: { pattern: RegExp; marker: string }[] = [
  { pattern: /bearer\s+[\w.~+/=-]+/gi, marker: "Bearer <redacted>" },
  // Headers, and fields of forms, addresses and JSON texts.
  {
    pattern:
      /((?:authorization|cookie)[\\"']*\s*[:=](?![\s\\"']*bearer\s)[\s\\"']*)[^\s\\"'<][^\r\n\\"'<]*/gi,
    marker: "$1<redacted>",
  },
  {
    pattern: /((?:token|password|secret|credential|api[_-]?key)[\\"']*\s*[:=]\s*[\\"']*)[^\s,;&\\"'}<]+/gi,
    marker: "$1<redacted>",
  },
  { pattern: /((?<!error[_-]?)code[\\"']*\s*[:=]\s*[\\"']*)\d{6}\b/gi, marker: "$1<redacted>" },
  { pattern: /(?<![\w.%+-])[\w.%+-]+(?:@|%40)[a-z0-9.-]+\.[a-z]{2,}\b/gi, marker: "<redacted-email>" },
  {
    pattern: /(?<![\w.])(?:\+\d[\d ()-]{6,17}\d|(?:86)?1[3-9]\d[ -]?\d{4}[ -]?\d{4})(?!\w)/g,
    marker: "<redacted-phone>",
  },
];

function sanitizeUrl(text: string): string {
  if (!ABSOLUTE_URL.test(text)) return text.split("?", 1)[0] ?? "";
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
  let clean = text;
  if (MAY_BE_PRIVATE.test(text)) {
    clean = clean.replace(URLS, sanitizeUrl);
    for (const part of PRIVATE_PARTS) clean = clean.replace(part.pattern, part.marker);
  }
  return clean.length > MAX_DIAGNOSTIC_STRING_LENGTH ? `<long-string len=${clean.length}>` : clean;
}

function redactSecret(value: unknown): unknown {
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
  const kind = keyKind(key);
  if (value === null || value === undefined) return value;
  if (kind === "hardware") return "<redacted-hardware-id>";
  if (kind === "secret") return redactSecret(value);
  if (kind === "id") return "<redacted-id>";
  if (typeof value === "boolean" || typeof value === "number") return value;
  if (typeof value === "string") {
    if (kind === "code" && SIGN_IN_CODE.test(value)) return redactSecret(value);
    return sanitizeString(kind === "url" ? sanitizeUrl(value) : value);
  }
  if (typeof value === "bigint") return value.toString();
  if (depth >= MAX_DIAGNOSTIC_DEPTH) return "<max-depth>";
  if (Array.isArray(value)) return sanitizeList(value, depth);
  // Sound, mostly; a field for every byte would also take seconds.
  if (ArrayBuffer.isView(value)) return `<redacted array len=${value.byteLength}>`;
  if (typeof value !== "object") return sanitizeString(String(value));
  const fields = value as Record<string, unknown>;
  return Object.fromEntries(
    Object.keys(fields).map((field) => [field, sanitizeDiagnosticValue(fields[field], field, depth + 1)]),
  );
}

export function sanitizeDiagnosticData(data: unknown): unknown {
  return data ? sanitizeDiagnosticValue(data) : undefined;
}

interface DiagnosticErrorFields {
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
