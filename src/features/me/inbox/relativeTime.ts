import type { Translator } from "@/i18n/messages";

/** How long ago a message came; empty for what is no date. */
export function formatRelativeTime(createdAt: string, t: Translator): string {
  const minutes = Math.floor((Date.now() - Date.parse(createdAt)) / 60_000);
  if (Number.isNaN(minutes)) return "";
  if (minutes < 1) return t("inbox_relative_just_now");
  if (minutes < 60) return t("inbox_relative_minutes_ago", { minutes });
  const hours = Math.floor(minutes / 60);
  if (hours < 24) return t("inbox_relative_hours_ago", { hours });
  return t("inbox_relative_days_ago", { days: Math.floor(hours / 24) });
}
