import { useEffect, useState } from "react";
import { getWordDetailExampleSources } from "@/features/words/api";
import { getLexiconWordExamples } from "@/features/words/lexiconApi";
import type { LexiconWordExamples } from "@/features/words/lexiconTypes";
import type { WordDetailExampleSources } from "@/features/words/types";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import {
  captureAutomaticErrorContext,
  reportAutomaticError,
} from "@/services/diagnostics/automaticErrorReporting";
import type { DetailWord } from "./detailWord";

type MatchedLexicon = WordDetailExampleSources["matched_system_lexicons"][number];

/** What a lexicon says about the word. */
export interface LexiconExamplePanel extends LexiconWordExamples {
  lexicon: MatchedLexicon;
}

interface Sources {
  answer?: WordDetailExampleSources;
  panels: LexiconExamplePanel[];
  isLoading: boolean;
  hasFailed: boolean;
}

/** Where the server has sentences with the word. They are asked for again in another language of the interface. */
export function useExampleSources({ userWordId, wordId, lexiconId, isListed }: DetailWord) {
  const { locale } = useMobileCoreI18n();
  const [sources, setSources] = useState<Sources>({ panels: [], isLoading: true, hasFailed: false });
  const [attempt, setAttempt] = useState(0);

  useEffect(() => {
    let isCurrent = true;
    const show = (change: Partial<Sources>) => {
      if (isCurrent) setSources((before) => ({ ...before, ...change }));
    };
    async function load() {
      const reporting = captureAutomaticErrorContext();
      show({ isLoading: true, hasFailed: false });
      try {
        const answer = await getWordDetailExampleSources({
          userWordId: isListed ? undefined : userWordId,
          wordId: isListed ? wordId || undefined : undefined,
          currentLexiconId: lexiconId || undefined,
        });
        show({ answer, isLoading: false });
        // The number of one of the learner's own words is another word's in the lexicons.
        const id = answer.word_id || (isListed ? wordId : 0);
        const lexicons = id ? lexiconsOfPage(answer, lexiconId) : [];
        const panels = await Promise.all(lexicons.map((lexicon) => loadPanel(lexicon, id)));
        show({ panels });
      } catch (error) {
        if (!isCurrent) return;
        show({ isLoading: false, hasFailed: true });
        void reportAutomaticError({
          ...reporting,
          category: "api",
          errorCode: "WORD_DETAIL_LOAD_FAILED",
          operation: "word_detail_load",
          screen: "WordDetail",
          error,
          finalFailure: true,
        });
      }
    }
    void load();
    return () => {
      isCurrent = false;
    };
  }, [userWordId, wordId, lexiconId, isListed, locale, attempt]);

  return {
    ...sources,
    /** The wordbooks that have the word: just the one it was opened from, if it was. */
    lexicons: sources.answer ? lexiconsOfPage(sources.answer, lexiconId) : [],
    retry: () => setAttempt(attempt + 1),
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
