import type { WeeklyCard, WeeklyChip } from "@/features/progress/celebrations/weeklyCard";
import type { Translator } from "@/i18n/messages";

type Format = (value: number) => string;

/** Numbers as the language writes them. */
export function numberFormat(locale: string): Format {
  try {
    const { format } = new Intl.NumberFormat(locale);
    return format;
  } catch {
    return String;
  }
}

/** The week in a sentence or two; empty when there is nothing to tell. */
export function weeklySummary(card: WeeklyCard, t: Translator, format: Format): string {
  const { articles, readWords, newWords, topWord } = card;
  const hasRead = articles > 0 || readWords > 0 || newWords > 0;
  const amounts = hasRead
    ? t("celebration_weekly_summary", { articles, words: format(readWords), newWords })
    : "";
  const word = topWord ? t("celebration_weekly_summary_word", { word: topWord }) : "";
  const gap = amounts && word && !/[。！？]$/.test(amounts) ? " " : "";
  return amounts + gap + word;
}

export function chipText(chip: WeeklyChip, t: Translator, format: Format): string {
  if (chip.kind === "fullWeek") return t("celebration_weekly_chip_full");
  const key =
    chip.kind === "moreReading" ? "celebration_weekly_chip_reading" : "celebration_weekly_chip_minutes";
  return t(key, { count: format(chip.value) });
}
