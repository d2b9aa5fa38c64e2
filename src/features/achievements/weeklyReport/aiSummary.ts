/*
 * Gives the text and suggestions for the week, either the server's or a set built from the figures
 * by fixed thresholds.
 */
import type { WeeklySummary } from "@/features/progress/weeklyApi";
import type { Translator } from "@/i18n/messages";

const MOST_SUGGESTIONS = 3;

/** What the week was like, in the server's words; where it has none, in the app's own. */
export function buildAiSummary(
  t: Translator,
  data: WeeklySummary,
  locale: string,
): { summary: string; suggestions: string[] } {
  // A summary of blanks counts as none, and the server's suggestions are then dropped with it.
  // When there is one, its suggestions pass through uncut.
  const written = data.ai.summary.trim();
  if (written) return { summary: written, suggestions: data.ai.suggestions };

  // A figure missing from the summary counts as 0, and so can trigger a suggestion.
  const figure = (key: string) => data.kpis.find((kpi) => kpi.key === key)?.value ?? 0;
  const times = (key: string) => data.practice.find((one) => one.key === key)?.count ?? 0;
  const [words, newWords, days] = [figure("readWords"), figure("newWords"), figure("checkinDays")];
  const [voice, review] = [times("voice"), times("review")];
  const articles = data.inputSources.reduce((sum, { value }) => sum + value, 0);
  const word = data.wordCloud[0]?.name;

  const sentences = [
    t("weekly_ai_summary_base", { articles, words, newWords, checkin: days }),
    voice > 0 && t("weekly_ai_summary_voice", { count: voice }),
    word && t("weekly_ai_summary_topic", { word }),
  ].filter(Boolean);
  // The order is the priority, as the list is cut from the end. With 30 new words, 14 reviews
  // bring the review suggestion and 15 do not.
  const suggestions = [
    days < 5 && t("weekly_ai_sug_checkin", { days }),
    voice < 3 && t("weekly_ai_sug_voice", { count: voice }),
    newWords > 20 && review < newWords / 2 && t("weekly_ai_sug_review"),
    words < 1000 && t("weekly_ai_sug_reading"),
  ].filter((text) => typeof text === "string");

  // Chinese and Japanese sentences are joined without a blank.
  return {
    summary: sentences.join(/^(zh|ja)/.test(locale) ? "" : " "),
    suggestions:
      suggestions.length > 0 ? suggestions.slice(0, MOST_SUGGESTIONS) : [t("weekly_ai_sug_default")],
  };
}
