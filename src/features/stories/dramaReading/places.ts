import { sessionMark } from "@/data/http";
import { onSignOutCleanUp } from "@/data/signOut";
import { onNetworkChange } from "@/platform/outside/network";
import { reportAutomaticError } from "@/services/diagnostics/automaticErrorReporting";
import { putReadingEpisodeProgress } from "./api";

export type PlaceState = "in_progress" | "read";

interface Place {
  session: number;
  state: PlaceState;
  lineIndex: number;
}

let lastSave = Promise.resolve();
/** The newest of each episode, until the server has it. */
const unsaved = new Map<string, Place>();
onSignOutCleanUp(() => unsaved.clear());

/**
 * Keeps the learner's place in an episode. Places are sent one after the other, so that the last one counts; what is
 * still waiting when an account leaves is none of the next one's.
 */
export function savePlace(episodeId: string, state: PlaceState, lineIndex: number): void {
  const place = { session: sessionMark(), state, lineIndex };
  unsaved.set(episodeId, place);
  send(episodeId, place);
}

function send(episodeId: string, place: Place) {
  const { session, state, lineIndex } = place;
  lastSave = lastSave.then(async () => {
    if (session !== sessionMark()) return;
    try {
      await putReadingEpisodeProgress(episodeId, state, lineIndex);
      if (unsaved.get(episodeId) === place) unsaved.delete(episodeId);
    } catch (error) {
      reportDramaProgressSaveFailure(error, episodeId, state);
    }
  });
}

onNetworkChange((online) => {
  if (online) for (const one of unsaved) send(...one);
});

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
