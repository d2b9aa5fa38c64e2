import { isCancelled } from "@/data/http";
import { createOutbox } from "@/data/outbox";
import { queryClient } from "@/data/queryClient";
import { queryKeys } from "@/data/queryKeys";
import { markArticleAsRead } from "@/features/articles/api";
import { markRecommendRead } from "@/features/articles/feeds/feedsApi";
import { addWords } from "@/features/words/api";
import { refreshWords } from "@/features/words/wordCache";
import { type ArticleRef, parseArticleRef } from "@/services/articleRef";
import {
  captureAutomaticErrorContext,
  reportAutomaticError,
} from "@/services/diagnostics/automaticErrorReporting";

interface FinishedArticle {
  /** Empty when the server knows that it was read, or does not keep it. */
  ref: ArticleRef;
  /** The words that the reader left alone. */
  familiarWords: string[];
}

const outbox = createOutbox<FinishedArticle>({
  storageKey: "selvano_finished_articles",
  isThing: (value) => "ref" in value && "familiarWords" in value && Array.isArray(value.familiarWords),
  async send({ ref, familiarWords }, key, keepRest) {
    let failure: unknown;
    try {
      if (ref) await markAsRead(ref, key);
      keepRest({ ref: "" });
    } catch (reason) {
      failure = reason;
    }
    // The words follow all the same, unless the learner has signed out.
    if (familiarWords.length > 0 && !isCancelled(failure)) {
      await addWords(familiarWords, "familiar", `${key}-words`);
      keepRest({ familiarWords: [] });
      refreshWords(queryClient);
    }
    if (failure) throw failure;
  },
});

async function markAsRead(ref: ArticleRef, key: string) {
  const { articleKind, articleId } = parseArticleRef(ref);
  await (articleKind === "self" ? markArticleAsRead(ref, key) : markRecommendRead(articleId, key));
  void queryClient.invalidateQueries({ queryKey: queryKeys.articles.all });
  void queryClient.invalidateQueries({ queryKey: queryKeys.curated.all });
}

/** Has the server hear of a text that was read to its end, now or later. The reader has left by then. */
export function tellFinished(article: FinishedArticle): void {
  const context = captureAutomaticErrorContext();
  outbox.post(article, {
    onFailure(error, left) {
      console.warn(`[Reading] ${left.ref ? "mark article as read" : "add familiar words"} failed`, error);
      void reportAutomaticError({ ...context, ...operationOf(left), error, finalFailure: true });
    },
  });
}

function operationOf({ ref }: FinishedArticle) {
  if (parseArticleRef(ref).articleKind === "curated") {
    return {
      category: "api",
      errorCode: "CURATED_MARK_READ_FAILED",
      operation: "curated_mark_read",
      screen: "Reading",
      context: { articleId: ref },
    };
  }
  const operation = ref ? "mark_article_as_read" : "add_words";
  return { category: "api", errorCode: "API_OPERATION_FAILED", operation, screen: "App" };
}
