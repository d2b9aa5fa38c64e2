/*
 * Covers the pure helpers of the test: time budgets, the clock text, the points of the level line
 * and the breaking of labels in two.
 */
import { ctestBudget, formatClock, passageAnswerBudget, passageReadBudget } from "./readingTime";
import { placePoints } from "./trendPoints";
import { twoLineLabel } from "./twoLineLabel";

test("every part has its time", () => {
  // The space in front and the newline at the end must not count as words.
  const words = (count: number) => ` ${"word \n".repeat(count)}`;
  expect([ctestBudget(5), ctestBudget(20)]).toEqual([60, 160]);
  expect([100, 200, 201].map((count) => passageReadBudget(words(count)))).toEqual([90, 160, 161]);
  expect([passageAnswerBudget(1), passageAnswerBudget(4)]).toEqual([60, 120]);
  expect([125, 9].map(formatClock)).toEqual(["2:05", "0:09"]);
});

// A lone point sits at 167, midway between the ends 26 and 308. A higher level has the smaller y,
// as y grows downwards.
test("the line of the levels goes from the left to the right, and up", () => {
  const at = "2027-03-01T08:00:00Z";
  expect(placePoints([{ band: "b1", at }])).toMatchObject([{ x: 167 }]);
  const [older, newer] = placePoints(["b1", "B2"].map((band) => ({ band, at })));
  expect([older?.x, newer?.x]).toEqual([26, 308]);
  expect(older?.y).toBeCloseTo(81.6);
  expect(newer?.y).toBeCloseTo(58.4);
});

test.each([
  ["I was wrong — don't know it", "I was wrong\ndon't know it"],
  ["记错了，其实不认识", "记错了\n其实不认识"],
  ["Well-known words", "Well-known words"],
  ["Next —", "Next —"],
])("%s", (label, lines) => expect(twoLineLabel(label)).toBe(lines));
