/*
 * Checks how spans in milliseconds become shares of a card's clock.
 */
import { momentsOf } from "./moments";

test("a span that runs past the card's end is cut off there, and its middle moves with it", () => {
  const { during, appearing } = momentsOf(2400);
  const values = [
    [0, 1],
    [0.5, 0.8],
    [1, 0],
  ] as const;
  // 1800 of 2400 is 0.75 and 3000 is held at 1, so the middle lies at 0.75 + 0.5 * 0.25.
  expect(during(1800, 3000, values)).toEqual([
    [0.75, 1],
    [0.875, 0.8],
    [1, 0],
  ]);
  expect(appearing(1200, 1800, values)[0]).toEqual([0.499, 0]);
});
