import { ordinalOf } from "./bands";

export interface TrendPoint {
  band: string;
  at: string;
}

/** The view box, with the plot in it. */
export const CHART = { width: 320, height: 150, left: 26, right: 308, top: 12, bottom: 128 };

export const heightOf = (band: string) => CHART.top + (1 - ordinalOf(band) / 5) * (CHART.bottom - CHART.top);

/** Where each point lies, from the oldest at the left to the newest at the right. */
export function placePoints(points: TrendPoint[]) {
  const { left, right } = CHART;
  const last = points.length - 1;
  return points.map(({ band, at }, place) => ({
    at,
    x: last === 0 ? (left + right) / 2 : left + (place / last) * (right - left),
    y: heightOf(band),
  }));
}
