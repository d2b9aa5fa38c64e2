import { isLeagueAvailable } from "@/features/achievements/league/api";
import { useLeagueOverview } from "@/features/achievements/league/queries";

/** Nobody is led to a league that is closed, or of which nothing is known. */
export const useIsLeagueOpen = (): boolean =>
  isLeagueAvailable(useLeagueOverview({ staleTime: 60_000, retry: false }).data);
