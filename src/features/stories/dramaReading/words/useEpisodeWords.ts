import { useState } from "react";
import { useEpisodeLexicons, useEpisodeVocabulary } from "@/features/stories/dramaReading/queries";
import type { AppLocale } from "@/i18n/locales";

/** The lexicons that cover an episode, and its words in the chosen one. */
export function useEpisodeWords(episodeId: string, locale: AppLocale, initialLexicon = "") {
  const [chosen, setLexicon] = useState(initialLexicon);
  const lexicons = useEpisodeLexicons(episodeId, locale);
  const lexicon = lexicons.data ? resolveLexicon(lexicons.data, chosen) : chosen;
  const words = useEpisodeVocabulary(episodeId, lexicon, locale);
  return {
    lexicons: lexicons.data ?? [],
    lexicon,
    setLexicon,
    words: words.data,
    isLoading: lexicons.isFetching || words.isFetching,
    hasFailed: lexicons.isError || words.isError,
    retry() {
      if (lexicons.isError) void lexicons.refetch();
      if (words.isError) void words.refetch();
    },
  };
}

/** The one that is chosen, if it is offered, else the first. */
export const resolveLexicon = (lexicons: { code: string }[], chosen: string): string =>
  (lexicons.find(({ code }) => code === chosen) ?? lexicons[0])?.code ?? "";
