import { levelStarCount, levelTier } from "./levels";

test.each([
  [-2, 0, 1],
  [1, 0, 1],
  [3, 0, 3],
  [4, 1, 1],
  [30, 9, 3],
  [31, 9, 1],
  [33, 9, 3],
])("level %d is in tier %d and has %d stars", (level, tier, stars) => {
  expect([levelTier(level), levelStarCount(level)]).toEqual([tier, stars]);
});
