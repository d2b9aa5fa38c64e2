/*
 * Pins down what may leave the app, in two halves. Product events must match the catalogue exactly
 * or come back with a reason and a detail, while properties added by the analytics client are
 * filtered one by one and the rest is kept. The tables feed both with values the types would
 * forbid, so the checks at run time are what is tested. Between them stand the small helpers for
 * key names, language codes and levels.
 */
import type { ProductAnalyticsEvent } from "./events";
import { PRODUCT_EVENT_SCHEMAS } from "./events";
import {
  type AnalyticsCommonProperties,
  isSensitiveKey,
  normalizeLanguageCode,
  sanitizeProductAnalyticsEvent,
  sanitizeSdkProperties,
  toProficiencyBand,
} from "./sanitize";

const common: AnalyticsCommonProperties = { platform: "android", appEnv: "test" };

/** Events come from typed code, but also from code that has aged. */
const sanitize = (event: unknown, from: unknown = common) =>
  sanitizeProductAnalyticsEvent(from as AnalyticsCommonProperties, event as ProductAnalyticsEvent);

// The JSON text is compared because it also fixes the order of the keys, which an object
// comparison would ignore. The last case shows a pattern rule at work: "english" is replaced by
// the fallback and the event still passes.
test("an event leaves with the common properties first and exactly its own after them", () => {
  const result = sanitize({ name: "ui_click", properties: { target: "daily_pick" } });
  expect(JSON.stringify(result)).toBe(
    '{"ok":true,"event":{"name":"ui_click","properties":{"platform":"android","appEnv":"test","target":"daily_pick"}}}',
  );
  expect(sanitize({ name: "voice_first_turn_completed" })).toMatchObject({ ok: true });
  expect(
    sanitize({
      name: "onboarding_completed",
      properties: { learningLanguage: "english", proficiencyBand: "b1" },
    }),
  ).toMatchObject({
    ok: true,
    event: { properties: { learningLanguage: "unknown", proficiencyBand: "b1" } },
  });
});

// Each row holds an event, the reason and the detail. "toString" must not count as an event merely
// because every object inherits it. "B1" is refused since bands are compared as they stand,
// without lowering their case.
test.each([
  [undefined, "unknown_event", "undefined"],
  [{ name: "toString" }, "unknown_event", "toString"],
  [{ name: "ui_click" }, "invalid_value", "ui_click.target"],
  [
    { name: "ui_click", properties: { target: "daily_pick", screen: "Home" } },
    "unknown_property",
    "ui_click.screen",
  ],
  [
    { name: "voice_first_turn_completed", properties: { turn: "1" } },
    "unknown_property",
    "voice_first_turn_completed.turn",
  ],
  [
    { name: "onboarding_completed", properties: { learningLanguage: "en", proficiencyBand: "B1" } },
    "invalid_value",
    "onboarding_completed.proficiencyBand",
  ],
  [
    { name: "learning_action_completed", properties: { action: 1 } },
    "invalid_value",
    "learning_action_completed.action",
  ],
])("%j is refused: %s", (event, reason, detail) => {
  expect(sanitize(event)).toEqual({ ok: false, reason, detail });
});

// The common properties are checked before the event, so even a valid event is refused.
test("an unknown platform or environment refuses every event", () => {
  const event = { name: "voice_first_turn_completed" };
  expect(sanitize(event, { ...common, platform: "desktop" })).toMatchObject({
    reason: "invalid_platform",
    detail: "desktop",
  });
  expect(sanitize(event, { ...common, appEnv: "staging" })).toMatchObject({ reason: "invalid_app_env" });
});

// "mailinglist" is one part, and "mail" has only four letters, so it counts as a whole part but
// not inside a longer one.
test("property names that promise something private are recognised, and the catalogue has none", () => {
  expect(["userId", "voiceLevel", "ip_address", "mailinglist"].map(isSensitiveKey)).toEqual([
    true,
    true,
    true,
    false,
  ]);
  const names = Object.values(PRODUCT_EVENT_SCHEMAS).flatMap((schema) => Object.keys(schema));
  expect(names.filter(isSensitiveKey)).toEqual([]);
});

// Only the first two parts count, so "zh-Hant-TW" loses "TW". An empty region, as in "pt-", adds
// no hyphen.
test.each([
  ["EN", "en"],
  ["zh_cn", "zh-CN"],
  ["zh-Hant-TW", "zh-HANT"],
  ["pt-", "pt"],
  ["eng", "unknown"],
  ["  ", "unknown"],
  [null, "unknown"],
])("the language %j is counted as %s", (value, code) => {
  expect(normalizeLanguageCode(value)).toBe(code);
});

test("levels outside the bands are unknown", () => {
  expect([" B2", "c3", undefined].map(toProficiencyBand)).toEqual(["b2", "unknown", "unknown"]);
});

/**
 * One link is 19 characters long and the result is rounded up to whole links: 100 gives 6 links or
 * 114 characters, 20,000 gives 1053 links or 20,007, just over the limit. Whole links matter,
 * since a cut one would be refused for its form and not its length.
 */
const chain = (length: number) =>
  'view:nth-child="1";'.repeat(length / 19 + 1).slice(0, 19 * Math.ceil(length / 19));

// The columns are the name, the strict flag, what goes in and what must remain.
test.each<[string, boolean, Record<string, unknown>, Record<string, unknown>]>([
  [
    "addresses and texts",
    false,
    { $screen_name: "Home", $current_url: "x", utm_source: "x", attr__class: "x", text: "x" },
    { $screen_name: "Home" },
  ],
  [
    "anything but the control's name from a touch",
    true,
    { target: "voice_entry", $event_type: "touch", foo: 1 },
    { target: "voice_entry", $event_type: "touch" },
  ],
  ["a target nobody knows", false, { target: "Dear diary" }, {}],
  [
    "all but place and kind of an element",
    true,
    { $elements: [{ tag_name: "View", nth_child: 2, attr__style: "x", $el_text: "Hello" }, "Hello"] },
    { $elements: [{ tag_name: "View", nth_child: 2 }] },
  ],
  ["a chain with a text", true, { $elements_chain: 'view:text="Hello"' }, {}],
  ["a chain that is too long", true, { $elements_chain: chain(20_000) }, {}],
  [
    "a person's address",
    false,
    { $set: { email: "a@b.example", registeredAt: "2026" } },
    { $set: { registeredAt: "2026" } },
  ],
])("%s is taken out of what the client sends", (_what, strict, properties, kept) => {
  expect(sanitizeSdkProperties(properties, strict)).toEqual(kept);
});

test("a short chain of elements passes", () => {
  const properties = { $elements_chain: chain(100) };
  expect(sanitizeSdkProperties(properties, true)).toEqual(properties);
});
