/*
 * Keeps the board height for each arrangement as one stored record. During a drag the new height
 * is only shown; `commit` then chooses what is shown at that moment, so it belongs after the last
 * `setLive`.
 */
import { storedChoice, useStoredChoice } from "@/data/storedChoice";
import { isRecord } from "@/services/isRecord";
import type { SplitMode } from "./avatarCallLayout";

type Heights = Partial<Record<SplitMode, number>>;

function readHeights(text: unknown): Heights {
  // Nothing stored reads as an empty record.
  const stored: unknown = JSON.parse(String(text ?? "{}"));
  const heights: Heights = {};
  for (const mode of ["wide", "stacked"] as const) {
    const height = isRecord(stored) ? stored[mode] : undefined;
    // Each mode is judged alone: {"wide":300.6,"stacked":-5} gives only wide, as 301.
    if (typeof height === "number" && Number.isFinite(height) && height > 0)
      heights[mode] = Math.round(height);
  }
  return heights;
}

const HEIGHTS = storedChoice<Heights>("selvano.voice.splitBoardHeight", {}, readHeights, JSON.stringify);

/** How high the learner wants the board, for each arrangement. */
export function useSplitBoardHeight() {
  const [heights] = useStoredChoice(HEIGHTS);
  return {
    heights,
    /** While the finger moves. */
    setLive: (mode: SplitMode, height: number) =>
      HEIGHTS.show({ ...HEIGHTS.get(), [mode]: Math.round(height) }),
    /** The finger is up. */
    commit: () => HEIGHTS.choose(HEIGHTS.get()),
    reset(mode: SplitMode) {
      // Takes the mode out of the record altogether and leaves the other one as it is.
      const { [mode]: _, ...others } = HEIGHTS.get();
      HEIGHTS.choose(others);
    },
  };
}
