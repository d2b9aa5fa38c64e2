import { StackActions, useRoute } from "@react-navigation/native";
import { useEffect } from "react";
import { isAnalyticsOverlayBlocked } from "@/analytics/AnalyticsModal";
import { useAuthStore } from "@/data/authStore";
import { showFailure } from "@/data/showFailure";
import { useAddArticleMutation } from "@/features/articles/queries";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { type ArticleGenerateParams, navigationRef, type ReadingRouteParams } from "@/routes";
import { withFailureReport } from "@/services/diagnostics/withFailureReport";
import { showToast } from "@/ui/Toast";
import { createArticleWriter } from "./articleWriter";
import { setAIGeneratePending } from "./pendingGeneration";

const GENERATION = {
  category: "api",
  errorCode: "ARTICLE_GENERATE_FAILED",
  operation: "article_generate",
  screen: "Editing",
};

/**
 * Has the article written that the editor was opened for, and opens it. The learner may leave meanwhile; the article
 * is stored all the same.
 */
export function useArticleGeneration(params: ArticleGenerateParams | undefined): void {
  const { t } = useMobileCoreI18n();
  const editor = useRoute().key;
  const { mutateAsync: addArticle } = useAddArticleMutation();

  function start(wish: ArticleGenerateParams) {
    const { attempt, giveUp } = createArticleWriter(wish, (article) =>
      addArticle({ ...article, source: "ai" }),
    );
    const session = useAuthStore.getState().token;
    const isSameSession = () => useAuthStore.getState().token === session;

    async function run() {
      setAIGeneratePending(wish.random ? "ai" : "words");
      try {
        const article = await withFailureReport(GENERATION, attempt);
        if (isSameSession()) showArticle(article);
      } catch (failure) {
        if (isSameSession()) offerRetry(failure);
      } finally {
        if (isSameSession()) setAIGeneratePending(null);
      }
    }

    const offerRetry = (failure: unknown) =>
      showFailure(t("core_failed_to_generate"), failure, "", [
        {
          text: t("core_cancel"),
          style: "cancel",
          onPress() {
            giveUp();
            closeScreen(editor);
          },
        },
        { text: t("core_retry"), onPress: run },
      ]);

    void run();
  }

  function showArticle(article: ReadingRouteParams) {
    if (isWaiting(editor)) return openOverArticles(article);
    closeScreen(editor);
    showToast(t("articles_generated", { title: article.title ?? "" }), "success");
  }

  useEffect(() => {
    if (params) start(params);
  }, []);
}

/**
 * Whether the learner has nothing else in hand: a call or a review must not be cut off, nor a text that is being
 * typed into a sheet.
 */
function isWaiting(editor: string): boolean {
  const top = navigationRef.getRootState()?.routes.at(-1);
  return top?.key === editor || (top?.name === "Main" && !isAnalyticsOverlayBlocked(null));
}

/** From there the way back leads to the list in which the article stands, on the tabs that are there. */
function openOverArticles(article: ReadingRouteParams) {
  const tab = { screen: "ArticlesTab", params: { screen: "Articles", params: { tab: "all" } } };
  navigationRef.dispatch(StackActions.popTo("Main", tab));
  navigationRef.dispatch(StackActions.push("Reading", article));
}

/** Takes a screen out of the stack, also when others lie on it. */
function closeScreen(key: string) {
  const stack = navigationRef.getRootState();
  if (!stack?.routes.some((route) => route.key === key)) return;
  navigationRef.dispatch({ ...StackActions.pop(), source: key, target: stack.key });
}
