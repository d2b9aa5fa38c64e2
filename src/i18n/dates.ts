type Moment = Date | string | null | undefined;

/** A moment in the words of a language; empty for what is no time. Without a locale it is the device's. */
export function formatMoment(moment: Moment, locale?: string, options?: Intl.DateTimeFormatOptions): string {
  const date = new Date(moment ?? "");
  return Number.isNaN(date.getTime()) ? "" : date.toLocaleString(locale || undefined, options);
}

/** A day as people write it in their language; empty for what is no date. Days of the server are in UTC. */
export const formatDay = (day: Moment, locale: string, timeZone?: "UTC"): string =>
  formatMoment(day, locale, { dateStyle: "medium", timeZone });

/** "2:05" */
export const formatClock = (seconds: number) =>
  `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, "0")}`;
