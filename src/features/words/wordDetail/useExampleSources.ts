import { keepPreviousData, useQuery } from "@tanstack/react-query";
import { AT_EACH_VISIT } from "@/data/atEachVisit";
import { getWordDetailExampleSources } from "@/features/words/api";
import { getLexiconWordExamples } from "@/features/words/lexiconApi";
import type { LexiconWordExamples } from "@/features/words/lexiconTypes";
import type { WordDetailExampleSources } from "@/features/words/types";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { withFailureReport } from "@/services/diagnostics/withFailureReport";
import type { DetailWord } from "./detailWord";

type MatchedLexicon = WordDetailExampleSources["matched_system_lexicons"][number];

/** What a lexicon says about the word. */
export interface LexiconExamplePanel extends LexiconWordExamples {
  lexicon: MatchedLexicon;
}

const LOAD = {
  category: "api",
  errorCode: "WORD_DETAIL_LOAD_FAILED",
  operation: "word_detail_load",
  screen: "WordDetail",
} as const;

/** Where the server has sentences with the word. They are asked for again in another language of the interface. */
export function useExampleSources({ userWordId, wordId, lexiconId, isListed }: DetailWord) {
  const { locale } = useMobileCoreI18n();
  const options = { ...AT_EACH_VISIT, placeholderData: keepPreviousData, retry: false };
  const asked = {
    userWordId: isListed ? undefined : userWordId,
    wordId: isListed ? wordId || undefined : undefined,
    currentLexiconId: lexiconId || undefined,
  };
  const sources = useQuery({
    queryKey: ["exampleSources", asked, locale],
    queryFn: () => withFailureReport(LOAD, () => getWordDetailExampleSources(asked)),
    ...options,
  });
  const answer = sources.data;
  /** The wordbooks that have the word: just the one it was opened from, if it was. */
  const lexicons = answer ? lexiconsOfPage(answer, lexiconId) : [];
  // The number of one of the learner's own words is another word's in the lexicons.
  const id = answer?.word_id || (isListed ? wordId : 0);
  const { data: panels = [] } = useQuery({
    queryKey: ["lexiconPanels", id, lexicons, locale],
    queryFn: () => Promise.all(lexicons.map((lexicon) => loadPanel(lexicon, id))),
    enabled: id !== 0 && lexicons.length > 0,
    ...options,
  });
  return {
    answer,
    lexicons,
    panels,
    isLoading: sources.isFetching,
    hasFailed: sources.isError,
    retry: () => void sources.refetch(),
  };
}

const lexiconsOfPage = ({ matched_system_lexicons: matched }: WordDetailExampleSources, lexiconId: number) =>
  matched.filter(({ lexicon_id }) => !lexiconId || lexicon_id === lexiconId);

async function loadPanel(lexicon: MatchedLexicon, wordId: number): Promise<LexiconExamplePanel> {
  try {
    return { lexicon, ...(await getLexiconWordExamples(lexicon.lexicon_id, wordId)) };
  } catch (error) {
    console.warn("[WordDetail] the examples of a lexicon did not come", error);
    return { lexicon, examples: [], display_tags: undefined };
  }
}
