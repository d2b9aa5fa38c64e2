import { useQuery } from "@tanstack/react-query";
import { getWeeklySummary } from "@/features/progress/weeklyApi";

/** Read anew at each visit, and when the learner pulls. */
export const useWeeklySummary = (weekOffset: number) =>
  useQuery({
    queryKey: ["weeklySummary", weekOffset],
    queryFn: () => getWeeklySummary(weekOffset),
    staleTime: Number.POSITIVE_INFINITY,
    gcTime: 0,
    meta: { automaticError: false },
  });
