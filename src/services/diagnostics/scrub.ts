const MAX_TEXT = 2000;
const MAX_ITEMS = 30;
const MAX_KEYS = 40;
const MAX_DEPTH = 4;

const URLS = /(?:https?|wss?):\/\/[^\s<>"')]*/gi;
const LINE_AND_COLUMN = /:\d+:\d+$/;
const BEARER_TOKENS = /\bBearer\s+[A-Za-z0-9._~+/=-]+/gi;
const CREDENTIALS =
  /\b(?:token|password|secret|authorization|cookie|api[_-]?key)\s*[:=]\s*["']?[^\s,;"'}]+/gi;
/** Looked for from the start of each run only, since a search from every place in it would take far too long. */
const EMAIL_ADDRESSES = /(?<![\w.%+-])([.%+-]*)\w[\w.%+-]*@[A-Za-z0-9.-]+\.[A-Za-z]{2,}\b/g;

const FILTERED_KEY =
  /authorization|cookie|token|password|secret|credential|email|phone|payload|prompt|transcript|content|body|base64|text|messages|variables/i;
const ADDRESS_KEY = /url|route|path/i;

/** A field of any value at all; what cannot be read counts as missing. */
export function errorField(value: unknown, key: string): unknown {
  if (typeof value !== "object" || value === null) return undefined;
  try {
    return (value as Record<string, unknown>)[key];
  } catch {
    return undefined;
  }
}

export const withoutQuery = (address: string): string => address.split(/[?#]/, 1)[0] ?? "";

function scrubUrl(text: string): string {
  const position = LINE_AND_COLUMN.exec(text)?.[0] ?? "";
  try {
    const url = new URL(text.slice(0, text.length - position.length));
    url.username = "";
    url.password = "";
    url.search = "";
    url.hash = "";
    return url.toString() + position;
  } catch {
    return "[Filtered URL]";
  }
}

export const scrubText = (text: string): string =>
  text
    .replace(URLS, scrubUrl)
    .replace(BEARER_TOKENS, "Bearer [Filtered]")
    .replace(CREDENTIALS, "[Filtered credential]")
    .replace(EMAIL_ADDRESSES, "$1[Filtered email]")
    .slice(0, MAX_TEXT);

/** A bounded copy without anything private; undefined for what cannot be sent. */
export function scrubValue(value: unknown, key = "", depth = 0): unknown {
  if (FILTERED_KEY.test(key)) return "[Filtered]";
  if (typeof value === "string") return scrubText(ADDRESS_KEY.test(key) ? withoutQuery(value) : value);
  if (value === null || typeof value === "number" || typeof value === "boolean") return value;
  if (depth >= MAX_DEPTH) return "[Truncated]";
  if (Array.isArray(value)) {
    return value
      .slice(0, MAX_ITEMS)
      .map((item) => scrubValue(item, "", depth + 1))
      .filter((item) => item !== undefined);
  }
  if (typeof value !== "object") return undefined;
  return Object.fromEntries(
    Object.keys(value)
      .slice(0, MAX_KEYS)
      .map((field) => [field, scrubValue(errorField(value, field), field, depth + 1)])
      .filter(([, item]) => item !== undefined),
  );
}
