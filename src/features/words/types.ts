/** "not_started" occurs only in the word list of a lexicon. */
export type WordStatus = "learning" | "mastered" | "familiar" | "not_started";

/** The answer of a look-up. Meanings are definition texts, see `parseDefinition`. */
export interface WordTranslation {
  /** as the server normalised it */
  word?: string;
  /** the meaning in the learner's support language */
  translate: string;
  /** what the dictionary says; stands in where `translate` is empty */
  definition: string;
  /** the meaning in the sentence that was sent along */
  context_meaning: string;
  /** false: no word, and so nothing to learn */
  is_word: boolean;
  /** A ready pronunciation, and the key under which the device keeps it. */
  audio_url: string;
  audio_cache_key: string;
}

/** Where a word was met. */
export interface EncounterInput {
  /** in lower case */
  word: string;
  /** the sentence around the word */
  context: string;
  url: string;
  domain: string;
  /** of the article, practice or show */
  title: string;
  timestamp: string;
  /** the meaning that the look-up found, when the word is added */
  context_meaning?: string;
  articleId?: number;
  articleKind?: "self" | "curated" | "reading";
}

export interface WordEncounter {
  context: string;
  context_meaning: string;
  title: string;
  source_kind: "external" | "read_later" | "assessment" | "dictionary" | "";
  /** an address within the app or on the web */
  source_href: string;
  domain: string;
  /** the web page that a text kept for later came from */
  origin_url: string;
  url: string;
  created_at: string;
  encounter_count: number;
}

/** IPA without slashes. */
export interface Phonetics {
  us?: string;
  uk?: string;
}

/** A word of the learner's own wordbook. */
export interface UserWord {
  id: number;
  word: string;
  definition: string;
  status: WordStatus;
  progress: number;
  /** 0 to 5 */
  memory_difficulty: number;
  streak: number;
  phonetics?: Phonetics;
  /** a JSON document with one example or a list of them, else a plain sentence */
  example?: string;
  encounters: WordEncounter[];
  tips?: string;
  next_review_at: string;
  last_reviewed_at: string;
  created_at: string;
}

export interface WordListPage<Word = UserWord> {
  list: Word[];
  /** in all pages */
  total: number;
}

export type WordCounts = Record<WordStatus, number>;

export interface BatchQueryResult {
  /** An empty status: not in the wordbook. */
  words: { word: string; status: WordStatus | "" }[];
  totalQueried: number;
  totalFound: number;
}

/** The words of a text that the learner studies. */
export interface ArticleLearningWords {
  /** Without a status the word is being learned. */
  words: { word: string; definition: string; status?: WordStatus }[];
  total: number;
  /** What the learner's other wordbooks hold of the text; the lowest priority number comes first. */
  wordbooks: {
    code: string;
    name: string;
    color: string;
    priority: number;
    hits: { word: string }[];
  }[];
}

export interface HomeGenerationCandidate {
  word: string;
  created_at: string;
}

export interface WordExample {
  sentence: string;
  sentence_translation: string;
  context_meaning: string;
  provenance_label: string;
  source_name: string;
  source: "ai" | "platform";
}

export interface WordDetailExampleSources {
  ai_examples: WordExample[];
  matched_system_lexicons: {
    lexicon_id: number;
    name: string;
    display_name: string;
    color: string;
    priority: number;
    is_current_context: boolean;
    meaning_override: string;
  }[];
  user_word_id?: number;
  word_id?: number;
  status?: WordStatus;
  current_context_lexicon_id?: number;
  tips?: string;
}

export interface ReviewResultItem {
  word: string;
  result: "remembered" | "forgot";
}

/** The check-in of the day that a review may complete. */
export interface AutoCheckinResult {
  checked_in: boolean;
  already_checked: boolean;
  error_message: string;
  current_streak_days: number;
  base_xp_awarded: number;
  bonus_xp_awarded: number;
  total_xp_awarded: number;
}

export interface ReviewFinishResult {
  /** `continue_review`: the word comes back in this review. */
  results: { word: string; continue_review: boolean }[];
  autoCheckin?: AutoCheckinResult;
}
