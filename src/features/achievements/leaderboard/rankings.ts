import type { MessageKey } from "@/i18n/messages";
import type { LeaderboardCategory } from "./api";

export interface Ranking {
  key: LeaderboardCategory;
  tabLabelKey: MessageKey;
  unitKey: MessageKey;
  scopeKey: MessageKey;
  /** It begins anew every Monday, which a hint says. */
  weeklyWindowHint: boolean;
}

export const RANKINGS: [Ranking, ...Ranking[]] = [
  {
    key: "weekly_xp",
    tabLabelKey: "core_weekly_xp_tab",
    unitKey: "core_unit_xp",
    scopeKey: "core_earned_this_week",
    weeklyWindowHint: true,
  },
  {
    key: "mastered_words",
    tabLabelKey: "core_mastered_tab",
    unitKey: "core_unit_words",
    scopeKey: "core_added_this_week",
    weeklyWindowHint: true,
  },
  {
    key: "vocabulary",
    tabLabelKey: "core_vocabulary_tab",
    unitKey: "core_unit_words",
    scopeKey: "core_cumulative_total",
    weeklyWindowHint: false,
  },
];

/** The boards stand in a ring. */
export function rankingBeside(key: LeaderboardCategory, step: 1 | -1): Ranking {
  const index = RANKINGS.findIndex((board) => board.key === key);
  return RANKINGS.at((Math.max(0, index) + step) % RANKINGS.length) ?? RANKINGS[0];
}

/** Where a drag over the header leads: not at all when it was short and slow. Speeds are in units a millisecond. */
export function swipeStep(distance: number, speed: number): 1 | -1 | undefined {
  if (Math.abs(distance) < 40 && Math.abs(speed) < 0.35) return undefined;
  return distance < 0 ? 1 : -1;
}

/** A drag to the side, and not the beginning of a scroll. */
export const isSideways = (dx: number, dy: number, slack = 12) =>
  Math.abs(dx) > slack && Math.abs(dx) > 1.6 * Math.abs(dy);
