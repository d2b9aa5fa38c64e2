import type { BadgeCategory, BadgeLine, BadgeZone } from "@/features/progress/badges";
import type { GamificationProfile } from "@/features/progress/profileApi";
import { BADGE_ZONE_ORDER, CATEGORY_ORDER, sortLines } from "./catalogue";

/** Every badge; of a server that knows only categories, one for each of them. */
export const wallLines = ({
  badgeLines,
  badgeCategories,
}: Pick<GamificationProfile, "badgeLines" | "badgeCategories">): BadgeLine[] =>
  badgeLines.length > 0 ? badgeLines : badgeCategories.map(lineOfCategory);

const lineOfCategory = (entry: BadgeCategory, index: number): BadgeLine => ({
  badgeCode: entry.badgeCode || `${entry.categoryKey}-${index}`,
  badgeName: entry.currentBadgeName,
  badgeNameI18n: entry.currentBadgeI18n,
  unlockedBadgeName: "",
  clueRevealLevel: 0,
  icon: entry.icon,
  imageUrl: entry.imageUrl,
  currentTier: 0,
  maxTier: 0,
  currentValue: entry.currentValue,
  currentTarget: entry.targetValue,
  progressPercent: entry.progressPercent,
  currentTierLabel: "",
  zone: entry.zone,
  category: entry.category,
});

/** The badges of a zone as the wall shows them: growth by its categories, all others by how far they are. */
export function linesOfZone(lines: readonly BadgeLine[], zone: BadgeZone): BadgeLine[] {
  const inZone = lines.filter((line) => line.zone === zone);
  const categories = new Set([...CATEGORY_ORDER, ...inZone.map(({ category }) => category)]);
  const groups = [...categories].map((category) => inZone.filter((line) => line.category === category));
  return zone === "growth" ? groups.flatMap(sortLines) : sortLines(groups.flat());
}

/** Growth always has its place, the first steps have none. */
export const wallZones = (lines: readonly BadgeLine[]): BadgeZone[] =>
  BADGE_ZONE_ORDER.filter(
    (zone) => zone === "growth" || (zone !== "onboarding" && lines.some((line) => line.zone === zone)),
  );
