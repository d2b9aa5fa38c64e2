/*
 * Checks the rules for how big a celebration may be: streak milestones, the scaling of tiers by
 * level, and the budget that keeps big ones rare. A last test covers where a burst is placed in
 * relation to the lesson board.
 */
import { placeBoardBurst } from "./boardBurst";
import {
  applyLevel,
  CELEBRATION_MID_GAP_MS,
  decideCelebrationWeight,
  EMPTY_CELEBRATION_BUDGET,
  isStreakMilestone,
  streakMilestoneSpec,
} from "./rules";

// From 60 days on, the multiples of 30 go through four palettes: 60 is gold, 90 night, and 360
// gives (12 - 2) % 4 = 2, brand. 730 is heavy as 2 * 365.
test.each([
  [0, null],
  [2.5, null],
  [3, "mid dawn"],
  [7, "heavy dawn"],
  [30, "heavy dawn"],
  [45, null],
  [60, "mid gold"],
  [90, "mid night"],
  [150, "mid dawn"],
  [360, "mid brand"],
  [730, "heavy dawn"],
])("a streak of %s days is celebrated as %s", (days, expected) => {
  const spec = streakMilestoneSpec(days);
  expect(spec && `${spec.weight} ${spec.palette}`).toBe(expected);
});

test("a day that was repaired or not checked in is no milestone", () => {
  expect([isStreakMilestone(7, true), isStreakMilestone(7, true, true), isStreakMilestone(7, false)]).toEqual(
    [true, false, false],
  );
});

test("levels scale tiers", () => {
  expect(applyLevel("T1", "S")).toEqual({ tier: "T1", mult: 0.6 });
  expect(applyLevel("T3", "S")).toEqual({ tier: "T2", mult: 0.8 });
  expect(applyLevel("T2", "M")).toEqual({ tier: "T2", mult: 1 });
  expect(applyLevel("T2", "L")).toEqual({ tier: "T3", mult: 1 });
});

test("big celebrations stay rare", () => {
  const noon = new Date(2027, 2, 1, 12).getTime();
  // Carried from one request to the next, so the order of the calls below matters.
  let state = EMPTY_CELEBRATION_BUDGET;
  const ask = (weight: "micro" | "mid" | "heavy", time: number) => {
    const decided = decideCelebrationWeight(weight, state, time);
    state = decided.state;
    return decided.weight;
  };
  expect(ask("heavy", noon)).toBe("heavy");
  expect(ask("heavy", noon + 1)).toBe("micro");
  expect(ask("mid", noon + CELEBRATION_MID_GAP_MS - 1)).toBe("micro");
  // Ten minutes to the millisecond are enough, as the two refused requests did not restart the
  // gap. The day's heavy one is spent, so this becomes mid.
  expect(ask("heavy", noon + CELEBRATION_MID_GAP_MS)).toBe("mid");
  expect(ask("heavy", new Date(2027, 2, 2).getTime())).toBe("heavy");
});

test("a burst starts on the lesson board and rises above one in the lower half", () => {
  const board = { x: 20, y: 100, width: 200, height: 100 };
  const fallback = { x: 1, y: 2 };
  expect(placeBoardBurst(null, 800, fallback)).toEqual({ origin: fallback });
  expect(placeBoardBurst(board, 800, fallback)).toEqual({ origin: { x: 120, y: 140 } });
  expect(placeBoardBurst(board, 300, fallback)).toEqual({
    origin: { x: 120, y: 140 },
    band: { top: 40, bottom: 200 },
  });
});
