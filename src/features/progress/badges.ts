/*
 * Turns the server's raw badge data into typed objects with names ready to show. Each reader runs
 * a `record` over the value, field by field; all but the one for a newly unlocked badge then go
 * over the names, preferring a translation to the plain name or a fixed category name to the
 * server's. Zones and statuses pass through normalizers that fall back to a known value, so code
 * that uses them never meets an unknown one.
 */
import { listOf, number, type Read, record, text, textIfAny } from "@/data/answer";
import { entryOf } from "@/services/entryOf";
import { type LocalisedText, localisedText, resolveEnglishText } from "./localisedText";

/**
 * `BadgeZone` is derived from this list and `normalizeZone` searches it, so a zone added here is
 * both typed and accepted. Entries must be lower case, as the value is lowered before it is
 * compared.
 */
const BADGE_ZONES = ["growth", "onboarding", "hidden", "activity", "season"] as const;
export type BadgeZone = (typeof BADGE_ZONES)[number];

/**
 * Works like the zones, but in upper case, which is what `normalizeStatus` compares with.
 */
const BADGE_STATUSES = ["UNLOCKED", "IN_PROGRESS", "LOCKED"] as const;
export type BadgeStatus = (typeof BADGE_STATUSES)[number];

/** One badge that rises through tiers. */
export interface BadgeLine {
  badgeCode: string;
  badgeName: string;
  /**
   * Stays in the result beside `badgeName`, which has already been resolved from it.
   */
  badgeNameI18n?: LocalisedText;
  taglineI18n?: LocalisedText;
  /** of a hidden badge, shown from `clueRevealLevel` on */
  clueI18n?: LocalisedText;
  clueRevealLevel: number;
  metric?: string;
  /** of the highest tier unlocked */
  unlockedBadgeName: string;
  unlockedBadgeNameI18n?: LocalisedText;
  icon: string;
  imageUrl?: string;
  /** 0: none yet */
  currentTier: number;
  maxTier: number;
  currentValue: number;
  /** of the next tier */
  currentTarget: number;
  progressPercent: number;
  currentTierLabel: string;
  /** of a badge without tiers */
  unlockedAt?: string;
  zone: BadgeZone;
  category: string;
}

export interface NewlyUnlockedBadge {
  /** the badge's code, a colon and the tier: "streak:3" */
  id: string;
  name: string;
  nameI18n?: LocalisedText;
  /** the tier reached, counted from 1 */
  level: number;
  target?: number;
  category?: string;
  zone?: BadgeZone;
}

export interface BadgeCategory {
  badgeCode?: string;
  categoryKey: string;
  /**
   * The fixed name for the key if there is one, otherwise the server's, otherwise "Badge".
   */
  categoryName: string;
  currentBadgeName: string;
  currentBadgeI18n?: LocalisedText;
  nextBadgeName: string;
  nextBadgeI18n?: LocalisedText;
  icon: string;
  imageUrl?: string;
  currentValue: number;
  targetValue: number;
  progressPercent: number;
  status: BadgeStatus;
  zone: BadgeZone;
  /**
   * Takes the value of `categoryKey` when the server sends none.
   */
  category: string;
}

/**
 * Where a `BadgeCategory` names only the current and the next badge, this carries a list of tiers,
 * each with its own threshold, progress and status.
 */
export interface BadgeCategorySeries {
  badgeCode?: string;
  categoryKey: string;
  categoryName: string;
  currentValue: number;
  currentTier: number;
  maxTier: number;
  currentStatus: BadgeStatus;
  zone: BadgeZone;
  items: BadgeTierItem[];
}

export interface BadgeTierItem {
  badgeName: string;
  badgeNameI18n?: LocalisedText;
  taglineI18n?: LocalisedText;
  threshold: number;
  currentValue: number;
  progressValue: number;
  progressPercent: number;
  status: BadgeStatus;
  unlockedAt?: string;
  icon: string;
  imageUrl?: string;
}

/**
 * These win over the names the server sends: "streak" is "Current Streak" even if the answer says
 * "Flames".
 */
const CATEGORY_NAMES: Record<string, string> = {
  invite: "Invite Friends",
  known: "Known Words",
  mastered: "Mastered Words",
  streak: "Current Streak",
};

/**
 * `||` passes over empty names too, so the result is never blank: an unknown key with an empty
 * server name gives "Badge".
 */
export const resolveBadgeCategoryName = (key: string, serverName = "") =>
  entryOf(CATEGORY_NAMES, key) || serverName || "Badge";

/**
 * " Hidden " is read as "hidden"; a zone that is not in the list, such as "moon", becomes "growth"
 * rather than an error.
 */
export function normalizeZone(value: unknown): BadgeZone {
  const zone = text(value).trim().toLowerCase();
  return BADGE_ZONES.find((known) => known === zone) ?? "growth";
}

/**
 * "unlocked" is read as "UNLOCKED". Anything unknown becomes "IN_PROGRESS", so a badge is never
 * shown as earned by mistake.
 */
export function normalizeStatus(value: unknown): BadgeStatus {
  const status = text(value).toUpperCase();
  return BADGE_STATUSES.find((known) => known === status) ?? "IN_PROGRESS";
}

export const readBadgeLine: Read<BadgeLine> = (value) => {
  const line = record({
    badgeCode: text,
    badgeName: text,
    badgeNameI18n: localisedText,
    taglineI18n: localisedText,
    clueI18n: localisedText,
    clueRevealLevel: number,
    // A metric of nothing but spaces becomes undefined, so users need only check whether it is
    // there.
    metric: (metric) => text(metric).trim() || undefined,
    unlockedBadgeName: text,
    unlockedBadgeNameI18n: localisedText,
    icon: text,
    imageUrl: textIfAny,
    currentTier: number,
    maxTier: number,
    currentValue: number,
    currentTarget: number,
    progressPercent: number,
    currentTierLabel: text,
    unlockedAt: textIfAny,
    zone: normalizeZone,
    category: text,
  })(value);
  // The spread comes first, so that the resolved names replace the plain ones, which serve as the
  // fallback when there is no translation.
  return {
    ...line,
    badgeName: resolveEnglishText(line.badgeNameI18n, line.badgeName),
    unlockedBadgeName: resolveEnglishText(line.unlockedBadgeNameI18n, line.unlockedBadgeName),
  };
};

/**
 * Has no second pass: `name` and `nameI18n` are handed on side by side, and `name` is not resolved
 * to English here.
 */
export const readNewlyUnlockedBadge: Read<NewlyUnlockedBadge> = record({
  id: text,
  name: text,
  nameI18n: localisedText,
  level: number,
  // A target of 0 counts as none.
  target: (target) => number(target) || undefined,
  category: textIfAny,
  // A missing zone stays undefined; `normalizeZone` alone would turn it into "growth". An unknown
  // one still becomes "growth".
  zone: (zone) => (zone ? normalizeZone(zone) : undefined),
});

export const readBadgeCategory: Read<BadgeCategory> = (value) => {
  const category = record({
    badgeCode: textIfAny,
    categoryKey: text,
    categoryName: text,
    currentBadgeName: text,
    currentBadgeI18n: localisedText,
    nextBadgeName: text,
    nextBadgeI18n: localisedText,
    icon: text,
    imageUrl: textIfAny,
    currentValue: number,
    targetValue: number,
    progressPercent: number,
    status: normalizeStatus,
    zone: normalizeZone,
    category: text,
  })(value);
  // Besides the names, fills in the category: with the key "streak" and no category, it becomes
  // "streak".
  return {
    ...category,
    categoryName: resolveBadgeCategoryName(category.categoryKey, category.categoryName),
    currentBadgeName: resolveEnglishText(category.currentBadgeI18n, category.currentBadgeName),
    nextBadgeName: resolveEnglishText(category.nextBadgeI18n, category.nextBadgeName),
    category: category.category || category.categoryKey,
  };
};

/**
 * Reads one tier for `readSeries`, which applies it to each entry of `items`.
 */
const readTierItem: Read<BadgeTierItem> = (value) => {
  const item = record({
    badgeName: text,
    badgeNameI18n: localisedText,
    taglineI18n: localisedText,
    threshold: number,
    currentValue: number,
    progressValue: number,
    progressPercent: number,
    status: normalizeStatus,
    unlockedAt: textIfAny,
    icon: text,
    imageUrl: textIfAny,
  })(value);
  return { ...item, badgeName: resolveEnglishText(item.badgeNameI18n, item.badgeName) };
};

export const readSeries: Read<BadgeCategorySeries> = (value) => {
  const series = record({
    badgeCode: textIfAny,
    categoryKey: text,
    categoryName: text,
    currentValue: number,
    currentTier: number,
    maxTier: number,
    currentStatus: normalizeStatus,
    zone: normalizeZone,
    items: listOf(readTierItem),
  })(value);
  // The tiers have resolved their own names by now, so only the name of the series is left.
  return { ...series, categoryName: resolveBadgeCategoryName(series.categoryKey, series.categoryName) };
};
