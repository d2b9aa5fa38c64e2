import { keepPreviousData, useQuery } from "@tanstack/react-query";
import { AT_EACH_VISIT } from "@/data/atEachVisit";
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
  const isKnown = userWord !== undefined;
  const { data } = useQuery({
    queryKey: ["wordSources", word, wordId, isKnown],
    queryFn: async () => {
      const meetings = isKnown ? getWordEncounters(word).then(contextsToShow, () => []) : [];
      const taught = wordId ? findTaught(wordId).catch(() => NOTHING) : NOTHING;
      const [encounters, found] = await Promise.all([meetings, taught]);
      return { encounters, ...found };
    },
    placeholderData: keepPreviousData,
    ...AT_EACH_VISIT,
  });
  return data;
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
