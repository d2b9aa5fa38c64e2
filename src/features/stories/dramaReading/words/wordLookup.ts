import type { ReadingVocabEntry } from "@/features/stories/dramaReading/api";
import type { WordTranslation } from "@/features/words/types";
import { hasVocabDetails, type Vocabulary, vocabEntryFromLookup, wordKeyOf } from "./vocabulary";

export interface LookedUp {
  /** Null while the card is closed. */
  entry: ReadingVocabEntry | null;
  isLoading: boolean;
  isNoWord: boolean;
  failure: unknown;
}

export const NOTHING_LOOKED_UP: LookedUp = { entry: null, isLoading: false, isNoWord: false, failure: null };

/** Looks up the words of one episode. An answer belongs to its tap: a late one is kept, but opens no card. */
export function createWordLookup(
  translate: (word: string, line: string) => Promise<WordTranslation>,
  changed: (state: LookedUp) => void,
) {
  const answers = new Map<string, ReadingVocabEntry>();
  let lastTap = 0;

  return {
    async lookUp(token: string, line: string, vocabulary: Vocabulary) {
      const key = wordKeyOf(token);
      if (!key) return;
      lastTap += 1;
      const tap = lastTap;
      const show = (state: Partial<LookedUp>) => {
        if (tap === lastTap) changed({ ...NOTHING_LOOKED_UP, ...state });
      };

      const listed = vocabulary.get(key);
      const known = listed && hasVocabDetails(listed) ? listed : answers.get(key);
      if (known) return show({ entry: known });
      // The key has lost letters that a dictionary needs: "café", "well-known".
      const word = token.toLowerCase().replaceAll("’", "'");
      const bare = listed ?? { word };
      show({ entry: bare, isLoading: true });
      try {
        const answer = await translate(word, line);
        if (answer.is_word === false) return show({ entry: { word }, isNoWord: true });
        const entry = vocabEntryFromLookup(word, answer);
        answers.set(key, entry);
        show({ entry });
      } catch (failure) {
        show({ entry: bare, failure });
      }
    },
    close() {
      lastTap += 1;
      changed(NOTHING_LOOKED_UP);
    },
  };
}
