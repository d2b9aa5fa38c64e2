/*
 * Clears the celebration records but carries last week's claim across, for scripted runs and for
 * the reset by hand.
 */
import { useCelebrationStore } from "@/features/progress/celebrations/celebrationStore";
import { celebrationKeys, celebrationKeyTtlMs } from "@/features/progress/celebrations/rules";
import { claimOnce, clearCelebrationRecords, hasClaimed } from "@/features/progress/celebrations/service";
import { lastUtcWeekStart } from "@/features/progress/celebrations/weeklyCard";

/** Everything can be celebrated again, except for last week: its card would come up by itself. */
export async function clearRecordsKeepingWeekly(): Promise<void> {
  const key = celebrationKeys.weekly(lastUtcWeekStart(Date.now()));
  // Must be read before the clearing, which would wipe the answer. A week not claimed before is
  // left unclaimed.
  const wasClaimed = await hasClaimed(key);
  await clearCelebrationRecords();
  if (wasClaimed) await claimOnce(key, celebrationKeyTtlMs.weekly);
}

export async function resetCelebrationDebugRecords(): Promise<void> {
  // Resets the store at once, before the first wait.
  useCelebrationStore.getState().resetForDebug();
  await clearRecordsKeepingWeekly();
}
