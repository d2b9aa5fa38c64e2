import { isSideways, RANKINGS, rankingBeside, swipeStep } from "./rankings";
import { estimateEm, ringDelta, titleSizeFor } from "./titleRing";

test("the boards stand in a ring, and only a real swipe turns it", () => {
  expect(RANKINGS.map(({ key }) => rankingBeside(key, 1).key)).toEqual([
    "mastered_words",
    "vocabulary",
    "weekly_xp",
  ]);
  expect(rankingBeside("weekly_xp", -1).key).toBe("vocabulary");
  expect([swipeStep(-30, -0.2), swipeStep(-30, -0.5), swipeStep(45, 0)]).toEqual([undefined, 1, -1]);
  expect([isSideways(17, 10), isSideways(16, 10), isSideways(12, 0)]).toEqual([true, false, false]);
});

test("the longest title decides the size of all, and each has its side", () => {
  expect(estimateEm("Mastered")).toBeCloseTo(4.28);
  const english = ["Weekly Rodarodo Duziz", "Mastered", "Vocabulary"];
  expect([320, 360, 375, 414, 1180].map((width) => titleSizeFor(english, width))).toEqual([
    20, 25, 25, 28, 32,
  ]);
  expect(titleSizeFor(["本周海里", "已学会", "词汇量"], 320)).toBe(32);
  expect([0, 1, 2].map((index) => ringDelta(index, 0, 3))).toEqual([0, 1, -1]);
  expect([0, 1, 2, 3].map((index) => ringDelta(index, 1, 4))).toEqual([-1, 0, 1, 2]);
});
