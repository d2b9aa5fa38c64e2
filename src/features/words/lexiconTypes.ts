import type { Phonetics, WordExample, WordStatus } from "./types";

/** A wordbook that the learner may choose. */
export interface LexiconCatalogEntry {
  id: number;
  /** "my-default": the learner's own words */
  code: string;
  name: string;
  /** shown in place of the name, unless it is empty */
  display_name: string;
  owner_type: string;
  is_system: boolean;
  default_color: string;
  description: string;
  word_count: number;
  cefr_band: string;
  /** counts before `cefr_band`, unless it is empty */
  cefr_band_override: string;
  /** how many words a learner should know before */
  base_vocab: number;
  /** printed on the cover */
  cover_mark: string;
}

/** What the learner has set for a wordbook. */
export interface UserLexiconConfig {
  lexicon_id: number;
  code: string;
  name: string;
  display_name: string;
  color: string;
  enabled: boolean;
  /** its words are lit up in texts */
  highlight_enabled: boolean;
  review_enabled: boolean;
  /** 1 first: where wordbooks overlap, the earlier one lights up the word */
  priority: number;
  daily_new_word_limit?: number;
  /** the daily goal, of the learner's own words only */
  checkin_target_count?: number;
  cover_mark: string;
}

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

export interface LexiconWord {
  word_id: number;
  word: string;
  definition: string;
  /** What the word means in this wordbook; counts before the definition. */
  meaning_override: string;
  status: WordStatus;
  progress: number;
  /** 0 to 5 */
  memory_difficulty: number;
  streak: number;
  next_review_at: string;
  last_reviewed_at: string;
  created_at: string;
  display_tags?: unknown;
}

/** How a wordbook stands today. */
export interface LexiconReviewOption {
  lexicon_id: number;
  code: string;
  name: string;
  today_due_count: number;
  today_required_count: number;
  /** counts before `today_required_count` */
  total_required?: number;
  completed_count: number;
  /** counts before `completed_count` */
  total_completed?: number;
  /** words that the learner has not begun */
  unreleased_count: number;
  daily_new_word_limit: number;
  new_words_goal: number;
  new_words_completed: number;
  /** new words that may still come today */
  remaining_cap: number;
  /** "waiting_new_words": today goes on when new words are released */
  task_status: string;
}

export interface LexiconCheckinStatus {
  global_checked_in: boolean;
  participating_lexicon_count: number;
  all_participating_lexicons_idle: boolean;
  manual_checkin_allowed: boolean;
  lexicons: unknown[];
}

export interface LexiconWordExamples {
  examples: WordExample[];
  display_tags?: unknown;
  presentation?: {
    examples_section_title: string;
    empty_title: string;
    stats?: { key: string; label: string; text: string }[];
  };
}

export interface ReleaseNewWordsResult {
  requestedCount: number;
  releasedCount: number;
  dailyReleaseCap: number;
  todayReleasedTotal: number;
  /** words that may still come today */
  remainingCap: number;
  capReached: boolean;
  unreleasedCount: number;
  words: { wordId: number; word: string }[];
}

/** The server prepares a review; it is asked for the cards by `task_id`. */
export interface ReviewContentTask {
  task_id: string | number;
  /** later batches of the same review send it back */
  session_id: string;
  /** none: nothing to review now */
  total_words?: number;
  review_batch_size?: number;
  /** how many answers of a batch start the preparation of the next one */
  review_batch_trigger_at?: number;
}

export interface ReviewContentStatus {
  /** "completed", "failed", or anything else while it goes on */
  status: string;
  /** 0 to 100 */
  progress?: number;
  current_word?: string;
  processed_words?: number;
  total_words?: number;
  articles?: { words?: ReviewWord[] }[];
  has_more?: boolean;
  next_batch_offset?: number;
  session_id?: string;
  /** "in_progress": the examples of the cards are still getting better */
  enrichment_status?: string;
  /** why it failed */
  message?: string;
}

/** A review card. Its example comes as a record, as a sentence, or flat on the card. */
export interface ReviewWord {
  id: number | string;
  word: string;
  definition?: string;
  phonetics?: Phonetics;
  streak?: number;
  context_meaning?: string;
  example?: unknown;
  original_context?: ReviewContext & { url?: string };
  personal_contexts?: (ReviewContext & { encounter_id?: number })[];
  more_examples?: ReviewExampleRecord[];
  platform_examples?: ReviewExampleRecord[];
  [flatExampleField: string]: unknown;
}

interface ReviewContext {
  context?: string;
  context_meaning?: string;
  title?: string;
  domain?: string;
}

interface ReviewExampleRecord {
  sentence: string;
  sentence_translation?: string;
  context_meaning?: string;
  is_ai?: boolean;
  provenance_label?: string;
  source_name?: string;
}
