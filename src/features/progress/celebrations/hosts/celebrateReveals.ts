/*
 * Adds haptics and full overlays to a batch of reveals, as far as the settings allow. The weight
 * of a perfect day is claimed once per batch and returned at once, while overlays are queued in
 * the background after their stored claim succeeds.
 */
import {
  type CelebrationOverlay,
  useCelebrationStore,
} from "@/features/progress/celebrations/celebrationStore";
import {
  type CelebrationWeight,
  celebrationKeys,
  celebrationKeyTtlMs,
  isStreakMilestone,
} from "@/features/progress/celebrations/rules";
import {
  celebrationHaptic,
  claimCelebrationWeight,
  claimOnce,
} from "@/features/progress/celebrations/service";
import { getCelebrationSettings } from "@/features/progress/celebrations/settings";
import type { GamificationToday } from "@/features/progress/todayApi";
import { perfectDayPayload, type TaskReveal } from "./taskReveals";

/** The cards have their time before anything covers the screen. */
const READY_AFTER_MS = 1600;

/**
 * The claim comes before the queue, so a repeated key within its lifetime adds no second overlay.
 */
async function enqueueOnce(key: string, ttlMs: number, overlay: CelebrationOverlay) {
  if (await claimOnce(key, ttlMs)) useCelebrationStore.getState().enqueueOverlay(overlay);
}

/** What goes with the cards. Returns how big a perfect day may be celebrated. */
export function celebrateReveals(reveals: TaskReveal[], today: GamificationToday): CelebrationWeight | null {
  const settings = getCelebrationSettings();
  if (settings.mode === "off") return null;
  const isPerfect = reveals.some(({ kind }) => kind === "perfect");
  // Claimed only for a perfect day, since a claim can use up the budget. "mid" is the most it asks
  // for; with reduced motion it gets "micro".
  const weight = isPerfect ? claimCelebrationWeight("mid", { settings }) : null;
  if (weight === "mid") celebrationHaptic("T2", settings);
  // Other modes keep the cards and the haptic but get no overlay.
  if (settings.mode !== "ui") return weight;

  const readyAt = Date.now() + READY_AFTER_MS;
  const { dayKey, streakDays: days } = today;
  if (weight) {
    void enqueueOnce(celebrationKeys.perfectDay(dayKey), celebrationKeyTtlMs.perfectDay, {
      kind: "perfectDay",
      id: `perfect-${dayKey}`,
      readyAt,
      payload: perfectDayPayload(today, weight),
    });
  }
  // The streak alone is not enough: without a check-in among the reveals, each later task of that
  // day would try again.
  if (reveals.some(({ checkedIn }) => checkedIn) && isStreakMilestone(days, true)) {
    void enqueueOnce(celebrationKeys.streak(days, dayKey), celebrationKeyTtlMs.streak, {
      kind: "milestone",
      id: `streak-${days}-${dayKey}`,
      readyAt,
      payload: { days },
    });
  }
  return weight;
}
