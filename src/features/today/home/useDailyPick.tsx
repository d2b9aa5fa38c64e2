/*
 * Chooses what Home shows for the daily pick and opens it for reading. The pick and the feed are
 * both queried from the start; dailyPickSlot reduces the two results to one slot, and the switch
 * turns that into a skeleton, a card or nothing. Both kinds of article go through open, which
 * records the click and then navigates.
 */
import { useNavigation } from "@react-navigation/native";
import type { ReactNode } from "react";
import type { UiClickTarget } from "@/analytics/events";
import { captureProductEvent } from "@/analytics/session";
import type { DailyRecommendItem } from "@/features/articles/feeds/feedsApi";
import { useDailyRecommendQuery } from "@/features/articles/queries";
import type { ReadingRouteParams } from "@/routes";
import { curatedRef } from "@/services/articleRef";
import { useRefetchOnFocus } from "@/ui/useRefetchOnFocus";
import type { DailyPick } from "./api";
import { TodayPickCardCompactSkeleton } from "./DuoCardSkeleton";
import { dailyPickSlot } from "./dailyPickSlot";
import { useDailyPickQuery } from "./queries";
import { TodayPickCard } from "./TodayPickCard";

/** What stands in the place of the daily pick; nothing when there is nothing to read. */
export function useDailyPick(personaName: string): ReactNode {
  const { navigate } = useNavigation();
  const pick = useDailyPickQuery();
  const feed = useDailyRecommendQuery(1);
  // Only the pick is asked for again on focus here, not the feed.
  useRefetchOnFocus(pick.refetch);

  function open(target: UiClickTarget, article: ReadingRouteParams) {
    captureProductEvent({ name: "ui_click", properties: { target } });
    navigate("Reading", article);
  }

  // The query results go in whole, since data and isFetched are all the function reads.
  const slot = dailyPickSlot(pick, feed);
  switch (slot.kind) {
    case "waiting":
      return <TodayPickCardCompactSkeleton />;
    case "ready":
      // The name is spread into code points, so an initial outside the basic plane is not cut in
      // half; an empty name gives undefined.
      return (
        <TodayPickCard
          compact
          {...shownOf(slot.pick)}
          coverEmoji={slot.pick.coverEmoji}
          reason={slot.pick.recommendReason}
          personaInitial={[...personaName][0]?.toUpperCase()}
          onPress={() => {
            const { articleId, title, originalTitle } = slot.pick;
            open("daily_pick", { articleId, title, originalTitle });
          }}
        />
      );
    case "pending":
      return <TodayPickCard compact pending />;
    case "fallback":
      return (
        <TodayPickCard
          compact
          fallback
          {...shownOf(slot.item)}
          coverKind={slot.item.coverKind}
          coverEmoji={slot.item.coverEmoji}
          coverImageUrl={slot.item.coverImageUrl}
          onPress={() => {
            const { articleId, title, originalTitle, body, difficultyCode, wordCount, sourceName } =
              slot.item;
            // Unlike the daily pick, which hands over just its id and titles, this passes the body
            // and facts that the feed already holds. The id goes through curatedRef first, so it
            // must not be passed bare.
            open("daily_pick_fallback", {
              articleId: curatedRef(articleId),
              title,
              originalTitle,
              content: body,
              difficultyCode,
              wordCount,
              sourceName,
            });
          }}
        />
      );
    default:
      return null;
  }
}

/**
 * The fields that both kinds of article share under the same names. The read flag comes from
 * readAt, where an empty or missing value means unread. Other cover fields are left to the
 * callers, because the pick has no coverKind or coverImageUrl.
 */
const shownOf = (article: DailyPick | DailyRecommendItem) => ({
  title: article.title,
  originalTitle: article.originalTitle,
  difficultyCode: article.difficultyCode,
  wordCount: article.wordCount,
  learningWordHits: article.learningWordHits,
  coverPalette: article.coverPalette,
  read: Boolean(article.readAt),
});
