import type { LexiconWord } from "@/features/words/lexiconTypes";
import type { Phonetics, UserWord, WordEncounter, WordStatus } from "@/features/words/types";

/** The lexicon that a list of words belongs to. */
export interface WordbookEntryContext {
  lexiconId?: number;
  lexiconCode: string;
  lexiconName: string;
  lexiconColor: string;
  isPlatformLexicon: boolean;
  isUserCustomLexicon: boolean;
}

/**
 * A word as the wordbook lists it, from whatever list it came. The server knows one of the learner's own by its text
 * and its id, one of a lexicon by `lexiconId` and `wordId`.
 */
export interface WordbookEntry extends WordbookEntryContext {
  /** unique in its list */
  key: string;
  id: number | string;
  wordId?: number;
  word: string;
  definition: string;
  /** What it meant where it was met. */
  contextMeaning: string;
  progress: number;
  /** 0 to 5 */
  memoryDifficulty: number;
  streak: number;
  status: WordStatus;
  phonetics?: Phonetics;
  /** as sent: JSON with one example or a list of them, else a sentence */
  example?: string;
  encounters?: WordEncounter[];
  nextReviewAt?: string;
  lastReviewedAt?: string;
  createdAt?: string;
  meaningOverride?: string;
  displayTags?: unknown;
  /** False for the learner's own words. */
  usesLexiconWordList: boolean;
}

export function mapUserWordToEntry(word: UserWord, context: WordbookEntryContext): WordbookEntry {
  return {
    ...context,
    isPlatformLexicon: false,
    isUserCustomLexicon: false,
    usesLexiconWordList: false,
    ...shared(word),
    key: `my-${word.id}-${word.word}`,
    id: word.id,
    definition: word.definition.trim(),
    contextMeaning: word.encounters[0]?.context_meaning.trim() ?? "",
    status: word.status,
    phonetics: word.phonetics,
    example: word.example,
    encounters: word.encounters,
  };
}

/** `tab` is the status whose list the word came in. */
export function mapLexiconWordToEntry(
  word: LexiconWord,
  tab: WordStatus,
  context: WordbookEntryContext,
): WordbookEntry {
  const status = tab === "not_started" ? tab : normalizeLexiconTab(word.status, tab);
  return {
    ...context,
    usesLexiconWordList: true,
    ...shared(word),
    key: `lexicon-${context.lexiconId}-${word.word_id}-${status}`,
    id: String(word.word_id),
    wordId: word.word_id || undefined,
    definition: (word.meaning_override || word.definition).trim(),
    contextMeaning: "",
    status,
    meaningOverride: word.meaning_override,
    displayTags: word.display_tags,
  };
}

const shared = (word: UserWord | LexiconWord) => ({
  word: word.word,
  progress: word.progress,
  memoryDifficulty: word.memory_difficulty,
  streak: word.streak,
  nextReviewAt: word.next_review_at,
  lastReviewedAt: word.last_reviewed_at,
  createdAt: word.created_at,
});

export const normalizeLexiconTab = (status: unknown, fallback: WordStatus = "learning"): WordStatus =>
  status === "learning" || status === "mastered" || status === "familiar" ? status : fallback;

/** Nobody takes words out of a lexicon that belongs to all. */
export const canDeleteEntry = (entry: WordbookEntry): boolean =>
  !entry.usesLexiconWordList ||
  (entry.isUserCustomLexicon && entry.lexiconId !== undefined && entry.wordId !== undefined);

/** The word is learned when its progress has come so far. */
export const progressTarget = ({ memoryDifficulty }: Pick<WordbookEntry, "memoryDifficulty">): number =>
  5 + memoryDifficulty;
