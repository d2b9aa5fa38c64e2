import { flag, listOf, number, orElse, record, required, text } from "@/data/answer";
import { directClient } from "@/data/http";

/** How the words of a wordbook grew over the last days. */
export type LexiconGrowthTrend = ReturnType<typeof readLexiconGrowthTrend>;
const readLexiconGrowthTrend = record({
  lexiconId: number,
  windowDays: orElse(number, 7),
  points: listOf(
    record({
      date: required(text),
      dayIndex: number,
      knownGain: number,
      masteredGain: number,
      isToday: flag,
    }),
  ),
  knownDelta: number,
  masteredDelta: number,
  hasEnoughData: flag,
  knownTotal: number,
  masteredTotal: number,
});

export async function getLexiconGrowthTrend(lexiconId: number): Promise<LexiconGrowthTrend> {
  const params = { lexiconId };
  const { data } = await directClient.get("/front/gamification/v1/lexicon-growth-trend", { params });
  const trend = readLexiconGrowthTrend(data);
  return { ...trend, lexiconId: trend.lexiconId || lexiconId };
}
