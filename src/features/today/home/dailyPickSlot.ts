import type { DailyRecommendDay, DailyRecommendItem } from "@/features/articles/feeds/feedsApi";
import type { DailyPick } from "./api";

interface Known<T> {
  data?: T;
  /** It was answered, or has failed; and stays so while it is asked for again. */
  isFetched: boolean;
}

export type DailyPickSlot =
  | { kind: "ready" | "pending"; pick: DailyPick }
  | { kind: "fallback"; item: DailyRecommendItem }
  | { kind: "waiting" | "empty" };

/** Today's own article where there is one, else the first that is recommended today. */
export function dailyPickSlot(
  pick: Known<DailyPick>,
  feed: Known<{ days: DailyRecommendDay[] }>,
): DailyPickSlot {
  if (pick.data?.status === "ready" && pick.data.articleId) return { kind: "ready", pick: pick.data };
  if (pick.data?.status === "pending") return { kind: "pending", pick: pick.data };
  const item = feed.data?.days[0]?.items?.[0];
  if (item) return { kind: "fallback", item };
  const isSettled = ({ data, isFetched }: Known<unknown>) => data !== undefined || isFetched;
  return { kind: isSettled(pick) && isSettled(feed) ? "empty" : "waiting" };
}
