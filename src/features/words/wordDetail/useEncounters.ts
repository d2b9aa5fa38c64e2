import { useEffect, useState } from "react";
import { getWordEncounters } from "@/features/words/api";
import type { WordEncounter } from "@/features/words/types";
import type { DetailWord } from "./detailWord";

/** What the word's entry tells, else what the server knows. Without an answer there is nothing to show. */
export function useEncounters({ word, encounters }: DetailWord): WordEncounter[] {
  const isKnown = encounters.length > 0;
  const [stored, setStored] = useState<WordEncounter[]>([]);
  useEffect(() => {
    if (isKnown || !word) return;
    let isCurrent = true;
    getWordEncounters(word).then(
      (answer) => {
        if (isCurrent && answer.length > 0) setStored(answer);
      },
      () => {},
    );
    return () => {
      isCurrent = false;
    };
  }, [word, isKnown]);
  return isKnown ? encounters : stored;
}
