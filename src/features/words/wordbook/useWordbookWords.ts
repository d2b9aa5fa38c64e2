import { replaceEqualDeep } from "@tanstack/react-query";
import { useMemo } from "react";
import { useLexiconWordList, useMyWordList, useWordCounts } from "@/features/words/lexiconQueries";
import type { LexiconWord } from "@/features/words/lexiconTypes";
import type { UserWord, WordListPage, WordStatus } from "@/features/words/types";
import { useRefetchOnFocus } from "@/ui/useRefetchOnFocus";
import type { LexiconSelection } from "./useLexiconSelection";
import {
  mapLexiconWordToEntry,
  mapUserWordToEntry,
  type WordbookEntry,
  type WordbookEntryContext,
} from "./wordbookEntry";
import { WORDBOOK_SORTS, type WordbookSortKey } from "./wordbookSort";

/** The words of the shown lexicon that stand at one status, as far as they have been loaded. */
export function useWordbookWords(selection: LexiconSelection, tab: WordStatus, sort: WordbookSortKey) {
  const { active, isMyWordbook, lexiconId, context } = selection;
  const isKnown = active !== undefined;
  const { code, text } = WORDBOOK_SORTS[sort];
  const counts = useWordCounts(lexiconId, isMyWordbook, isKnown);
  useRefetchOnFocus(counts.refetch, isKnown);
  const own = useMyWordList(tab, code, isKnown && isMyWordbook);
  const listed = useLexiconWordList(lexiconId, tab, text, isKnown && !isMyWordbook);

  // A word stays the same entry, whatever comes before it or after it, so that its row is not drawn again.
  const ownEntry = useEntries((word: UserWord) => mapUserWordToEntry(word, context), context, tab);
  const listedEntry = useEntries(
    (word: LexiconWord) => mapLexiconWordToEntry(word, tab, context),
    context,
    tab,
  );
  const ownPages = own.data?.pages;
  const listedPages = listed.data?.pages;
  const entries = useMemo(
    () => (isMyWordbook ? entriesOf(ownPages, ownEntry) : entriesOf(listedPages, listedEntry)),
    [isMyWordbook, ownPages, listedPages, ownEntry, listedEntry],
  );

  return { counts, list: isMyWordbook ? own : listed, entries };
}

function useEntries<Word extends object>(
  map: (word: Word) => WordbookEntry,
  context: WordbookEntryContext,
  tab: WordStatus,
) {
  // All that the mapping depends on.
  const subject = JSON.stringify([context, tab]);
  return useMemo(() => {
    const known = new WeakMap<Word, WordbookEntry>();
    const latest = new Map<string, WordbookEntry>();
    return (word: Word) => {
      const before = known.get(word);
      if (before) return before;
      // When a word comes or goes, all that follow are sent anew.
      const mapped = map(word);
      const entry = replaceEqualDeep(latest.get(mapped.key), mapped);
      known.set(word, entry);
      latest.set(entry.key, entry);
      return entry;
    };
  }, [subject]);
}

/** When words come or go, the last of one page may come again as the first of the next. */
function entriesOf<Word>(pages: WordListPage<Word>[] = [], toEntry: (word: Word) => WordbookEntry) {
  const seen = new Set<string>();
  return pages.flatMap(({ list }) => list.map(toEntry).filter(({ key }) => !seen.has(key) && seen.add(key)));
}
