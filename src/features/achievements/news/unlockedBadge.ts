/*
 * Gathers the texts and the picture for the card of a won badge, and takes a celebrated badge out
 * of a cached profile. The part of the badge's id before the colon leads to a line and a series of
 * the profile. The tier within the series is asked first and the line fills the gaps. Either may
 * be missing, and then the badge's own fields and the growth zone have to do.
 */
import {
  badgeName,
  buildBadgeUnlockCondition,
  resolveLocalizedText,
} from "@/features/achievements/badges/catalogue";
import type { BadgeZone, NewlyUnlockedBadge } from "@/features/progress/badges";
import type { GamificationProfile } from "@/features/progress/profileApi";
import type { MessageKey, Translator } from "@/i18n/messages";

const ZONE_LABELS: Record<BadgeZone, MessageKey> = {
  growth: "user_badge_zone_growth",
  onboarding: "user_badge_zone_onboarding",
  hidden: "user_badge_zone_hidden",
  activity: "user_badge_zone_activity",
  season: "user_badge_zone_season",
};

/** What the card says of a badge. The profile may know nothing more of it. */
export function describeUnlockedBadge(
  badge: NewlyUnlockedBadge,
  profile: Pick<GamificationProfile, "badgeLines" | "badgeCategorySeries"> | null,
  { t, locale }: { t: Translator; locale: string },
) {
  const [code] = badge.id.split(":");
  const line = profile?.badgeLines.find(({ badgeCode }) => badgeCode === code);
  const series = profile?.badgeCategorySeries.find(
    ({ badgeCode, categoryKey }) => (badgeCode || categoryKey) === code,
  );
  // Levels count from 1 and items from 0, so level 2 reads items[1]. Level 0 is held at the first
  // item; a level past the end gives undefined, and the line's texts are used.
  const tier = series?.items[Math.max(0, badge.level - 1)];
  const zone = badge.zone ?? line?.zone ?? "growth";
  // With || a maxTier of 0 also moves on to the series.
  const tiers = line?.maxTier || series?.maxTier || 0;

  const label = t(ZONE_LABELS[zone]);
  const more =
    zone === "hidden"
      ? buildBadgeUnlockCondition(line?.metric, badge.target || line?.currentTarget, locale)
      : tiers > 1
        ? t("user_badge_tier_unlocked", { current: Math.min(badge.level, tiers), total: tiers })
        : "";
  // An empty second part is filtered out, so no lone dot trails the label.
  return {
    isHidden: zone === "hidden",
    name: badgeName({ badgeName: badge.name, badgeNameI18n: badge.nameI18n }, locale),
    subtitle: [label, more].filter(Boolean).join(" · "),
    tagline:
      resolveLocalizedText(tier?.taglineI18n, locale) || resolveLocalizedText(line?.taglineI18n, locale),
    imageUrl: tier?.imageUrl || line?.imageUrl,
  };
}

/** The cached profile without the badge that was celebrated; a newer one stays. */
export function consumeBadgeCelebration<Profile extends GamificationProfile | undefined>(
  profile: Profile,
  badgeId: string,
): Profile {
  if (profile?.newlyUnlockedBadge?.id !== badgeId) return profile;
  const { newlyUnlockedBadge, ...rest } = profile;
  return rest as Profile;
}
