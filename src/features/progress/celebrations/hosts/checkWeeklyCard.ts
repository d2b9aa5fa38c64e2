import { useCelebrationStore } from "@/features/progress/celebrations/celebrationStore";
import { celebrationKeys, celebrationKeyTtlMs } from "@/features/progress/celebrations/rules";
import { claimOnce, hasClaimed } from "@/features/progress/celebrations/service";
import { getCelebrationSettings } from "@/features/progress/celebrations/settings";
import {
  buildWeeklyCard,
  isWeeklyCardWindow,
  isWeeklyEmpty,
  lastUtcWeekStart,
  weeklyCardEnabled,
  weeklyCardWeight,
} from "@/features/progress/celebrations/weeklyCard";
import { getWeeklySummary } from "@/features/progress/weeklyApi";

/** The week for which the server told another one: it is not asked again before the next start. */
let unknownWeek = "";

/** Whether a range such as "3/1 - 3/7" begins with the day "2027-03-01". */
function rangeStartsAt(range: string, weekStart: string): boolean {
  const [, month, day] = weekStart.split("-").map(Number);
  return range.trim().startsWith(`${month}/${day} `);
}

async function findWeeklyCard(): Promise<void> {
  const now = Date.now();
  const weekStart = lastUtcWeekStart(now);
  const key = celebrationKeys.weekly(weekStart);
  if (!isWeeklyCardWindow(now) || unknownWeek === weekStart || (await hasClaimed(key))) return;

  const [last, before] = await Promise.all([getWeeklySummary(1), getWeeklySummary(2)]);
  if (!rangeStartsAt(last.weekRange, weekStart)) {
    unknownWeek = weekStart;
    return;
  }
  if (!weeklyCardEnabled(getCelebrationSettings().mode)) return;
  const card = isWeeklyEmpty(last) ? null : buildWeeklyCard(last, before);
  // A week without a card is done with too.
  const isFirst = await claimOnce(key, celebrationKeyTtlMs.weekly);
  if (!isFirst || !card || !weeklyCardWeight(card.checkinDays)) return;
  useCelebrationStore.getState().enqueueOverlay({
    kind: "weekly",
    id: `weekly-${weekStart}`,
    payload: { card, weekStart },
  });
}

/** Looks for the card of last week. What fails is tried again when the learner comes back to Home. */
export const checkWeeklyCard = (): Promise<void> => findWeeklyCard().catch(() => {});
