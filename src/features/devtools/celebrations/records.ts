import { useCelebrationStore } from "@/features/celebrations/celebrationStore";
import { celebrationKeys, celebrationKeyTtlMs } from "@/features/celebrations/rules";
import { claimOnce, clearCelebrationRecords, hasClaimed } from "@/features/celebrations/service";
import { lastUtcWeekStart } from "@/features/celebrations/weeklyCard";

/** Everything can be celebrated again, except for last week: its card would come up by itself. */
export async function clearRecordsKeepingWeekly(): Promise<void> {
  const key = celebrationKeys.weekly(lastUtcWeekStart(Date.now()));
  const wasClaimed = await hasClaimed(key);
  await clearCelebrationRecords();
  if (wasClaimed) await claimOnce(key, celebrationKeyTtlMs.weekly);
}

export async function resetCelebrationDebugRecords(): Promise<void> {
  useCelebrationStore.getState().resetForDebug();
  await clearRecordsKeepingWeekly();
}
