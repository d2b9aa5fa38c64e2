import { useQuery } from "@tanstack/react-query";
import { flag, record, text } from "@/data/answer";
import { directClient } from "@/data/http";

const readLeague = record({ enabled: flag, state: text });

/** Nobody is led to a league that is closed, or of which nothing is known. */
export function useIsLeagueOpen(): boolean {
  const { data } = useQuery({
    queryKey: ["league", "state"],
    queryFn: async () => readLeague((await directClient.get("/front/gamification/v1/league/overview")).data),
    staleTime: 60_000,
    retry: false,
  });
  return data?.enabled === true && data.state !== "maintenance";
}
