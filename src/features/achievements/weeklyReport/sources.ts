import type { WeeklySummary } from "@/features/progress/weeklyApi";
import type { MessageKey } from "@/i18n/messages";

const COLORS = {
  green: "#00b86c",
  blue: "#3b82f6",
  violet: "#8b5cf6",
  orange: "#f59e0b",
  teal: "#14b8a6",
  red: "#ef4444",
};

type ReadSource = Exclude<keyof WeeklySummary["daily"][number], "words">;

/** Where the words of a day were read, from the bottom of its column up. */
export const READ_SOURCE_META: { key: ReadSource; labelKey: MessageKey; color: string }[] = [
  { key: "recommended", labelKey: "weekly_source_recommended", color: COLORS.green },
  { key: "self", labelKey: "weekly_source_manual", color: COLORS.blue },
  { key: "ai", labelKey: "weekly_source_ai", color: COLORS.violet },
  { key: "later", labelKey: "weekly_source_read_later", color: COLORS.orange },
];

/** The lists of articles and words have names of their own for some of them. */
export const SOURCE_LABEL_KEY: Record<string, MessageKey> = {
  recommended: "weekly_source_recommended",
  manual: "weekly_source_manual",
  ai: "weekly_source_ai",
  read_later: "weekly_source_read_later",
  selvano: "weekly_wordsrc_selvano",
  tvshow: "weekly_wordsrc_tvshow",
  other: "weekly_wordsrc_other",
  youtube: "weekly_wordsrc_youtube",
};

export const SOURCE_COLOR_BY_KEY: Record<string, string> = {
  recommended: COLORS.green,
  manual: COLORS.blue,
  ai: COLORS.violet,
  read_later: COLORS.orange,
  selvano: COLORS.green,
  tvshow: COLORS.teal,
  other: COLORS.blue,
  youtube: COLORS.red,
};

export const CHART_FALLBACK_COLORS = [
  COLORS.green,
  COLORS.blue,
  COLORS.orange,
  COLORS.violet,
  COLORS.red,
  COLORS.teal,
];
