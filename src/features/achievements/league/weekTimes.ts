import { CLOCK_24, formatMoment } from "@/i18n/dates";
import type { LeagueOverview } from "./api";

const HOUR = 3_600_000;
const WEEK = 7 * 24 * HOUR;

/** Where the server does not tell when a week ends: Monday at midnight in UTC. Clocks may have changed since the last. */
const usualEnd = () => {
  const now = Date.now();
  return new Date(now - ((now - Date.UTC(2024, 0, 1)) % WEEK));
};

/** "Mon 08:00" */
const timeOf = (moment: string | Date, locale: string) =>
  formatMoment(moment, locale, { weekday: "short", ...CLOCK_24 });

/** When a week of the league and of the boards ends and begins, as the clock shows it where the learner is. */
export function weekTimes(week: LeagueOverview["week"], locale: string) {
  const usual = usualEnd();
  const end = week?.endsAt || usual;
  return {
    end: timeOf(end, locale),
    // In Chinese the short name is the usual one in a sentence.
    endDay: formatMoment(end, locale, { weekday: locale.startsWith("zh") ? "short" : "long" }),
    start: timeOf(week?.opensAt || new Date(usual.getTime() + 20 * HOUR), locale),
  };
}
