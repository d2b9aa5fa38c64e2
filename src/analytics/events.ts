/**
 * Holds the closed vocabulary of product events, as lists that exist at run time and as types
 * derived from them. The lists feed the schema table, and the table in turn yields the event
 * names, the value types and the union of events. A value added to a list therefore reaches the
 * types by itself, and an event added to the table becomes part of the union.
 */
export const ANALYTICS_PLATFORMS = ["web", "ios", "android", "extension"] as const;
export const ANALYTICS_ENVIRONMENTS = ["test", "production"] as const;
export const LEARNING_ACTIONS = ["word_saved", "article_read", "review_session", "voice_session"] as const;
export const VOICE_START_RESULTS = ["connected", "mic_denied", "connect_failed", "cancelled"] as const;
export const VOICE_END_REASONS = [
  "user_hangup",
  "back_to_chat",
  "tutor_ended",
  "idle_timeout",
  "abnormal",
] as const;
export const UI_CLICK_TARGETS = [
  "persona_preview",
  "persona_switch",
  "recent_chat",
  "daily_pick",
  "daily_pick_fallback",
  "voice_entry",
  "article_create_random",
  "article_create_words",
  "article_create_paste",
  "extension_lookup",
] as const;
export const PROFICIENCY_BANDS = ["a1", "a2", "b1", "b2", "c1", "c2", "unknown"] as const;
/**
 * Two lowercase letters and at most one subtag: "en" and "zh-Hans" match, "EN" and "zh-Hans-CN" do
 * not.
 */
export const LANGUAGE_CODE_PATTERN = /^[a-z]{2}(-[A-Za-z0-9]{2,8})?$/;

export type AnalyticsEnvironment = (typeof ANALYTICS_ENVIRONMENTS)[number];
export type UiClickTarget = (typeof UI_CLICK_TARGETS)[number];
export type ProficiencyBand = (typeof PROFICIENCY_BANDS)[number];

export type PropertySchema =
  { kind: "enum"; values: readonly string[] } | { kind: "pattern"; pattern: RegExp; fallback: string };

/**
 * The type parameter keeps the literal values of the list. With a plain readonly string[] ValueOf
 * would give string, and a misspelt target would compile.
 */
const oneOf = <const Values extends readonly string[]>(values: Values) => ({ kind: "enum", values }) as const;

/** Everything the app may tell about its use: nothing outside this table is ever sent. */
export const PRODUCT_EVENT_SCHEMAS = {
  onboarding_completed: {
    learningLanguage: { kind: "pattern", pattern: LANGUAGE_CODE_PATTERN, fallback: "unknown" },
    proficiencyBand: oneOf(PROFICIENCY_BANDS),
  },
  learning_action_completed: { action: oneOf(LEARNING_ACTIONS) },
  voice_session_start_result: { result: oneOf(VOICE_START_RESULTS) },
  voice_first_turn_completed: {},
  voice_session_ended: { reason: oneOf(VOICE_END_REASONS) },
  ui_click: { target: oneOf(UI_CLICK_TARGETS) },
  ui_element_viewed: { target: oneOf(UI_CLICK_TARGETS) },
} as const satisfies Record<string, Record<string, PropertySchema>>;

type Schemas = typeof PRODUCT_EVENT_SCHEMAS;
export type ProductEventName = keyof Schemas;

/**
 * An enum yields the union of its values; a pattern cannot be checked by the compiler and yields
 * string.
 */
type ValueOf<Schema> = Schema extends { kind: "enum"; values: readonly (infer Value)[] } ? Value : string;

/** One product event with exactly the properties its schema asks for. */
export type ProductAnalyticsEvent = {
  /**
   * An event whose schema has no keys, such as voice_first_turn_completed, may leave its
   * properties out. The lookup by ProductEventName at the end turns the mapped type into a union
   * told apart by name.
   */
  [Name in ProductEventName]: keyof Schemas[Name] extends never
    ? { name: Name; properties?: Record<string, never> }
    : { name: Name; properties: { [Key in keyof Schemas[Name]]: ValueOf<Schemas[Name][Key]> } };
}[ProductEventName];

/**
 * Object.keys gives plain strings; the cast holds as long as the table has no keys beyond its
 * type.
 */
export const PRODUCT_ANALYTICS_EVENTS = Object.keys(PRODUCT_EVENT_SCHEMAS) as ProductEventName[];
