/*
 * Joins the lookup made by createWordLookup to React state, so a component gets the card's state
 * and the lookUp and close actions in one object. The lookup reports each change through setState,
 * which renders the component again.
 */
import { useState } from "react";
import { translateWord } from "@/features/words/api";
import { withFailureReport } from "@/services/diagnostics/withFailureReport";
import { useLatest } from "@/ui/useLatest";
import { type EpisodeOfShow, lookupEncounter } from "./vocabulary";
import { createWordLookup, NOTHING_LOOKED_UP } from "./wordLookup";

/** The words that are tapped while an episode is open. */
export function useLookup(place: EpisodeOfShow) {
  // The lookup outlives the render that made it, so it reads the place through this ref instead of
  // capturing the first one.
  const latestPlace = useLatest(place);
  const [state, setState] = useState(NOTHING_LOOKED_UP);
  // The initializer form keeps one lookup across renders; a new one each time would lose the kept
  // answers and the tap count.
  const [actions] = useState(() =>
    createWordLookup((word, line) => {
      // Read once per request, so the report and the encounter name the same episode.
      const { current } = latestPlace;
      const report = {
        category: "api",
        errorCode: "WORD_LOOKUP_FAILED",
        operation: "drama_word_lookup",
        screen: "DramaReading",
        context: { episodeId: current.episode.id },
      };
      return withFailureReport(report, () =>
        translateWord(word, line, undefined, lookupEncounter(current, word, line)),
      );
    }, setState),
  );
  return { ...state, ...actions };
}
