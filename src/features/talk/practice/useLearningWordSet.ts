/*
 * Loads the learner's words through the query cache and turns them into a set for quick lookups.
 */
import { useQuery } from "@tanstack/react-query";
import { useMemo } from "react";
import { useLearningSpaceId } from "@/data/learningSpaceId";
import { queryKeys } from "@/data/queryKeys";
import { useAuthenticatedQueryEnabled } from "@/data/useAuthenticatedQueryEnabled";
import { getWordList } from "@/features/words/api";

const ENOUGH = 500;
const FRESH_MS = 300_000;

/** The words that the learner is learning, in lower case. */
export function useLearningWordSet(): ReadonlySet<string> {
  const { data } = useQuery({
    queryKey: queryKeys.voice.learningWordSet(useLearningSpaceId()),
    queryFn: () => getWordList("learning", 0, ENOUGH),
    staleTime: FRESH_MS,
    enabled: useAuthenticatedQueryEnabled(),
  });
  // Empty until data arrives, and the same set as long as the data stays the same. Lower-case a
  // word before looking it up.
  return useMemo(() => new Set(data?.list.map(({ word }) => word.toLowerCase())), [data]);
}
