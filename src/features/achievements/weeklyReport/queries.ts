import { useQuery } from "@tanstack/react-query";
import { AT_EACH_VISIT } from "@/data/atEachVisit";
import { getWeeklySummary } from "@/features/progress/weeklyApi";

/** Read anew at each visit, and when the learner pulls. */
export const useWeeklySummary = (weekOffset: number) =>
  useQuery({
    queryKey: ["weeklySummary", weekOffset],
    queryFn: () => getWeeklySummary(weekOffset),
    ...AT_EACH_VISIT,
  });
