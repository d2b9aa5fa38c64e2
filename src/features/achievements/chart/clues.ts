import type { BadgeLine } from "@/features/progress/badges";

/** One stop of the chart: where a hidden badge may be found. */
export interface ChartClue {
  line: BadgeLine;
  revealLevel: number;
  /** The learner's level has reached it. */
  revealed: boolean;
  /** The badge was found, maybe before its clue. */
  solved: boolean;
}

/** In the order in which the chart unfolds. */
export const buildChartClues = (lines: readonly BadgeLine[], level: number): ChartClue[] =>
  lines
    .filter(({ clueRevealLevel, clueI18n }) => clueRevealLevel > 0 && clueI18n)
    .sort((one, other) => one.clueRevealLevel - other.clueRevealLevel)
    .map((line) => ({
      line,
      revealLevel: line.clueRevealLevel,
      revealed: line.clueRevealLevel <= level,
      solved: line.currentTier > 0,
    }));

/** The last clue that came with the levels after `seenLevel`. */
export function latestClue(
  lines: readonly BadgeLine[],
  seenLevel: number,
  level: number,
): BadgeLine | undefined {
  const hidden = lines.filter(({ zone }) => zone === "hidden");
  const come = buildChartClues(hidden, level).filter(
    ({ revealed, revealLevel }) => revealed && revealLevel > seenLevel,
  );
  return come.find(({ revealLevel }) => revealLevel === come.at(-1)?.revealLevel)?.line;
}
