import { useEffect } from "react";
import { savePlace } from "./places";

/** A page that is only leafed through is no place to come back to. */
const LEAFING_MS = 600;

interface Place {
  episodeId: string;
  /** Of the page on show. */
  firstLine: number;
  isLastPage: boolean;
  hasLines: boolean;
}

/** Keeps the page that is being read. Whoever reaches the last one has read the episode. */
export function useSavedPlace({ episodeId, firstLine, isLastPage, hasLines }: Place): void {
  useEffect(() => {
    if (!hasLines) return;
    if (isLastPage) return savePlace(episodeId, "read", firstLine);
    const timer = setTimeout(() => savePlace(episodeId, "in_progress", firstLine), LEAFING_MS);
    return () => clearTimeout(timer);
  }, [episodeId, firstLine, isLastPage, hasLines]);
}
