import { useTodayQuery } from "@/features/progress/queries";
import { localDayKey } from "@/services/localDay";
import { useLocalDay } from "./useLocalDay";

/** The day's record, and whether it was read today: one of yesterday does not know yet who has checked in. */
export function useCurrentToday() {
  const day = useLocalDay();
  const query = useTodayQuery();
  return { day, query, isCurrent: query.data !== undefined && localDayKey(query.dataUpdatedAt) === day };
}
