import { formatMoment } from "@/i18n/dates";
import type { LeagueOverview } from "./api";

/** The hours of the week, where the server does not tell them: Monday at midnight and in the evening, in UTC. */
const USUAL_END = "2024-01-01T00:00:00Z";
const USUAL_START = "2024-01-01T20:00:00Z";

/** "Mon 08:00" */
const timeOf = (moment: string, locale: string) =>
  formatMoment(moment, locale, { weekday: "short", hour: "2-digit", minute: "2-digit", hourCycle: "h23" });

/** When a week of the league ends and begins, as the clock shows it where the learner is. */
export function weekTimes(week: LeagueOverview["week"], locale: string) {
  const end = week?.endsAt || USUAL_END;
  return {
    end: timeOf(end, locale),
    // In Chinese the short name is the usual one in a sentence.
    endDay: formatMoment(end, locale, { weekday: locale.startsWith("zh") ? "short" : "long" }),
    start: timeOf(week?.opensAt || USUAL_START, locale),
  };
}
