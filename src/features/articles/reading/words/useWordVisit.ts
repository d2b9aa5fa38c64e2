/*
 * Connects the word visit, which knows nothing of React, with the app: requests, the query cache,
 * messages and the clock are handed to it as services, and it reports each new state through
 * setVisit. The visit is created once and outlives the renders, so it is given fresh services
 * after each of them. Words that are added or learned also go into or out of the cached learning
 * words of the text.
 */
import { useNavigation } from "@react-navigation/native";
import { useQueryClient } from "@tanstack/react-query";
import { useEffect, useState } from "react";
import { ensureTtsLocalFile } from "@/audio/tts/ttsFiles";
import { showFailure } from "@/data/showFailure";
import { articleLearningWordsKey } from "@/features/articles/queries";
import type { ShownArticle } from "@/features/articles/reading/shownArticle";
import { isStudied, translateWord } from "@/features/words/api";
import { useAddWordsMutation, useUpdateWordStatusMutation } from "@/features/words/queries";
import type { ArticleLearningWords, WordTranslation } from "@/features/words/types";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { systemClock } from "@/platform/clock";
import { withFailureReport } from "@/services/diagnostics/withFailureReport";
import { animateLayout } from "@/ui/animateLayout";
import { showToast } from "@/ui/Toast";
import { appendLearningWord, removeLearningWord } from "./learningWords";
import { formsOf } from "./wordbooks";
import { createWordVisit, NOTHING_VISITED, type WordVisitServices } from "./wordVisit";

const LOOK_UP = {
  category: "api",
  errorCode: "WORD_LOOKUP_FAILED",
  operation: "reading_word_lookup",
  screen: "Reading",
};

const FAILURES = {
  lookUp: "core_translation_failed",
  add: "core_add_failed",
  mark: "core_operation_failed",
} as const;

/** How long a word that was just added stands out in the list below the text. */
const FRESH_MS = 1200;

interface Reader {
  article: ShownArticle;
  addsWordsByItself: boolean;
  /** A word has joined the learner's own. */
  onAdded: () => void;
}

/** The words that the reader taps, keeps and learns while a text is open. */
export function useWordVisit(reader: Reader) {
  const { t } = useMobileCoreI18n();
  const navigation = useNavigation();
  const queryClient = useQueryClient();
  const { mutateAsync: addWords } = useAddWordsMutation();
  const { mutateAsync: updateStatus } = useUpdateWordStatusMutation();
  const [visit, setVisit] = useState(NOTHING_VISITED);
  const [freshWord, setFreshWord] = useState<string | null>(null);

  useEffect(() => {
    // The cleanup cancels the timer of the previous word, so a second word added within the 1200
    // ms gets its full time.
    const timer = freshWord && setTimeout(() => setFreshWord(null), FRESH_MS);
    return () => clearTimeout(timer || undefined);
  }, [freshWord]);

  const services: WordVisitServices = {
    clock: systemClock,
    describeEncounter: (word, context) => ({
      word,
      context,
      url: "",
      domain: "mobile",
      title: reader.article.title || "Article",
      timestamp: new Date().toISOString(),
      articleId: reader.article.articleId,
      articleKind: reader.article.articleKind,
    }),
    async translate(word, encounter) {
      const { ref } = reader.article;
      const answer = await withFailureReport(LOOK_UP, () =>
        translateWord(word, encounter.context, ref || undefined, encounter),
      );
      keepPronunciation(word, answer);
      return answer;
    },
    async add(word, encounter) {
      await addWords({ words: [word], status: "learning", encounters: encounter && [encounter] });
    },
    async markLearned(word) {
      await updateStatus({ word, status: "mastered" });
    },
    // The cached list decides if there is one, and all forms count: "ferries" is not added when
    // "Ferry" lists it as a form. Without a list isStudied is asked, and a failure counts as
    // studied. So the word is left alone and the promise does not reject, which the visit would
    // report as a failed look-up.
    async addsByItself(word) {
      if (!reader.addsWordsByItself) return false;
      const { ref, content } = reader.article;
      const known = queryClient.getQueryData<ArticleLearningWords>(articleLearningWordsKey(ref, content));
      if (known) return !known.words.some((entry) => formsOf(entry).includes(word));
      return !(await isStudied(word).catch(() => true));
    },
    added(word, meaning) {
      animateLayout();
      // False means that the word was listed already: nothing is marked as fresh and the own words
      // are not switched on, but the toast below still appears.
      if (appendLearningWord(queryClient, reader.article, word, meaning)) {
        setFreshWord(word);
        reader.onAdded();
      }
      // The request may end after the reader has gone to another screen. The word is kept all the
      // same; only the message is held back.
      if (navigation.isFocused()) showToast(t("reading_added_toast"), "success");
    },
    leaves(word) {
      animateLayout();
      removeLearningWord(queryClient, reader.article, word);
    },
    failed(what, error) {
      if (navigation.isFocused()) showFailure(t(FAILURES[what]), error, t("core_please_try_again_later"));
    },
  };
  // The initializer runs on the first render only, so the visit keeps its words and the actions
  // stay the same functions. provide is taken out because it is for this hook alone.
  const [{ provide, ...actions }] = useState(() => createWordVisit(services, setVisit));
  // There is no dependency list, so this runs after every render. Without it the visit would go on
  // using the article, settings and texts of the first render.
  useEffect(() => provide(services));

  return { ...actions, visit, freshWord };
}

/**
 * Fetches the sound only when the answer brings both a url and a cache key. Nothing waits for it
 * and a failure is dropped, so the meaning reaches the card either way.
 */
function keepPronunciation(word: string, { audio_url: url, audio_cache_key: cacheKey }: WordTranslation) {
  if (url && cacheKey) ensureTtsLocalFile(word, undefined, "word", { url, cacheKey }).catch(() => {});
}
