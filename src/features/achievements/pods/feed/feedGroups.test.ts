import { feedIconName } from "@/features/achievements/pods/feedIcons";
import { getPodLabels } from "@/features/achievements/pods/labels";
import { pickI18n, timeAgo } from "@/features/achievements/pods/podTexts";
import { type PodFeedItem, readFeedPage } from "@/features/achievements/pods/records";
import { effectiveSloganPool } from "@/features/achievements/pods/slogans";
import { loadLocale, SUPPORTED_LOCALES } from "@/i18n/messages";
import { createMobileCoreTranslator } from "@/i18n/translator";
import { feedText, groupFeedItems, mergedText } from "./feedGroups";

const L = getPodLabels(createMobileCoreTranslator("en"));

const items = (...events: object[]): PodFeedItem[] =>
  readFeedPage({
    items: events.map((event, id) => ({ id: id + 1, actorUid: "hana", actorName: "Hana", ...event })),
  }).items;

const at = (day: number, hour: number) => new Date(2025, 0, day, hour).toISOString();
const levelUp = (level: number, createdAt = at(5, 12)) => ({
  eventType: "level_up",
  createdAt,
  payload: { level },
});

test("a member's events of one kind and day are one entry, led by the highest", () => {
  const groups = groupFeedItems(
    items(
      levelUp(5),
      levelUp(7),
      { eventType: "pod_milestone", actorUid: "", createdAt: at(5, 11), payload: { milestone: 1000 } },
      levelUp(6),
      { eventType: "pod_milestone", actorUid: "", createdAt: at(5, 10), payload: { milestone: 500 } },
      levelUp(4, at(4, 23)),
    ),
  );
  expect(groups.map(({ key }) => key)).toEqual([
    "hana|2025-0-5|level_up",
    "solo|3",
    "solo|5",
    "hana|2025-0-4|level_up",
  ]);
  const [climb] = groups;
  expect(climb?.top.payload.level).toBe(7);
  expect(climb && mergedText(climb, L)).toBe("Hana climbed to Lv.7 today");
});

test.each([
  [{ eventType: "member_joined", payload: { role: "owner" } }, "Hana created the pod"],
  [{ eventType: "member_left", actorName: "" }, "— left the pod"],
  [
    { eventType: "level_up", payload: { level: 4, titleI18n: { en: "Paper Sailor" } } },
    'Hana reached Lv.4 "Paper Sailor"',
  ],
  [
    { eventType: "badge_unlocked", payload: { badgeCode: "days", badgeTier: 4 } },
    'Hana unlocked "days" · Orvo',
  ],
  [{ eventType: "badge_unlocked", payload: { badgeCode: "days", badgeTier: 0 } }, 'Hana unlocked "days"'],
  [
    { eventType: "badge_unlocked", payload: { badgeCode: "days", badgeTier: 7 } },
    'Hana unlocked "days" · Tier 7',
  ],
  [{ eventType: "streak_milestone", payload: null }, "Hana hit a 0-day streak"],
  [{ eventType: "tea_party" }, ""],
])("%j reads %s", (event, words) => {
  expect(items(event).map((item) => feedText(item, L, "ja"))).toEqual([words]);
});

// Whom it is about stands out at the beginning, and an invitation without a link ends before the arrow.
test.each(SUPPORTED_LOCALES)("the pods' sentences in %s fit their places", async (locale) => {
  await loadLocale(locale);
  const labels = getPodLabels(createMobileCoreTranslator(locale));
  const sentences = [
    ...items(
      { eventType: "member_joined" },
      { eventType: "member_joined", payload: { role: "owner" } },
      { eventType: "member_left" },
      { eventType: "level_up", payload: { level: 4 } },
      { eventType: "level_up", payload: { level: 4, titleI18n: { en: "Paper Sailor" } } },
      { eventType: "badge_unlocked", payload: { badgeCode: "days" } },
      { eventType: "badge_unlocked", payload: { badgeCode: "days", badgeTier: 2 } },
      { eventType: "streak_milestone", payload: { streakDays: 7 } },
    ).map((item) => feedText(item, labels, locale)),
    ...(["mergedBadges", "mergedLevels", "mergedStreaks", "mergedGeneric"] as const).map((name) =>
      labels[name]("Hana", 2),
    ),
  ];
  expect(sentences.filter((sentence) => !/^Hana[^{}]+$/.test(sentence))).toEqual([]);
  expect(labels.shareText("Dunes", "SAND", "")).toMatch(/SAND.*→\s*$/);
});

test.each([
  [{ "zh-CN": "中", en: "E" }, "pt-BR", "中"],
  [{ fr: "F", "en-GB": "G" }, "en-US", "G"],
  [{ "zh-CN": "中", en: "" }, "en", ""],
  [{ fr: "F" }, "ja", "F"],
  [undefined, "en", ""],
])("of %j, %s reads %s", (texts, locale, words) => {
  expect(pickI18n(texts, locale)).toBe(words);
});

test.each([
  [59, "just now"],
  [60, "1m ago"],
  [24 * 3600 - 60, "23h ago"],
  [47 * 3600, "yesterday"],
  [48 * 3600, "2d ago"],
])("%i seconds are %s", (seconds, words) => {
  expect(timeAgo(new Date(1e12 - seconds * 1000).toISOString(), 1e12, L)).toBe(words);
});

test("the server's icon comes first, and its slogans where they fit", () => {
  expect(feedIconName("member_joined", "flame")).toBe("fire");
  expect(feedIconName("member_joined", "dragon")).toBe("account-plus");
  expect(feedIconName("constructor", "toString")).toBe("star-four-points");
  const pools = [
    { locale: "en-US", slogans: ["Swim"] },
    { locale: "zh", slogans: [] },
    { locale: "", slogans: ["Any"] },
  ];
  expect(effectiveSloganPool(pools, "en-GB")).toEqual(["Swim"]);
  expect(effectiveSloganPool(pools, "zh-TW")).toHaveLength(10);
  expect(effectiveSloganPool(pools, "ja")).toEqual(["Any"]);
});
