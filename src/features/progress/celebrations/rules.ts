import type { FeatureFlag } from "@/data/featureFlags";
import { localDayKey } from "@/services/localDay";

/** How big a celebration is; a micro one has no burst. */
export type CelebrationWeight = "micro" | "mid" | "heavy";
/** How big a burst and its haptic are. */
export type CelebrationTier = "T1" | "T2" | "T3";
/** "fx" celebrates on what is already on the screen, "ui" adds screens of its own. */
export type CelebrationMode = "off" | "fx" | "ui";
export type CelebrationLevel = "S" | "M" | "L";
/** "A" is confetti, "B" water. */
export type CelebrationStyle = "A" | "B";
export type CelebrationPalette = "gold" | "dawn" | "night" | "brand";

export interface MilestoneSpec {
  weight: Exclude<CelebrationWeight, "micro">;
  palette: CelebrationPalette;
}

/** What keeps an account's big celebrations rare. */
export interface CelebrationBudget {
  /** when the last mid or heavy one was granted */
  lastBigAt: number | null;
  /** the local day of the last heavy one */
  heavyDay: string | null;
}

interface CelebrationDefaults {
  mode: CelebrationMode;
  level: CelebrationLevel;
  style: CelebrationStyle;
  forceReduceMotion: boolean;
  haptics: boolean;
}

export const CELEBRATION_PRODUCTION_DEFAULTS: CelebrationDefaults = {
  mode: "fx",
  level: "S",
  style: "B",
  forceReduceMotion: false,
  haptics: true,
};

/** What a developer's build celebrates like until its flags are touched. */
export const CELEBRATION_DEBUG_DEFAULTS: CelebrationDefaults = { ...CELEBRATION_PRODUCTION_DEFAULTS };

export const CELEBRATION_REMOTE_FLAG_KEY = "celebration";

/** The weekly report and its card, for a later build. */
export const WEEKLY_REPORT_ENABLED: boolean = false;

const DAY = 86_400_000;

/** What is celebrated once, and for how long that is remembered. */
export const celebrationKeys = {
  point: (pointId: string | number) => `point:${pointId}`,
  lesson: (lessonId: string | number) => `lesson:${lessonId}`,
  plan: (planId: string | number) => `plan:${planId}`,
  perfectDay: (dayKey: string) => `perfect:${dayKey}`,
  streak: (days: number, dayKey: string) => `streak:${days}:${dayKey}`,
  weekly: (weekStart: string) => `weekly:${weekStart}`,
};

/** Points have none: they are claimed for a run of the app. */
export const celebrationKeyTtlMs = {
  lesson: 7 * DAY,
  plan: Number.POSITIVE_INFINITY,
  perfectDay: 2 * DAY,
  streak: 400 * DAY,
  weekly: 21 * DAY,
};

export function tierForWeight(weight: CelebrationWeight): CelebrationTier | null {
  if (weight === "heavy") return "T3";
  return weight === "mid" ? "T2" : null;
}

export function applyLevel(
  tier: CelebrationTier,
  level: CelebrationLevel,
): { tier: CelebrationTier; mult: number } {
  if (level === "S") {
    if (tier === "T1") return { tier: "T1", mult: 0.6 };
    return tier === "T2" ? { tier: "T1", mult: 1.3 } : { tier: "T2", mult: 0.8 };
  }
  if (level === "L") {
    if (tier === "T1") return { tier: "T1", mult: 1.8 };
    return { tier: "T3", mult: tier === "T2" ? 1 : 1.4 };
  }
  return { tier, mult: 1 };
}

export const CELEBRATION_MID_GAP_MS = 10 * 60_000;
export const EMPTY_CELEBRATION_BUDGET: CelebrationBudget = { lastBigAt: null, heavyDay: null };

/** One heavy celebration a day, and ten minutes without a mid one after each. */
export function decideCelebrationWeight(
  requested: CelebrationWeight,
  state: CelebrationBudget,
  now: Date | number,
): { weight: CelebrationWeight; state: CelebrationBudget } {
  if (requested === "micro") return { weight: "micro", state };
  const time = Number(now);
  const today = localDayKey(time);
  if (requested === "heavy" && state.heavyDay !== today) {
    return { weight: "heavy", state: { lastBigAt: time, heavyDay: today } };
  }
  const isTooSoon = state.lastBigAt !== null && time - state.lastBigAt < CELEBRATION_MID_GAP_MS;
  return isTooSoon
    ? { weight: "micro", state }
    : { weight: "mid", state: { lastBigAt: time, heavyDay: state.heavyDay } };
}

/** The ones with a name; `streakMilestoneSpec` also knows their multiples. */
export const STREAK_MILESTONES = [3, 7, 14, 30, 100, 200, 365];
const HEAVY_MILESTONES = [7, 14, 30, 100, 200];
const MONTHLY_PALETTES = ["gold", "night", "brand", "dawn"] as const;

export function streakMilestoneSpec(days: number): MilestoneSpec | null {
  if (!Number.isInteger(days) || days <= 0) return null;
  if (HEAVY_MILESTONES.includes(days) || days % 365 === 0) return { weight: "heavy", palette: "dawn" };
  if (days === 3) return { weight: "mid", palette: "dawn" };
  if (days % 30 !== 0) return null;
  return { weight: "mid", palette: MONTHLY_PALETTES[(days / 30 - 2) % 4] ?? "gold" };
}

export const isStreakMilestone = (days: number, isCheckedIn: boolean, isRepaired = false): boolean =>
  isCheckedIn && !isRepaired && streakMilestoneSpec(days) !== null;

/** The server can switch celebrations off, and only an outright "no" does. */
export const isCelebrationRemotelyDisabled = (flags: FeatureFlag[] | undefined): boolean =>
  flags?.some(({ key, enabled }) => key === CELEBRATION_REMOTE_FLAG_KEY && enabled === false) ?? false;
