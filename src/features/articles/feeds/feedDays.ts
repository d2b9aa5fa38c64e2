import type { Translator } from "@/i18n/messages";

const DAY = 86_400_000;

/** Whole days in UTC from the day of a feed to today; NaN when the date cannot be read. */
function daysAgo(feedDate: string): number {
  const today = new Date(Date.now()).setUTCHours(0, 0, 0, 0);
  return Math.round((today - Date.parse(`${feedDate}T00:00:00Z`)) / DAY);
}

export const isTodayFeed = (feedDate: string): boolean => daysAgo(feedDate) <= 0;

export function relativeDayLabel(feedDate: string, t: Translator): string {
  const days = daysAgo(feedDate);
  if (Number.isNaN(days)) return feedDate;
  if (days <= 0) return t("core_recommend_today");
  return days === 1 ? t("core_recommend_yesterday") : t("core_recommend_days_ago", { count: days });
}
