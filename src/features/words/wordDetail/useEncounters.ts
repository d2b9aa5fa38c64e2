import { useQuery } from "@tanstack/react-query";
import { AT_EACH_VISIT } from "@/data/atEachVisit";
import { getWordEncounters } from "@/features/words/api";
import type { WordEncounter } from "@/features/words/types";
import type { DetailWord } from "./detailWord";

/** What the word's entry tells, else what the server knows. Without an answer there is nothing to show. */
export function useEncounters({ word, encounters }: DetailWord): WordEncounter[] {
  const isKnown = encounters.length > 0;
  const { data = [] } = useQuery({
    queryKey: ["wordEncounters", word],
    queryFn: () => getWordEncounters(word),
    enabled: !isKnown && word !== "",
    ...AT_EACH_VISIT,
  });
  return isKnown ? encounters : data;
}
