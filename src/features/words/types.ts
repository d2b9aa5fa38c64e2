import {
  flag,
  listOf,
  number,
  oneOf,
  optional,
  orElse,
  type Read,
  record,
  required,
  text,
} from "@/data/answer";
import type { MessageKey } from "@/i18n/messages";
import { withoutFirstHeader } from "./definition";

// What the words endpoints take and answer. A record that is answered has its type from its reader.

/** What a word can be to the learner, and how that is called. */
export const WORD_STATUS_LABELS = {
  learning: "wordbook_learning",
  mastered: "wordbook_mastered",
  familiar: "wordbook_familiar",
  /** occurs only in the word list of a lexicon */
  not_started: "wordbook_not_started",
} satisfies Record<string, MessageKey>;

export type WordStatus = keyof typeof WORD_STATUS_LABELS;
export const wordStatus = oneOf(...(Object.keys(WORD_STATUS_LABELS) as WordStatus[]));

/** The answer of a look-up. Meanings are definition texts, see `parseDefinition`. */
export type WordTranslation = ReturnType<typeof readWordTranslation>;
export const readWordTranslation = record({
  /** as the server normalised it */
  word: optional(text),
  /** the meaning in the learner's support language */
  translate: text,
  /** what the dictionary says; stands in where `translate` is empty */
  definition: text,
  /** the meaning in the sentence that was sent along */
  context_meaning: text,
  /** false: no word, and so nothing to learn */
  is_word: orElse(flag, true),
  /** A ready pronunciation, and the key under which the device keeps it. */
  audio_url: text,
  audio_cache_key: text,
});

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

/** A word keeps the meaning that its look-up found, header and all. */
export const readStoredMeaning: Read<string> = (value) => withoutFirstHeader(text(value));

export type WordEncounter = ReturnType<typeof readWordEncounter>;
export const readWordEncounter = record({
  context: text,
  context_meaning: readStoredMeaning,
  title: text,
  /** "external", "read_later", "assessment", "dictionary", or another; empty for an article of the app */
  source_kind: text,
  /** an address within the app or on the web */
  source_href: text,
  domain: text,
  /** the web page that a text kept for later came from */
  origin_url: text,
  url: text,
  created_at: text,
  encounter_count: number,
});

/** IPA without slashes. */
export type Phonetics = ReturnType<typeof readPhonetics>;
export const readPhonetics = record({ us: optional(text), uk: optional(text) });

/** A word of the learner's own wordbook. */
export type UserWord = ReturnType<typeof readUserWord>;
export const readUserWord = record({
  id: number,
  word: required(text),
  definition: text,
  status: orElse(wordStatus, "learning"),
  progress: number,
  /** 0 to 5 */
  memory_difficulty: number,
  streak: number,
  phonetics: optional(readPhonetics),
  /** a JSON document with one example or a list of them, else a plain sentence */
  example: optional(text),
  encounters: listOf(readWordEncounter),
  tips: optional(text),
  next_review_at: text,
  last_reviewed_at: text,
  created_at: text,
});

export interface WordListPage<Word = UserWord> {
  list: Word[];
  /** in all pages */
  total: number;
}
export const readPageOf = <Word>(readWord: Read<Word>): Read<WordListPage<Word>> =>
  record({ list: listOf(readWord), total: number });

export type WordCounts = Record<WordStatus, number>;

export type BatchQueryResult = ReturnType<typeof readBatchQueryResult>;
export const readBatchQueryResult = record({
  /** An empty status: not in the wordbook. */
  words: listOf(record({ word: required(text), status: optional(text) })),
  totalQueried: number,
  totalFound: number,
});

/** The words of a text that the learner studies. */
export type ArticleLearningWords = ReturnType<typeof readArticleLearningWords>;
export const readArticleLearningWords = record({
  /** Without a status the word is being learned. */
  words: listOf(
    record({
      word: required(text),
      /** How the text has it, where that is not the word itself: "ships", "shipped". */
      forms: optional(listOf(text)),
      definition: text,
      status: optional(wordStatus),
    }),
  ),
  total: number,
  /** What the learner's other wordbooks hold of the text; the lowest priority number comes first. */
  wordbooks: listOf(
    record({
      code: required(text),
      name: text,
      color: text,
      priority: number,
      hits: listOf(record({ word: required(text) })),
    }),
  ),
});

export type HomeGenerationCandidate = ReturnType<typeof readHomeGenerationCandidate>;
export const readHomeGenerationCandidate = record({ word: required(text), created_at: text });

export type WordExample = ReturnType<typeof readWordExample>;
const example = {
  sentence: text,
  sentence_translation: text,
  context_meaning: readStoredMeaning,
  provenance_label: text,
  source_name: text,
  /** "ai", "platform" or another */
  source: text,
};
export const readWordExample = record({ ...example, sentence: required(text) });

export type WordDetailExampleSources = ReturnType<typeof readWordDetailExampleSources>;
export const readWordDetailExampleSources = record({
  /** One without a sentence keeps its place. */
  ai_examples: listOf(record(example)),
  matched_system_lexicons: listOf(
    record({
      lexicon_id: required(number),
      name: text,
      display_name: text,
      color: text,
      priority: number,
      is_current_context: flag,
      meaning_override: text,
    }),
  ),
  user_word_id: optional(number),
  word_id: optional(number),
  status: optional(wordStatus),
  current_context_lexicon_id: optional(number),
  tips: optional(text),
});

export interface ReviewResultItem {
  word: string;
  result: "remembered" | "forgot";
}

/** The check-in of the day that a review may complete. */
export type AutoCheckinResult = ReturnType<typeof readAutoCheckinResult>;
const readAutoCheckinResult = record({
  checked_in: flag,
  already_checked: flag,
  error_message: text,
  current_streak_days: number,
  base_xp_awarded: number,
  bonus_xp_awarded: number,
  total_xp_awarded: number,
});

export interface ReviewFinishResult {
  results: { word: string; continue_review: boolean }[];
  autoCheckin?: AutoCheckinResult;
}
export const readReviewFinish = record({
  /** `continue_review`: the word comes back in this review. */
  results: listOf(record({ word: required(text), continue_review: flag })),
  auto_checkin: optional(readAutoCheckinResult),
});
