import { textHash } from "@/data/textHash";
import type { NewlyUnlockedBadge } from "@/features/progress/badges";
import type { GamificationProfile } from "@/features/progress/profileApi";

export interface WonBadge {
  badge: NewlyUnlockedBadge;
  /** in milliseconds; undefined where the server does not tell */
  wonAt?: number;
}

type Badges = Pick<GamificationProfile, "badgeLines" | "badgeCategorySeries" | "newlyUnlockedBadge">;

export const badgeMark = ({ id }: NewlyUnlockedBadge) => textHash(id);

function datedBadges({ badgeLines, badgeCategorySeries }: Badges): Required<WonBadge>[] {
  const tiers = badgeCategorySeries.flatMap(({ badgeCode, categoryKey, zone, items }) =>
    items.map(({ badgeName: name, badgeNameI18n: nameI18n, threshold: target, unlockedAt }, index) => ({
      badge: {
        id: `${badgeCode || categoryKey}:${index + 1}`,
        name,
        nameI18n,
        level: index + 1,
        target,
        zone,
      },
      wonAt: Date.parse(unlockedAt ?? ""),
    })),
  );
  const others = badgeLines.map(
    ({ badgeCode, badgeName: name, badgeNameI18n: nameI18n, zone, unlockedAt }) => ({
      badge: { id: `${badgeCode}:1`, name, nameI18n, level: 1, zone },
      wonAt: Date.parse(unlockedAt ?? ""),
    }),
  );
  return [...tiers, ...others].filter(({ wonAt }) => wonAt > 0);
}

/** What was won since the badge that was celebrated last, the oldest first. */
export function badgeNews(profile: Badges, seenUntil: number, lastMark: number | undefined): WonBadge[] {
  const dated = datedBadges(profile);
  const news: WonBadge[] = dated
    .filter(({ wonAt }) => wonAt > seenUntil)
    .sort((one, other) => one.wonAt - other.wonAt);
  // The one that the server names is the latest. It goes on naming it for a while.
  const named = profile.newlyUnlockedBadge;
  const isDated = dated.some(({ badge }) => badge.id === named?.id);
  return named?.id && !isDated && badgeMark(named) !== lastMark ? [...news, { badge: named }] : news;
}
