import type { MessageKey } from "@/i18n/messages";

const WEEKDAYS: MessageKey[] = [
  "weekly_weekday_sun",
  "weekly_weekday_mon",
  "weekly_weekday_tue",
  "weekly_weekday_wed",
  "weekly_weekday_thu",
  "weekly_weekday_fri",
  "weekly_weekday_sat",
];

/** The names of the last seven local days, today's last. */
export const lastSevenWeekdayKeys = (today: Date): MessageKey[] =>
  Array.from({ length: 7 }, (_, index) => WEEKDAYS[(today.getDay() + 1 + index) % 7] ?? "weekly_weekday_sun");

/** The names of a week that begins on Monday. */
export const MONDAY_FIRST: MessageKey[] = [...WEEKDAYS.slice(1), ...WEEKDAYS.slice(0, 1)];
