/*
 * Keeps finished articles in a store until the server has heard of them. Each has two parts, the
 * reading and the familiar words, which are sent one after the other and struck out separately.
 * Runs pass through a serial queue, and a run ends early when the session changes under it.
 */
import { createIdempotencyKey, sessionMark } from "@/data/http";
import { queryClient } from "@/data/queryClient";
import { queryKeys } from "@/data/queryKeys";
import { isRefusal } from "@/data/sendOnce";
import { sendWhenPossible } from "@/data/sendWhenPossible";
import { markArticleAsRead } from "@/features/articles/api";
import { markRecommendRead } from "@/features/articles/feeds/feedsApi";
import { addWords } from "@/features/words/api";
import { refreshWords } from "@/features/words/wordCache";
import { parseArticleRef } from "@/services/articleRef";
import { createSerialQueue } from "@/services/serialQueue";
import { type FinishedArticle, finishedArticles } from "./finishedArticles";

/**
 * Two occasions to send can come close together; in a queue, the second run finds what the first
 * has left.
 */
const inOrder = createSerialQueue();

/** Has the server told later: when the network is back, the app comes to the front or starts. */
export function tellLater(article: FinishedArticle): void {
  // A key of its own keeps a second article from replacing the first.
  finishedArticles.set(createIdempotencyKey(), article);
}

const markRead = (ref: FinishedArticle["ref"]) => {
  const { articleKind, articleId } = parseArticleRef(ref);
  return articleKind === "self" ? markArticleAsRead(ref) : markRecommendRead(articleId);
};

/** Whether that is over and done with: the server knows it, or will not have it. */
const isDone = (request: Promise<void>) => request.then(() => true, isRefusal);

async function tellWaiting() {
  // Taken before the first wait and compared after the requests: if it differs, the run stops and
  // leaves the entry as it was.
  const session = sessionMark();
  await finishedArticles.load();
  for (const name of finishedArticles.names()) {
    const { ref = "", familiarWords = [] } = finishedArticles.get(name) ?? {};
    // An empty ref needs no request and counts as read.
    const isRead = !ref || (await isDone(markRead(ref)));
    if (session !== sessionMark()) return;
    const areAdded = familiarWords.length === 0 || (await isDone(addWords(familiarWords, "familiar")));
    if (session !== sessionMark()) return;
    // When the reading went through but the words did not, the entry becomes an empty ref with its
    // words, and the next run sends just those.
    if (isRead && areAdded) finishedArticles.remove(name);
    else finishedArticles.set(name, { ref: isRead ? "" : ref, familiarWords: areAdded ? [] : familiarWords });
    if (ref && isRead) {
      void queryClient.invalidateQueries({ queryKey: queryKeys.articles.all });
      void queryClient.invalidateQueries({ queryKey: queryKeys.curated.all });
    }
    if (familiarWords.length > 0 && areAdded) refreshWords(queryClient);
  }
}

sendWhenPossible(() => void inOrder(tellWaiting));
