import { useQuery } from "@tanstack/react-query";
import { queryKeys } from "@/data/queryKeys";
import { getLeagueOverview } from "@/features/league/api";

/** Nobody is led to a league that is closed, or of which nothing is known. */
export function useIsLeagueOpen(): boolean {
  const { data } = useQuery({
    queryKey: queryKeys.league.overview,
    queryFn: getLeagueOverview,
    staleTime: 60_000,
    retry: false,
  });
  return data?.enabled === true && data.state !== "maintenance";
}
