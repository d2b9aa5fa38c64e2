import type { WeeklySummary } from "@/features/progress/weeklyApi";

/** How many weeks back; a route may be opened with anything. */
export const readWeekOffset = (value: unknown): number =>
  typeof value === "number" && value > 0 ? Math.floor(value) : 0;

/** Nothing was done that counts. */
export const isEmptyWeek = ({ kpis, practice, topSites, wordCloud }: WeeklySummary): boolean =>
  kpis.every(({ value }) => value === 0) &&
  practice.every(({ count }) => count === 0) &&
  topSites.length === 0 &&
  wordCloud.length === 0;

export const BAR_HEIGHT = 140;
const LEAST_SEGMENT = 2;

/** How high a part of a day's column is, beside the day with the most words. */
export const segmentHeight = (value: number, max: number): number =>
  value > 0 ? Math.max(LEAST_SEGMENT, Math.round((value / max) * BAR_HEIGHT)) : 0;
