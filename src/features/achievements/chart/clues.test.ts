/*
 * Checks which badges become stops, in what order, and that a clue being revealed and its badge
 * being found are told apart.
 */
import { readBadgeLine } from "@/features/progress/badges";
import { buildChartClues } from "./clues";

const line = (badgeCode: string, clueRevealLevel: number, more: object = {}) =>
  readBadgeLine({ badgeCode, clueRevealLevel, clueI18n: { en: "Look up." }, zone: "hidden", ...more });

test("the chart unfolds level by level, and a badge may be found before its clue", () => {
  const lines = [
    line("late", 9, { currentTier: 1 }),
    line("none", 0),
    line("silent", 2, { clueI18n: null }),
    line("second", 3),
    line("third", 3, { currentTier: 1 }),
    line("first", 2),
  ];
  // At level 3 the clue of level 9 stays unrevealed although its badge has tier 1. Two clues share
  // level 3 and keep their input order.
  const clues = buildChartClues(lines, 3).map((clue) => [clue.line.badgeCode, clue.revealed, clue.solved]);
  expect(clues).toEqual([
    ["first", true, false],
    ["second", true, false],
    ["third", true, true],
    ["late", false, true],
  ]);
});
