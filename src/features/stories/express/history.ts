import type { Translator } from "@/i18n/messages";
import type { ExpressMaterial } from "./api";
import { sourceLook } from "./sources";

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;

/** How long ago something was, rounded; the day itself after a month. Empty for what is no date. */
export function formatRelative(stamp: string, now: number, locale: string, t: Translator): string {
  const elapsed = now - Date.parse(stamp);
  if (Number.isNaN(elapsed)) return "";
  const rounded = (unit: number) => Math.round(elapsed / unit);
  if (rounded(MINUTE) < 1) return t("express_time_just_now");
  if (rounded(MINUTE) < 60) return t("express_time_minutes_ago", { n: rounded(MINUTE) });
  if (rounded(HOUR) < 24) return t("express_time_hours_ago", { n: rounded(HOUR) });
  if (rounded(DAY) < 30) return t("express_time_days_ago", { n: rounded(DAY) });
  return new Date(stamp).toLocaleDateString(locale);
}

/** What stands under the title: the source, and then languages, level and time as far as they are known. */
export function buildMeta(material: ExpressMaterial, now: number, locale: string, t: Translator) {
  const {
    source,
    targetLanguage: target,
    nativeLanguage: native,
    cefrLevel,
    lastVisitedAt,
    createdAt,
  } = material;
  const languages = target && native ? `${target.toUpperCase()}→${native.toUpperCase()}` : "";
  const time = formatRelative(lastVisitedAt || createdAt, now, locale, t);
  return {
    source: t(sourceLook(source).label),
    facts: [languages, cefrLevel.toUpperCase(), time].filter(Boolean),
  };
}
