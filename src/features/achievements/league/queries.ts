import { useMutation, useQuery } from "@tanstack/react-query";
import { queryClient } from "@/data/queryClient";
import { queryKeys } from "@/data/queryKeys";
import { withFailureReport } from "@/services/diagnostics/withFailureReport";
import {
  ackLeagueSeason,
  ackLeagueSettlement,
  getLeagueOverview,
  type LeagueOverview,
  setLeagueOptOut,
} from "./api";

interface OverviewOptions {
  staleTime?: number;
  retry?: false;
  meta?: { automaticError: false };
}

export const useLeagueOverview = (options: OverviewOptions = {}) =>
  useQuery({
    queryKey: queryKeys.league.overview,
    queryFn: getLeagueOverview,
    staleTime: 30_000,
    ...options,
  });

const refresh = () => queryClient.invalidateQueries({ queryKey: queryKeys.league.overview });

export type Receipt = { weekKey: string } | { seasonId: string };

/**
 * Whoever comes back before the next overview is there finds the last one, without the receipt. What fails is told again
 * when the league opens the next time.
 */
export const useAckReceipt = () =>
  useMutation({
    mutationFn: (receipt: Receipt) =>
      "weekKey" in receipt ? ackLeagueSettlement(receipt.weekKey) : ackLeagueSeason(receipt.seasonId),
    onMutate: (receipt) => {
      const told = "weekKey" in receipt ? "lastSettlement" : "lastSeasonResult";
      queryClient.setQueryData<LeagueOverview>(
        queryKeys.league.overview,
        (league) => league && { ...league, [told]: undefined },
      );
    },
    onSettled: refresh,
  });

export const useLeagueOptOut = () =>
  useMutation({
    mutationFn: (optOut: boolean) =>
      withFailureReport(
        {
          category: "api",
          errorCode: "LEAGUE_OPT_OUT_FAILED",
          operation: "league_opt_out",
          screen: "League",
          context: { state: optOut ? "opt_out" : "opt_in" },
        },
        () => setLeagueOptOut(optOut),
      ),
    onSuccess: refresh,
  });
