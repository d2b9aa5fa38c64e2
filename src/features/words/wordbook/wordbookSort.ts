import type { WordStatus } from "@/features/words/types";
import type { MessageKey } from "@/i18n/messages";

interface Sort {
  label: MessageKey;
  /** For the learner's own words. */
  code: number;
  /** For those of a lexicon. */
  text: string;
  /** Only words that are learned have a difficulty. */
  needsLearning?: true;
}

/** In the order in which they are offered. */
export const WORDBOOK_SORTS = {
  newest: { label: "wordbook_sort_newest", code: 0, text: "" },
  oldest: { label: "wordbook_sort_oldest", code: 1, text: "date_asc" },
  hardest: { label: "wordbook_sort_hardest", code: 2, text: "difficulty_desc", needsLearning: true },
  easiest: { label: "wordbook_sort_easiest", code: 3, text: "difficulty_asc", needsLearning: true },
  az: { label: "wordbook_sort_az", code: 4, text: "alpha_asc" },
  za: { label: "wordbook_sort_za", code: 5, text: "alpha_desc" },
} satisfies Record<string, Sort>;

export type WordbookSortKey = keyof typeof WORDBOOK_SORTS;

const KEYS = Object.keys(WORDBOOK_SORTS) as WordbookSortKey[];
const SORTS: Record<WordbookSortKey, Sort> = WORDBOOK_SORTS;

export const sortsFor = (tab: WordStatus): WordbookSortKey[] =>
  tab === "not_started" ? [] : KEYS.filter((key) => tab === "learning" || !SORTS[key].needsLearning);

/** What was chosen, where it is offered. */
export const effectiveSort = (chosen: WordbookSortKey, tab: WordStatus): WordbookSortKey =>
  sortsFor(tab).includes(chosen) ? chosen : "newest";
