import { useQuery } from "@tanstack/react-query";
import { queryKeys } from "@/data/queryKeys";
import { getCheckinCalendar } from "@/features/progress/checkinApi";
import { monthsOf, type WeekDay } from "./week";

/** The days of a week that are checked in. Whatever refreshes the learner's progress refreshes them too. */
export const useCheckinWeek = (week: WeekDay[]) =>
  useQuery({
    queryKey: [...queryKeys.user.gamification(), "checkinWeek", week[0]?.key],
    queryFn: async () => {
      const months = monthsOf(week).map(({ year, month }) => getCheckinCalendar(year, month));
      return (await Promise.all(months)).flatMap(({ checkedDates }) => checkedDates);
    },
    staleTime: 60_000,
  });
