/*
 * Gathers the state and the handlers behind the controls that create an article, so that they
 * share one rule for when writing may begin. Generating leads to the editor with the wish as route
 * parameters, while pasted text is saved directly and then opened for reading. At most one sheet
 * is open, since a single value names it.
 */
import { useNavigation } from "@react-navigation/native";
import { useState } from "react";
import { isAnalyticsOverlayBlocked } from "@/analytics/AnalyticsModal";
import type { UiClickTarget } from "@/analytics/events";
import { captureProductEvent } from "@/analytics/session";
import { showFailure } from "@/data/showFailure";
import { useAddArticleMutation } from "@/features/articles/queries";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ArticleGenerateParams } from "@/routes";
import { showToast } from "@/ui/Toast";
import type { GenerateOptions } from "./generateOptions";
import { useAIGeneratePending } from "./pendingGeneration";

type Sheet = "words" | "paste";

/** The three ways to an article of one's own, for every control that offers them. */
export function useArticleCreation() {
  const { t } = useMobileCoreI18n();
  const { navigate, isFocused } = useNavigation();
  const pending = useAIGeneratePending();
  const { mutateAsync: addArticle } = useAddArticleMutation();
  const [sheet, setSheet] = useState<Sheet | null>(null);
  const closeSheet = () => setSheet(null);

  // Asking has a side effect: the toast appears here, so callers simply stop on true. Ask once per
  // tap, or the toast is raised twice.
  function isBusy(): boolean {
    if (pending) showToast(t("home_generate_busy"), "warn");
    return pending !== null;
  }

  function openWordsSheet() {
    if (!isBusy()) setSheet("words");
  }

  /** The editor tells that an article is being written: whoever turns back before it has opened can begin anew. */
  function generate(generateParams: ArticleGenerateParams) {
    if (!isBusy()) navigate("Editing", { generateParams });
  }

  // The sheet closes first, so it is gone even when another article is being written and only the
  // toast follows.
  function handleGenerateFromWords(words: string[], options: GenerateOptions) {
    closeSheet();
    generate({ words, random: false, ...options });
  }

  // Resolves to whether the article was saved and does not reject when saving fails. The title is
  // trimmed, the content goes out as given.
  async function handleSubmitArticle(givenTitle: string, content: string, key: string): Promise<boolean> {
    closeSheet();
    const title = givenTitle.trim();
    try {
      const { id } = await addArticle({ title, content, source: "manual", key });
      // Whoever has gone elsewhere meanwhile, or opened another sheet, is not called away; it stands in the list.
      if (isFocused() && !isAnalyticsOverlayBlocked(null))
        navigate("Reading", { articleId: id, content, title });
      return true;
    } catch (error) {
      // OK brings the paste sheet back, unless the learner has opened another sheet by then, which
      // stays.
      showFailure(t("core_error"), error, t("core_failed_to_save_article"), [
        { text: t("core_ok"), onPress: () => setSheet((other) => other ?? "paste") },
      ]);
      return false;
    }
  }

  return {
    pending,
    openWordsSheet,
    /** What a create button does; each counts itself. */
    actions: {
      onAIGenerate: counted("article_create_random", () =>
        generate({ words: [], random: true, reuseSavedConfig: true }),
      ),
      onMyWordsGenerate: counted("article_create_words", openWordsSheet),
      onPasteArticle: counted("article_create_paste", () => setSheet("paste")),
    },
    pasteSheet: {
      visible: sheet === "paste",
      onClose: closeSheet,
      onSubmitArticle: handleSubmitArticle,
    },
    wordsSheet: { visible: sheet === "words", onClose: closeSheet, onGenerate: handleGenerateFromWords },
  };
}

export type CreateActions = ReturnType<typeof useArticleCreation>["actions"];

/**
 * Wraps an action so that the tap is recorded before it runs. A tap that only meets the busy toast
 * is therefore counted too.
 */
const counted = (target: UiClickTarget, act: () => void) => () => {
  captureProductEvent({ name: "ui_click", properties: { target } });
  act();
};
