import { useEffect, useEffectEvent } from "react";
import { isRefusal } from "@/data/failureMessage";
import { isCancelled } from "@/data/http";
import { useAddArticleMutation } from "@/features/articles/queries";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { showToast } from "@/ui/Toast";
import { articleOrders } from "./articleOrders";
import { createArticleWriter, findLeftOrders } from "./articleWriter";
import { setAIGeneratePending } from "./pendingGeneration";

/** Goes on with the articles that were being written when the app was closed, or when the server ended the session. */
export function OrderedArticles() {
  const { t } = useMobileCoreI18n();
  const { mutateAsync: addArticle } = useAddArticleMutation();

  const finish = useEffectEvent(async () => {
    await articleOrders.load();
    for (const key of findLeftOrders()) {
      const order = articleOrders.get(key);
      if (!order) continue;
      const { params } = order;
      const writer = createArticleWriter(params, (article) => addArticle({ ...article, source: "ai" }), key);
      setAIGeneratePending(params.random ? "ai" : "words");
      try {
        const { title } = await writer.attempt();
        showToast(t("articles_generated", { title }), "success");
      } catch (failure) {
        if (isCancelled(failure)) return;
        // What the server could not do now waits for the next start.
        if (isRefusal(failure)) {
          writer.giveUp();
          showToast(t("core_failed_to_generate"), "error");
        }
      }
      setAIGeneratePending(null);
    }
  });
  useEffect(() => void finish(), []);
  return null;
}
