import { listByPlace, listOf, number, orElse, record, required, text } from "@/data/answer";
import { directClient } from "@/data/http";

/** What the app has no name for has one of its own. */
const amounts = listOf(record({ key: text, name: text, value: number }));

/** What a week was made of. */
export type WeeklySummary = ReturnType<typeof readWeeklySummary>;
const readWeeklySummary = record({
  /** begins with the Monday as month and day: "5/4 " */
  weekRange: text,
  rank: orElse(record({ current: number, deltaFromLastWeek: number }), { current: 0, deltaFromLastWeek: 0 }),
  ai: orElse(record({ summary: text, suggestions: listOf(required(text)) }), {
    summary: "",
    suggestions: [],
  }),
  /** "readWords", "newWords", "reviewCount", "studyMinutes" and "checkinDays" */
  kpis: listOf(record({ key: required(text), value: number, delta: number })),
  /** the words read on each day from Monday on, in all and by source */
  daily: listByPlace(record({ words: number, recommended: number, self: number, ai: number, later: number })),
  inputSources: amounts,
  wordSources: amounts,
  topSites: listOf(record({ domain: required(text), count: number, adds: number })),
  wordCloud: amounts,
  practice: listOf(record({ key: required(text), count: number, minutes: number })),
});

/** `weekOffset` counts weeks back: 0 is this week. */
export async function getWeeklySummary(weekOffset = 0): Promise<WeeklySummary> {
  const params = weekOffset > 0 ? { weekOffset } : undefined;
  const { data } = await directClient.get("/front/gamification/v1/weekly-summary", { params });
  return readWeeklySummary(data || {});
}
