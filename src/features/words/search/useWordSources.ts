import { useEffect, useState } from "react";
import { getWordDetailExampleSources, getWordEncounters } from "@/features/words/api";
import { getLexiconWordExamples } from "@/features/words/lexiconApi";
import type { WordEncounter } from "@/features/words/types";
import type { WordLookupResult } from "./api";
import {
  aiExamplesToShow,
  contextsToShow,
  gatherLexicons,
  type LexiconExampleGroup,
  type SearchExample,
} from "./wordSources";

interface WordSources {
  encounters: WordEncounter[];
  lexicons: LexiconExampleGroup[];
  examples: SearchExample[];
  /** All wordbooks that have the word, also those that the card has no room for. */
  holders: number[];
  /** The word is one of the learner's own, and not just in another wordbook. */
  isOwn: boolean;
}

/** The sentences that the app has for a word, all at once, so that the card grows only once. Undefined until then. */
export function useWordSources({ word, wordId, userWord }: WordLookupResult): WordSources | undefined {
  const [sources, setSources] = useState<WordSources>();
  const isKnown = userWord !== undefined;
  useEffect(() => {
    let isCurrent = true;
    const meetings = isKnown ? getWordEncounters(word).then(contextsToShow, () => []) : [];
    const taught = wordId ? findTaught(wordId).catch(() => NOTHING) : NOTHING;
    void Promise.all([meetings, taught]).then(([encounters, found]) => {
      if (isCurrent) setSources({ encounters, ...found });
    });
    return () => {
      isCurrent = false;
    };
  }, [word, wordId, isKnown]);
  return sources;
}

/** Nobody can say where the word stands: then it is taken for one of the learner's own. */
const NOTHING = { lexicons: [], examples: [], holders: [], isOwn: true };

async function findTaught(wordId: number): Promise<Omit<WordSources, "encounters">> {
  const answer = await getWordDetailExampleSources({ wordId });
  const lexicons = await gatherLexicons(answer.matched_system_lexicons, (lexiconId) =>
    getLexiconWordExamples(lexiconId, wordId),
  );
  const holders = answer.matched_system_lexicons.map(({ lexicon_id }) => lexicon_id);
  const isOwn = Boolean(answer.user_word_id) || holders.length === 0;
  return { lexicons, examples: aiExamplesToShow(answer.ai_examples), holders, isOwn };
}
