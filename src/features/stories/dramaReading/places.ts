import { createOutbox } from "@/data/outbox";
import {
  captureAutomaticErrorContext,
  reportAutomaticError,
} from "@/services/diagnostics/automaticErrorReporting";
import { putReadingEpisodeProgress, type ReadingEpisodeStub } from "./api";

export type PlaceState = "in_progress" | "read";

interface Place {
  episodeId: string;
  state: PlaceState;
  lineIndex: number;
}

/** Places in one episode go one after the other, so that the last one counts. */
const outbox = createOutbox<Place>({
  storageKey: "selvano_reading_places",
  isThing: (value) => "episodeId" in value && "state" in value,
  lineOf: ({ episodeId }) => episodeId,
  // Whoever turns back a page has read the episode all the same.
  replaces: (newer, older) => newer.state === "read" || older.state === "in_progress",
  send: ({ episodeId, state, lineIndex }, key) => putReadingEpisodeProgress(episodeId, state, lineIndex, key),
});

/** Keeps the learner's place in an episode. */
export function savePlace(episodeId: string, state: PlaceState, lineIndex: number): void {
  const context = captureAutomaticErrorContext();
  outbox.post(
    { episodeId, state, lineIndex },
    {
      onFailure: (error) =>
        void reportAutomaticError({
          ...context,
          category: "api",
          errorCode: "DRAMA_PROGRESS_SAVE_FAILED",
          operation: "drama_progress_save",
          screen: "DramaReading",
          error,
          finalFailure: true,
          context: { episodeId, state },
        }),
    },
  );
}

/** For a list that tells how far the learner has come. */
export const untilPlacesAreSaved = outbox.sendBriefly;

/** What a place in an episode says in the list of episodes. */
export const progressAt = (state: PlaceState, lastLineIndex: number) =>
  ({ status: state === "read" ? "read" : "reading", lastLineIndex }) as const;

/** The episodes as the server lists them, with the places that it did not have yet when it was asked. */
export async function withOwnPlaces(ask: () => Promise<ReadingEpisodeStub[]>): Promise<ReadingEpisodeStub[]> {
  const places = new Map(outbox.waiting().map((place) => [place.episodeId, place]));
  return (await ask()).map((episode) => {
    const place = places.get(episode.id);
    return place ? { ...episode, ...progressAt(place.state, place.lineIndex) } : episode;
  });
}
