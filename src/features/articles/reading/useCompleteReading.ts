import { StackActions, useNavigation } from "@react-navigation/native";
import { useQueryClient } from "@tanstack/react-query";
import { useRef, useState } from "react";
import { sessionMark } from "@/data/http";
import { queryKeys } from "@/data/queryKeys";
import { isRefusal } from "@/data/sendOnce";
import { markRecommendRead } from "@/features/articles/feeds/feedsApi";
import { useMarkArticleAsReadMutation } from "@/features/articles/queries";
import { useAddWordsMutation } from "@/features/words/queries";
import { keyValueStore } from "@/platform/storage/keyValueStore";
import { withFailureReport } from "@/services/diagnostics/withFailureReport";
import { tellLater } from "./finishedOutbox";
import type { ShownArticle } from "./shownArticle";

const STORAGE_KEY = "selvano_complete_reading_dismiss_count";

async function isCompleteReadingDismissed(): Promise<boolean> {
  const count = await keyValueStore.getItem(STORAGE_KEY).catch(() => null);
  return count !== null && count !== "0";
}

const setCompleteReadingDismissed = () => keyValueStore.setItem(STORAGE_KEY, "1").catch(() => {});

/** Whether nothing is left to tell the server: it knows, or will not have it. */
const isDone = (request: Promise<unknown>, step: string) =>
  request.then(
    () => true,
    (error) => {
      console.warn(`[Reading] ${step} failed`, error);
      return isRefusal(error);
    },
  );

/** Ends the reading of a text: it counts as read, and the words that were left alone as familiar. */
export function useCompleteReading(
  { ref, articleKind, articleId }: ShownArticle,
  findFamiliarWords: () => string[],
) {
  const navigation = useNavigation();
  const queryClient = useQueryClient();
  const { mutateAsync: markAsRead } = useMarkArticleAsReadMutation();
  const { mutateAsync: addWords } = useAddWordsMutation();
  const [isAsking, setIsAsking] = useState(false);
  const hasStarted = useRef(false);

  async function markRead() {
    if (!ref) return;
    if (articleKind === "self") return markAsRead(ref);
    const operation = {
      category: "api",
      errorCode: "CURATED_MARK_READ_FAILED",
      operation: "curated_mark_read",
      screen: "Reading",
      context: { articleId: ref },
    };
    await withFailureReport(operation, () => markRecommendRead(articleId));
    void queryClient.invalidateQueries({ queryKey: queryKeys.articles.all });
    void queryClient.invalidateQueries({ queryKey: queryKeys.curated.all });
  }

  /** The reader has left by the time the server hears of it. */
  async function executeCompleteReading() {
    if (hasStarted.current) return;
    hasStarted.current = true;
    const words = findFamiliarWords();
    const session = sessionMark();
    navigation.dispatch(StackActions.popToTop());
    const isRead = await isDone(markRead(), "mark article as read");
    // Whoever has signed out meanwhile leaves nothing to the next account.
    if (session !== sessionMark()) return;
    const areAdded =
      words.length === 0 || (await isDone(addWords({ words, status: "familiar" }), "add familiar words"));
    if ((isRead && areAdded) || session !== sessionMark()) return;
    tellLater({ ref: isRead ? "" : ref, familiarWords: areAdded ? [] : words });
  }

  function answer(isConfirmed: boolean, isLastTime: boolean) {
    setIsAsking(false);
    if (isLastTime) void setCompleteReadingDismissed();
    if (isConfirmed) void executeCompleteReading();
  }

  return {
    isAsking,
    async handleCompleteReading() {
      if (await isCompleteReadingDismissed()) await executeCompleteReading();
      else setIsAsking(true);
    },
    handleCancelComplete: (isLastTime: boolean) => answer(false, isLastTime),
    handleConfirmComplete: (isLastTime: boolean) => answer(true, isLastTime),
    close: () => setIsAsking(false),
  };
}
