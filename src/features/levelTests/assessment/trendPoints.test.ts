/*
 * Checks where the points of the trend line are placed.
 */
import { placePoints } from "./trendPoints";

test("the line of the levels goes from the left to the right, and up", () => {
  const at = "2027-03-01T08:00:00Z";
  // A single point has no span to be spread over, so it sits in the middle: (26 + 308) / 2.
  expect(placePoints([{ band: "b1", at }])).toMatchObject([{ x: 167 }]);
  const [older, newer] = placePoints(["b1", "B2"].map((band) => ({ band, at })));
  expect([older?.x, newer?.x]).toEqual([26, 308]);
  // "b1" is 2 of 5, so 12 + 0.6 × 116; a higher level has a smaller y.
  expect(older?.y).toBeCloseTo(81.6);
  expect(newer?.y).toBeCloseTo(58.4);
});
