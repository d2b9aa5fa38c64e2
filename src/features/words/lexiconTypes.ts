import {
  flag,
  listOf,
  number,
  optional,
  orElse,
  type Read,
  record,
  recordInEitherCase,
  required,
  text,
} from "@/data/answer";
import { readReviewWord } from "./reviewWord";
import { readWordExample, wordStatus } from "./types";

// What the lexicon endpoints take and answer. A record that is answered has its type from its reader.

/** Carried along, never read. */
const asSent: Read<unknown> = (value) => value;

/** A wordbook that the learner may choose. */
export type LexiconCatalogEntry = ReturnType<typeof readLexiconCatalogEntry>;
export const readLexiconCatalogEntry = record({
  id: required(number),
  /** "my-default": the learner's own words */
  code: text,
  name: text,
  /** shown in place of the name, unless it is empty */
  display_name: text,
  owner_type: text,
  is_system: flag,
  default_color: text,
  description: text,
  word_count: number,
  cefr_band: text,
  /** counts before `cefr_band`, unless it is empty */
  cefr_band_override: text,
  /** how many words a learner should know before */
  base_vocab: number,
  /** printed on the cover */
  cover_mark: text,
});

/** What the learner has set for a wordbook. */
export type UserLexiconConfig = ReturnType<typeof readUserLexiconConfig>;
export const readUserLexiconConfig = record({
  lexicon_id: required(number),
  code: text,
  name: text,
  display_name: text,
  color: text,
  enabled: flag,
  /** its words are lit up in texts */
  highlight_enabled: flag,
  review_enabled: flag,
  /** 1 first: where wordbooks overlap, the earlier one lights up the word */
  priority: number,
  daily_new_word_limit: optional(number),
  /** the daily goal, of the learner's own words only */
  checkin_target_count: optional(number),
  cover_mark: text,
});

/** Only the fields that are present change. */
export interface UserLexiconUpdate {
  lexicon_id: number;
  priority?: number;
  enabled?: boolean;
  highlight_enabled?: boolean;
  review_enabled?: boolean;
  daily_new_word_limit?: number;
  checkin_target_count?: number;
  color_override?: string;
  checkin_enabled?: boolean;
}

export type LexiconWord = ReturnType<typeof readLexiconWord>;
export const readLexiconWord = record({
  word_id: number,
  word: required(text),
  definition: text,
  /** What the word means in this wordbook; counts before the definition. */
  meaning_override: text,
  status: orElse(wordStatus, "not_started"),
  progress: number,
  /** 0 to 5 */
  memory_difficulty: number,
  streak: number,
  next_review_at: text,
  last_reviewed_at: text,
  created_at: text,
  display_tags: asSent,
});

/** How a wordbook stands today. */
export type LexiconReviewOption = ReturnType<typeof readLexiconReviewOption>;
export const readLexiconReviewOption = record({
  lexicon_id: required(number),
  code: text,
  name: text,
  today_due_count: number,
  today_required_count: number,
  /** counts before `today_required_count` */
  total_required: optional(number),
  completed_count: number,
  /** counts before `completed_count` */
  total_completed: optional(number),
  /** words that the learner has not begun */
  unreleased_count: number,
  daily_new_word_limit: number,
  new_words_goal: number,
  new_words_completed: number,
  /** new words that may still come today */
  remaining_cap: number,
  /** "waiting_new_words": today goes on when new words are released */
  task_status: text,
});

export type LexiconCheckinStatus = ReturnType<typeof readLexiconCheckinStatus>;
export const readLexiconCheckinStatus = record({
  global_checked_in: flag,
  participating_lexicon_count: number,
  all_participating_lexicons_idle: flag,
  manual_checkin_allowed: flag,
  lexicons: listOf(asSent),
});

export type LexiconWordExamples = ReturnType<typeof readLexiconWordExamples>;
export const readLexiconWordExamples = record({
  examples: listOf(readWordExample),
  display_tags: asSent,
  presentation: optional(
    record({
      examples_section_title: text,
      empty_title: text,
      stats: listOf(record({ key: text, label: text, text })),
    }),
  ),
});

export type ReleaseNewWordsResult = ReturnType<typeof readReleaseNewWordsResult>;
export const readReleaseNewWordsResult = recordInEitherCase({
  requestedCount: number,
  releasedCount: number,
  dailyReleaseCap: number,
  todayReleasedTotal: number,
  /** words that may still come today */
  remainingCap: number,
  capReached: Boolean,
  unreleasedCount: number,
  words: listOf(recordInEitherCase({ wordId: number, word: text })),
});

/** The server prepares a review; it is asked for the cards by `task_id`. */
export type ReviewContentTask = ReturnType<typeof readReviewContentTask>;
export const readReviewContentTask = record({
  task_id: required(text),
  /** later batches of the same review send it back */
  session_id: text,
  /** none: nothing to review now */
  total_words: optional(number),
  review_batch_size: optional(number),
  /** how many answers of a batch start the preparation of the next one */
  review_batch_trigger_at: optional(number),
});

export type ReviewContentStatus = ReturnType<typeof readReviewContentStatus>;
export const readReviewContentStatus = record({
  /** "completed", "failed", or anything else while it goes on */
  status: text,
  /** 0 to 100 */
  progress: optional(number),
  current_word: optional(text),
  processed_words: optional(number),
  total_words: optional(number),
  articles: listOf(record({ words: listOf(readReviewWord) })),
  has_more: optional(flag),
  next_batch_offset: optional(number),
  session_id: optional(text),
  /** "in_progress": the examples of the cards are still getting better */
  enrichment_status: optional(text),
  /** why it failed */
  message: optional(text),
});
