import { useCheckinWeek } from "./queries";
import { streakOn } from "./streakOn";
import { useCurrentToday } from "./useCurrentToday";
import { weekOf } from "./week";

/** The days in a row, as soon as the day's record or the month of the dots tells them; undefined before that. */
export function useStreakDays(): number | undefined {
  const { day, query } = useCurrentToday();
  const days = streakOn(day, query.data, query.dataUpdatedAt);
  const week = useCheckinWeek(weekOf(day), { enabled: days === undefined });
  return days ?? streakOn(day, week.data, week.dataUpdatedAt);
}
