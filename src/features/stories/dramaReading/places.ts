import { sessionMark } from "@/data/http";
import { reportAutomaticError } from "@/services/diagnostics/automaticErrorReporting";
import { putReadingEpisodeProgress } from "./api";

export type PlaceState = "in_progress" | "read";

let lastSave = Promise.resolve();

/**
 * Keeps the learner's place in an episode. Places are sent one after the other, so that the last one counts; what is
 * still waiting when an account leaves is none of the next one's.
 */
export function savePlace(episodeId: string, state: PlaceState, lineIndex: number): void {
  const session = sessionMark();
  lastSave = lastSave.then(async () => {
    if (session !== sessionMark()) return;
    try {
      await putReadingEpisodeProgress(episodeId, state, lineIndex);
    } catch (error) {
      reportDramaProgressSaveFailure(error, episodeId, state);
    }
  });
}

export const untilPlacesAreSaved = (): Promise<void> => lastSave;

function reportDramaProgressSaveFailure(error: unknown, episodeId: string, state: PlaceState) {
  void reportAutomaticError({
    category: "api",
    errorCode: "DRAMA_PROGRESS_SAVE_FAILED",
    operation: "drama_progress_save",
    screen: "DramaReading",
    error,
    finalFailure: true,
    context: { episodeId, state },
  });
}
