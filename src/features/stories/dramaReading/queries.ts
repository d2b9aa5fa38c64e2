import { keepPreviousData, useQuery } from "@tanstack/react-query";
import { AT_EACH_VISIT } from "@/data/atEachVisit";
import type { AppLocale } from "@/i18n/locales";
import { fetchReadingEpisodeLexicons, fetchReadingEpisodeVocab, fetchReadingShowVocabOverview } from "./api";

// What there is to learn, told in the language of the interface. The one before stays until the next has come.
const options = { ...AT_EACH_VISIT, placeholderData: keepPreviousData };

/** How many new words each episode has, by lexicon. */
export const useShowVocabulary = (showId: string, locale: AppLocale) =>
  useQuery({
    queryKey: ["showVocabulary", showId, locale],
    queryFn: () => fetchReadingShowVocabOverview(showId, locale),
    ...options,
  });

/** The lexicons that cover an episode. */
export const useEpisodeLexicons = (episodeId: string, locale: AppLocale) =>
  useQuery({
    queryKey: ["episodeLexicons", episodeId, locale],
    queryFn: () => fetchReadingEpisodeLexicons(episodeId, locale),
    ...options,
  });

/** The words of an episode that are in a lexicon. */
export const useEpisodeVocabulary = (episodeId: string, lexicon: string, locale: AppLocale) =>
  useQuery({
    queryKey: ["episodeVocabulary", episodeId, lexicon, locale],
    queryFn: () => fetchReadingEpisodeVocab(episodeId, lexicon, locale),
    enabled: lexicon !== "",
    ...options,
  });
