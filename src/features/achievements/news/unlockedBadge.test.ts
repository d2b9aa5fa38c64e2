/*
 * Checks what the card says of a won badge, and that a cached profile loses just the badge that
 * was celebrated. The lines, series and badges are made by the readers of the progress feature, so
 * the defaults that those fill in take part in the results.
 */
import { readBadgeLine, readNewlyUnlockedBadge, readSeries } from "@/features/progress/badges";
import type { GamificationProfile } from "@/features/progress/profileApi";
import { createMobileCoreTranslator } from "@/i18n/translator";
import { consumeBadgeCelebration, describeUnlockedBadge } from "./unlockedBadge";

/**
 * The streak has a picture and a tagline both on its line and on its single tier, so a row shows
 * which of the two was used.
 */
const profile = {
  badgeLines: [
    readBadgeLine({
      badgeCode: "streak",
      maxTier: 3,
      imageUrl: "line.svg",
      taglineI18n: { en: "Of the line." },
    }),
    readBadgeLine({ badgeCode: "once", maxTier: 1 }),
    readBadgeLine({ badgeCode: "early", zone: "hidden", metric: "HIDDEN_EARLY_BIRD", currentTarget: 1 }),
    readBadgeLine({
      badgeCode: "surge",
      zone: "hidden",
      metric: "HIDDEN_DAILY_SURGE_MAX",
      currentTarget: 60,
    }),
    readBadgeLine({ badgeCode: "odd", zone: "hidden", metric: "UNKNOWN" }),
  ],
  badgeCategorySeries: [
    readSeries({
      badgeCode: "streak",
      items: [{ imageUrl: "one.svg", taglineI18n: { en: "Of the tier." } }],
    }),
  ],
};
const texts = { t: createMobileCoreTranslator("en"), locale: "en" };

// Tier 4 lies beyond both the series and the line's three tiers: the texts fall back to the line
// and the count is held at 3 of 3. A line of one tier gets no count, and a code that the profile
// lacks passes for a growth badge.
test.each([
  ["streak:1", 1, "Growth Badges · 1 of 3 tiers unlocked", "Of the tier.", "one.svg"],
  ["streak:4", 4, "Growth Badges · 3 of 3 tiers unlocked", "Of the line.", "line.svg"],
  ["once:1", 1, "Growth Badges", "", undefined],
  ["early:1", 1, "Hidden Badges · Studied between 4 and 6 AM", "", undefined],
  ["surge:1", 1, "Hidden Badges · Most learned and familiar words in one day: 60 words", "", undefined],
  ["odd:1", 1, "Hidden Badges", "", undefined],
  ["unknown:1", 1, "Growth Badges", "", undefined],
])("%s of tier %d", (id, level, subtitle, tagline, imageUrl) => {
  // Without a name in the input, the expected name is "???".
  const badge = readNewlyUnlockedBadge({ id, level });
  expect(describeUnlockedBadge(badge, profile, texts)).toEqual({
    isHidden: subtitle.startsWith("Hidden"),
    name: "???",
    subtitle,
    tagline,
    imageUrl,
  });
});

test("only the badge that was celebrated leaves the profile", () => {
  const cached = { xpTotal: 5, newlyUnlockedBadge: { id: "streak:1" } } as GamificationProfile;
  expect(consumeBadgeCelebration(undefined, "streak:1")).toBeUndefined();
  // toBe asks for the very same object, not for an equal copy.
  expect(consumeBadgeCelebration(cached, "streak:2")).toBe(cached);
  expect(consumeBadgeCelebration(cached, "streak:1")).toEqual({ xpTotal: 5 });
});
