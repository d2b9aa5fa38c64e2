import type { MessageKey } from "./messages";

/** The short names of a week that begins on Monday. */
export const MONDAY_FIRST: readonly MessageKey[] = [
  "weekly_weekday_mon",
  "weekly_weekday_tue",
  "weekly_weekday_wed",
  "weekly_weekday_thu",
  "weekly_weekday_fri",
  "weekly_weekday_sat",
  "weekly_weekday_sun",
];
