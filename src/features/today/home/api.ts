import { flag, listOf, number, optional, type Read, record, required, text } from "@/data/answer";
import { directClient } from "@/data/http";
import type { RecentActivity, RecentActivityItem } from "@/voice/recentActivity";

/** The article that is written for the learner each day. */
export type DailyPick = ReturnType<typeof readDailyPick>;
const readDailyPick = record({
  /** "ready", "pending" while it is being written; anything else means that there is none */
  status: text,
  /** of the learner's own articles; empty without one */
  articleId: (value) => (value === 0 ? "" : text(value)),
  title: text,
  originalTitle: text,
  difficultyCode: text,
  wordCount: number,
  learningWordHits: number,
  coverEmoji: text,
  coverPalette: text,
  readAt: text,
  /** why this article */
  recommendReason: text,
});

const DAILY_PICK_PATH = "/front/article/v1/daily-pick";

/** Has today's article written if it is not there yet. */
export const ensureDailyPick = async (): Promise<DailyPick> =>
  readDailyPick((await directClient.post(`${DAILY_PICK_PATH}/ensure`, {})).data);

export const getDailyPickToday = async (): Promise<DailyPick> =>
  readDailyPick((await directClient.get(`${DAILY_PICK_PATH}/today`)).data);

const readItem: Read<RecentActivityItem> = record({
  kind: required(text),
  topicId: text,
  phrase: text,
  daysAgo: optional(number),
  title: text,
  showTitle: text,
  season: number,
  episodeNo: number,
  topics: listOf(text),
  sourceTitle: text,
  wordCount: number,
  channel: text,
  count: number,
  words: listOf(text),
});

const readRecentActivity: Read<RecentActivity> = record({
  items: listOf(readItem),
  hotTopic: optional(readItem),
  aboutYouTopics: listOf(readItem),
  canChat: flag,
});

export async function getRecentActivity(personaKey: string): Promise<RecentActivity> {
  const { data } = await directClient.get("/front/user/v1/recent-activity", { params: { personaKey } });
  return readRecentActivity(data);
}
