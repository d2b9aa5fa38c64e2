import { directClient } from "@/data/http";

/** How the words of a wordbook grew over the last days. */
export interface LexiconGrowthTrend {
  lexiconId: number;
  windowDays: number;
  points: { date: string; dayIndex: number; knownGain: number; masteredGain: number; isToday: boolean }[];
  knownDelta: number;
  masteredDelta: number;
  hasEnoughData: boolean;
  knownTotal: number;
  masteredTotal: number;
}

export async function getLexiconGrowthTrend(lexiconId: number): Promise<LexiconGrowthTrend> {
  const params = { lexiconId };
  const { data } = await directClient.get("/front/gamification/v1/lexicon-growth-trend", { params });
  return {
    lexiconId: data?.lexiconId ?? lexiconId,
    windowDays: data?.windowDays ?? 7,
    points: Array.isArray(data?.points) ? data.points : [],
    knownDelta: data?.knownDelta ?? 0,
    masteredDelta: data?.masteredDelta ?? 0,
    hasEnoughData: data?.hasEnoughData ?? false,
    knownTotal: data?.knownTotal ?? 0,
    masteredTotal: data?.masteredTotal ?? 0,
  };
}
