/*
 * Checks the geometry and the growth of the trend with made-up days, from the even spacing in x to
 * the heights and the zero line.
 */
import { trendLines, vocabularyGrowth, xOf } from "./trendLines";

/**
 * Index 6 is today, the last of seven days.
 */
const point = (index: number, familiar: number, mastered: number) => ({
  index,
  weekday: index,
  familiar,
  mastered,
  isToday: index === 6,
});

test("seven days stand evenly", () => {
  expect([0, 1, 2, 3, 4, 5, 6].map((index) => xOf(point(index, 0, 0)))).toEqual([
    10, 56, 102, 148, 194, 240, 286,
  ]);
});

// In "fell" the scale runs from -10 to 1, since its top is at least 1. Zero then lies at 14 + (1 -
// 10/11) × 114 = 24.36, and the loss of 10 at the bottom, 128.
test.each([
  // the counts of both days; growth of the vocabulary and of the learned words, their last heights, the zero line
  ["grew", [100, 20], [110, 30], [20, 10], [14, 71], 128],
  ["stayed", [100, 20], [100, 20], [0, 0], [128, 128], 128],
  ["fell", [100, 20], [90, 20], [-10, 0], [128, 24.36], 24.36],
  ["moved over to the learned words", [100, 20], [90, 30], [0, 10], [128, 14], 128],
] as const)("words that %s", (_, from, to, growth, heights, zero) => {
  const points = [point(0, from[0], from[1]), point(6, to[0], to[1])];
  const trend = trendLines(points);
  expect(vocabularyGrowth(points)).toBe(growth[0]);
  expect(trend.lines.map((line) => line.growth)).toEqual(growth);
  expect(trend.lines.map(({ dots }) => Number(dots.at(-1)?.y.toFixed(2)))).toEqual(heights);
  expect(trend.zero.y1).toBeCloseTo(zero, 2);
});

test("one day has no growth", () => {
  expect(vocabularyGrowth([])).toBe(0);
  expect(vocabularyGrowth([point(0, 5, 5)])).toBe(0);
});
