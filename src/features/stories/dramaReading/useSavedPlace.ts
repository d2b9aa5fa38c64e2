import { useEffect, useEffectEvent } from "react";
import type { PlaceState } from "./places";

/** A page that is only leafed through is no place to come back to. */
const LEAFING_MS = 600;

interface Place {
  /** Of the page on show. */
  firstLine: number;
  isLastPage: boolean;
  hasLines: boolean;
  onPlace: (state: PlaceState, firstLine: number) => void;
}

/** Keeps the page that is being read. Whoever reaches the last one has read the episode. */
export function useSavedPlace({ firstLine, isLastPage, hasLines, onPlace }: Place): void {
  const keep = useEffectEvent(onPlace);
  useEffect(() => {
    if (!hasLines) return;
    if (isLastPage) return keep("read", firstLine);
    const timer = setTimeout(() => keep("in_progress", firstLine), LEAFING_MS);
    return () => clearTimeout(timer);
  }, [firstLine, isLastPage, hasLines]);
}
