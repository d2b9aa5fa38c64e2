import { useState } from "react";
import { fetchReadingEpisodeLexicons, fetchReadingEpisodeVocab } from "@/features/stories/dramaReading/api";
import { useAnswer } from "@/features/stories/dramaReading/useAnswer";
import type { AppLocale } from "@/i18n/locales";

/** The lexicons that cover an episode, and its words in the chosen one. */
export function useEpisodeWords(episodeId: string, locale: AppLocale, initialLexicon = "") {
  const [chosen, setLexicon] = useState(initialLexicon);
  const lexicons = useAnswer(`${episodeId} ${locale}`, () => fetchReadingEpisodeLexicons(episodeId, locale));
  const lexicon = lexicons.data ? resolveLexicon(lexicons.data, chosen) : chosen;
  const words = useAnswer(lexicon && `${episodeId} ${locale} ${lexicon}`, () =>
    fetchReadingEpisodeVocab(episodeId, lexicon, locale),
  );
  return {
    lexicons: lexicons.data ?? [],
    lexicon,
    setLexicon,
    words: words.data,
    isLoading: lexicons.isLoading || words.isLoading,
    hasFailed: lexicons.hasFailed || words.hasFailed,
    retry() {
      if (lexicons.hasFailed) lexicons.retry();
      if (words.hasFailed) words.retry();
    },
  };
}

/** The one that is chosen, if it is offered, else the first. */
export const resolveLexicon = (lexicons: { code: string }[], chosen: string): string =>
  (lexicons.find(({ code }) => code === chosen) ?? lexicons[0])?.code ?? "";
