type Moment = Date | string | null | undefined;

/** A moment in the words of a language; empty for what is no time. Without a locale it is the device's. */
export function formatMoment(moment: Moment, locale?: string, options = TO_THE_SECOND): string {
  const date = new Date(moment ?? "");
  return Number.isNaN(date.getTime()) ? "" : formatterFor(locale || undefined, options).format(date);
}

const TO_THE_SECOND: Intl.DateTimeFormatOptions = {
  year: "numeric",
  month: "numeric",
  day: "numeric",
  hour: "numeric",
  minute: "numeric",
  second: "numeric",
};

/** The time of day on the clock of the language, and on that of 24 hours. */
export const CLOCK = { hour: "2-digit", minute: "2-digit" } as const;
export const CLOCK_24 = { ...CLOCK, hourCycle: "h23" } as const;

const formatters = new Map<string, Intl.DateTimeFormat>();

/** Making one takes longer than drawing the card that shows the date. It keeps the time of the place it was made in. */
function formatterFor(locale: string | undefined, options: Intl.DateTimeFormatOptions) {
  const key = JSON.stringify([locale, options, new Date().getTimezoneOffset()]);
  const formatter = formatters.get(key) ?? new Intl.DateTimeFormat(locale, options);
  formatters.set(key, formatter);
  return formatter;
}

/** A day as people write it in their language; empty for what is no date. Days of the server are in UTC. */
export const formatDay = (day: Moment, locale: string, timeZone?: "UTC"): string =>
  formatMoment(day, locale, { dateStyle: "medium", timeZone });

/** "2:05" */
export const formatClock = (seconds: number) =>
  `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, "0")}`;
