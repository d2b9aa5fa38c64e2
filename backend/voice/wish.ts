import { type RecentItem, recentActivityOf } from "../home/recentActivity";
import { text } from "../replies";
import type { Wish } from "../talks/talk";
import type { Account, World } from "../world";

const WORD_KINDS = ["newWords", "strugglingWords"];

/** What the learner wants to talk about, as the start of a conversation says it. Undefined for nothing in particular. */
export function wishOf(
  world: World,
  account: Account,
  tutor: string,
  { startIntent, topicId, startDrills }: Record<string, unknown>,
): Wish | undefined {
  if (!text(startIntent)) return undefined;
  const { items, hotTopic, aboutYouTopics } = recentActivityOf(world, account, tutor, false);
  const known: RecentItem[] = [...items, ...(hotTopic ? [hotTopic] : []), ...aboutYouTopics];
  const drills = Array.isArray(startDrills) ? startDrills : [];
  const chosen = [topicId, ...drills].flatMap((id) => known.filter((item) => item.topicId === id));
  const [first] = chosen;
  if (!first) return { start: "otherwise", about: {} };
  if (first.kind === "reading") return { start: "article", about: { article: first.phrase } };
  if (!WORD_KINDS.includes(first.kind)) return { start: "topic", about: { topic: first.phrase } };
  return { start: "word", about: { word: first.words?.[0] ?? "" } };
}
