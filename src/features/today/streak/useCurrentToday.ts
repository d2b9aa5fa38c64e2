import { useTodayQuery } from "@/features/progress/queries";
import { localDayKey } from "@/services/localDay";
import { useLocalDay } from "./useLocalDay";

/** The day's record. One of another day counts as none: it does not know today's plan, nor who has checked in. */
export function useCurrentToday() {
  const dayOfReturn = useLocalDay();
  const query = useTodayQuery();
  const dayOfRecord = localDayKey(query.dataUpdatedAt);
  // Whoever stays past midnight is told by the first record of the new day.
  const hasDayTurned = dayOfRecord > dayOfReturn;
  const day = hasDayTurned ? dayOfRecord : dayOfReturn;
  return { day, query, today: dayOfRecord === day ? query.data : undefined };
}
