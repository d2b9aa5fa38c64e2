import { localDayKey } from "@/services/localDay";

function dayAfter(days: number): Date {
  const day = new Date();
  day.setDate(day.getDate() + days);
  return day;
}

/** The date so many days after today, such as "2027-03-01". */
export const localDate = (days: number): string => localDayKey(dayAfter(days));

/** Twenty past an hour of that day. */
export const isoAt = (days: number, hour: number): string =>
  new Date(dayAfter(days).setHours(hour, 20, 0, 0)).toISOString();
