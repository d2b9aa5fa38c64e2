/*
 * Names the tabs of the article lists and the message keys that go with them. The filters are
 * listed once, and their type, the check and the labels are derived from that list, so a new
 * filter does not compile until it has a label and a text for its empty list.
 */
import type { MessageKey } from "@/i18n/messages";

export const MINE_FILTERS = ["all", "pasted", "ai", "read", "later"] as const;

export type MineFilter = (typeof MINE_FILTERS)[number];
export type ArticlesTabKey = "recommend" | "collect" | MineFilter;

/**
 * Narrows the tab for the compiler: after a false answer, "recommend" and "collect" are left.
 */
export const isMineFilter = (tab: ArticlesTabKey): tab is MineFilter =>
  MINE_FILTERS.some((filter) => filter === tab);

export const FILTER_LABELS: Record<MineFilter, MessageKey> = {
  all: "core_all",
  pasted: "articles_filter_pasted",
  ai: "articles_filter_ai",
  read: "articles_tab_finished",
  later: "core_read_later",
};

/** What an empty list says; "all" has a picture of its own. */
export const EMPTY_TEXTS: Record<Exclude<ArticlesTabKey, "recommend" | "all">, MessageKey> = {
  pasted: "articles_empty_all_desc",
  ai: "articles_empty_all_desc",
  read: "core_articles_read_empty_desc",
  later: "core_articles_later_empty_desc",
  collect: "core_articles_favorites_empty_desc",
};
