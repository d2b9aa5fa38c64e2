/*
 * Decides which data analytics may send, by two separate ways. Product events are checked against
 * their schema, and one wrong key or value refuses the whole event with a reason. Properties from
 * the analytics client have no schema, so they are filtered key by key and what does not fit is
 * left out. Both ways build a new object and leave the one they were given unchanged. The two
 * normalizers turn free text into a listed code or "unknown".
 */
import { isRecord } from "@/services/isRecord";
import {
  ANALYTICS_ENVIRONMENTS,
  ANALYTICS_PLATFORMS,
  type AnalyticsEnvironment,
  LANGUAGE_CODE_PATTERN,
  PRODUCT_ANALYTICS_EVENTS,
  PRODUCT_EVENT_SCHEMAS,
  PROFICIENCY_BANDS,
  type ProductAnalyticsEvent,
  type ProductEventName,
  type ProficiencyBand,
  type PropertySchema,
  UI_CLICK_TARGETS,
} from "./events";

export type AnalyticsCommonProperties = {
  platform: (typeof ANALYTICS_PLATFORMS)[number];
  appEnv: AnalyticsEnvironment;
};

/** An event as it may leave the app. */
export type SanitizedEvent = {
  name: ProductEventName;
  properties: AnalyticsCommonProperties & Record<string, string>;
};

type RejectionReason =
  | "invalid_platform"
  | "invalid_app_env"
  | "unknown_event"
  | "unknown_property"
  | "sensitive_key"
  | "invalid_value";

export type SanitizedEventResult =
  { ok: true; event: SanitizedEvent } | { ok: false; reason: RejectionReason; detail: string };

/**
 * The event with its types loosened, so that the checks below are needed for the compiler too and
 * cover callers that got round the types.
 */
type LooseEvent = { name?: unknown; properties?: Record<string, unknown> };

/**
 * The cast lets includes take any value; a match then narrows the type for the caller.
 */
const isOneOf = <Value extends string>(values: readonly Value[], value: unknown): value is Value =>
  (values as readonly unknown[]).includes(value);

const reject = (reason: RejectionReason, detail: unknown): SanitizedEventResult => ({
  ok: false,
  reason,
  detail: String(detail),
});

/** Lets an event pass only when it fits its schema exactly. */
export function sanitizeProductAnalyticsEvent(
  common: AnalyticsCommonProperties,
  event: ProductAnalyticsEvent | undefined,
): SanitizedEventResult {
  if (!isOneOf(ANALYTICS_PLATFORMS, common.platform)) return reject("invalid_platform", common.platform);
  if (!isOneOf(ANALYTICS_ENVIRONMENTS, common.appEnv)) return reject("invalid_app_env", common.appEnv);

  // A missing event becomes an empty one and is refused below as "unknown_event" with the detail
  // "undefined".
  const { name, properties: given = {} }: LooseEvent = event ?? {};
  if (!isOneOf(PRODUCT_ANALYTICS_EVENTS, name)) return reject("unknown_event", name);
  const schema: Record<string, PropertySchema> = PRODUCT_EVENT_SCHEMAS[name];

  // hasOwn keeps inherited names such as "toString" from passing as part of the schema.
  const unknownKey = Object.keys(given).find((key) => !Object.hasOwn(schema, key));
  if (unknownKey !== undefined) return reject("unknown_property", `${name}.${unknownKey}`);

  const properties: SanitizedEvent["properties"] = { platform: common.platform, appEnv: common.appEnv };
  // Walks the schema and not the given properties, so a missing property shows up as undefined and
  // is refused. It also gives the result the schema's order, whatever order the caller used.
  for (const [key, rule] of Object.entries(schema)) {
    // This tests the schema's own key: an entry with a telling name blocks its event whatever the
    // value is.
    if (isSensitiveKey(key)) return reject("sensitive_key", `${name}.${key}`);
    const value = given[key];
    if (typeof value !== "string") return reject("invalid_value", `${name}.${key}`);
    // The two kinds of rule fail differently: text that misses a pattern is replaced by the
    // fallback and the event goes on, while a value missing from a list refuses the event.
    if (rule.kind === "pattern") {
      properties[key] = rule.pattern.test(value) ? value : rule.fallback;
    } else if (rule.values.includes(value)) {
      properties[key] = value;
    } else {
      return reject("invalid_value", `${name}.${key}`);
    }
  }
  return { ok: true, event: { name, properties } };
}

const SENSITIVE_KEY_WORDS = (
  "uid id user account email mail phone mobile name nickname avatar address birthday gender location " +
  "latitude longitude ip geo token password secret credential signature session cookie auth jwt text " +
  "content body message prompt transcript word sentence article title query search keyword note comment " +
  "answer audio voice recording media file url uri href referrer path order transaction receipt invoice " +
  "amount price cents currency charge card"
).split(" ");
/** Shorter words turn up inside harmless ones: "id" in "width". */
const EMBEDDED_SENSITIVE_WORDS = SENSITIVE_KEY_WORDS.filter((word) => word.length >= 5);

/** Whether a property of this name could carry something private. */
export function isSensitiveKey(name: string): boolean {
  // Splits at capitals and at everything that is no letter, digits included: "lastUserId2" gives
  // "last", "user", "id" and an empty part, which matches nothing.
  const parts = name
    .replace(/([a-z0-9])([A-Z])/g, "$1 $2")
    .split(/[^A-Za-z]+/)
    .map((part) => part.toLowerCase());
  // A short word must be a whole part; one of five letters or more may sit anywhere in it, so
  // "transcripts" is caught by "transcript".
  return parts.some(
    (part) =>
      SENSITIVE_KEY_WORDS.includes(part) || EMBEDDED_SENSITIVE_WORDS.some((word) => part.includes(word)),
  );
}

/** "zh_cn" becomes "zh-CN"; what is no language code becomes "unknown". */
export function normalizeLanguageCode(value: string | null | undefined): string {
  // "pt_br" gives "pt" and "br" and is put together as "pt-BR". Null gives an empty language, and
  // parts after the second are ignored.
  const [language = "", region] = (value ?? "").trim().split(/[-_]/);
  const code = language.toLowerCase() + (region ? `-${region.toUpperCase()}` : "");
  return LANGUAGE_CODE_PATTERN.test(code) ? code : "unknown";
}

export function toProficiencyBand(value: string | null | undefined): ProficiencyBand {
  const band = (value ?? "").trim().toLowerCase();
  return isOneOf(PROFICIENCY_BANDS, band) ? band : "unknown";
}

/**
 * Matches anywhere in a key and in any case, so "$current_url" falls, but so does a harmless key
 * that happens to contain "uri", such as "during".
 */
const SDK_URL_KEY_PATTERN =
  /url|uri|href|referrer|referring|pathname|host|utm_|gclid|gbraid|wbraid|fbclid|msclkid|dclid|twclid|li_fat_id|mc_cid|igshid|ttclid|search_engine|session_entry/i;
/**
 * Compared with the whole key, so "name" is dropped while "$screen_name" stays.
 */
const SDK_TEXT_KEYS =
  "title $title $el_text $device_name text content body message prompt transcript name email phone".split(
    " ",
  );
/**
 * The keys without a leading "$" that the strict form keeps.
 */
const SDK_STRICT_KEYS = ["token", "distinct_id", "target", "platform", "appEnv"];
/**
 * Allows only lower-case tags with their positions, as in 'view:nth-child="2";text:'. Any other
 * attribute makes the whole chain fail, so a text cannot slip through beside a valid position.
 */
const ELEMENTS_CHAIN_PATTERN = /^(?:[a-z][a-z0-9-]*:(?:nth-child="\d+"|nth-of-type="\d+")*(?:;|$))*$/;

/**
 * Filters what the analytics client adds of its own accord. The strict form is for captured touches, of which
 * nothing but the touched control's name may remain.
 */
export function sanitizeSdkProperties<Properties extends Record<string, unknown> | undefined>(
  properties: Properties,
  strict = false,
): Properties {
  if (!properties) return properties;
  const kept: Record<string, unknown> = {};
  for (const [key, value] of Object.entries(properties)) {
    // Applies in both forms and comes first, so being on the strict list does not save a key that
    // matches here.
    if (SDK_URL_KEY_PATTERN.test(key) || SDK_TEXT_KEYS.includes(key) || key.startsWith("attr__")) continue;
    if (strict && !key.startsWith("$") && !SDK_STRICT_KEYS.includes(key)) continue;
    const filtered = sanitizeSdkValue(key, value);
    if (filtered !== undefined) kept[key] = filtered;
  }
  return kept as Properties;
}

/** Undefined drops the property. */
function sanitizeSdkValue(key: string, value: unknown): unknown {
  switch (key) {
    case "target":
      return isOneOf(UI_CLICK_TARGETS, value) ? value : undefined;
    case "$elements_chain":
      // The length is tested before the pattern, so the expression does not run over very long
      // chains. The longest that passes has 19,999 characters.
      return typeof value === "string" && value.length < 20000 && ELEMENTS_CHAIN_PATTERN.test(value)
        ? value
        : undefined;
    case "$elements":
      return Array.isArray(value) ? value.filter(isRecord).map(sanitizeElement) : undefined;
    case "$set":
    case "$set_once":
      // Filtered by the same key rules but without the strict form, so a plain key such as
      // "registeredAt" survives inside even for a touch.
      return isRecord(value) ? sanitizeSdkProperties(value) : value;
    default:
      return value;
  }
}

/**
 * Copies three known fields into a new object, so texts and styles are gone without being named. A
 * field of the wrong type is left out, and an element may end up empty.
 */
function sanitizeElement({ tag_name, nth_child, nth_of_type }: Record<string, unknown>) {
  const isTagName = typeof tag_name === "string" && /^[A-Za-z][A-Za-z0-9_-]{0,100}$/.test(tag_name);
  return {
    ...(isTagName && { tag_name }),
    ...(typeof nth_child === "number" && { nth_child }),
    ...(typeof nth_of_type === "number" && { nth_of_type }),
  };
}
