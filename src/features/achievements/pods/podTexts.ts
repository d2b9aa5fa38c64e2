import type { LocalisedText } from "@/features/progress/localisedText";
import type { PodLabels } from "./labels";

/** The languages that a pod can be about, each by its own name. */
export const LANG_OPTIONS = [
  { code: "en", label: "English" },
  { code: "ja", label: "日本語" },
  { code: "ko", label: "한국어" },
];

export const langLabel = (code: string) => LANG_OPTIONS.find((option) => option.code === code)?.label ?? code;

/** The text for a language: the very one, then a relative of it, then Chinese, English, or whatever is there. */
export function pickI18n(texts: LocalisedText | null | undefined, locale: string): string {
  if (!texts) return "";
  if (texts[locale]) return texts[locale];
  const [language = ""] = locale.split("-");
  const related = Object.keys(texts).find((tag) => tag === language || tag.startsWith(`${language}-`));
  const [first = ""] = Object.values(texts);
  return (related !== undefined ? texts[related] : (texts["zh-CN"] ?? texts.en ?? first)) ?? "";
}

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;

export function timeAgo(createdAt: string, now: number, L: PodLabels): string {
  const elapsed = now - Date.parse(createdAt);
  if (Number.isNaN(elapsed)) return "";
  if (elapsed < MINUTE) return L.timeJustNow;
  if (elapsed < HOUR) return L.timeMinAgo(Math.floor(elapsed / MINUTE));
  if (elapsed < DAY) return L.timeHourAgo(Math.floor(elapsed / HOUR));
  const days = Math.floor(elapsed / DAY);
  return days === 1 ? L.timeYesterday : L.timeDayAgo(days);
}
