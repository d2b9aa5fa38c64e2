import { isBarWanted } from "./useStickyBar";

test.each([
  ["hidden, the hero is in sight", false, 100, 220, 80, false],
  ["hidden, just past the threshold", false, 142, 220, 80, false],
  ["hidden, the hero is gone", false, 143, 220, 80, true],
  ["shown, just before the threshold", true, 138, 220, 80, true],
  ["shown, the hero is back", true, 137, 220, 80, false],
  ["hidden, nothing is measured yet", false, 500, 0, 80, false],
  ["hidden, the bar is higher than the hero", false, 3, 60, 80, true],
])("%s", (_case, isShown, y, heroHeight, barHeight, isWanted) => {
  expect(isBarWanted(isShown, y, heroHeight, barHeight)).toBe(isWanted);
});
