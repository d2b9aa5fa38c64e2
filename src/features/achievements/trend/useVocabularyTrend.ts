/*
 * Fetches the vocabulary trend when the caller's flag and the sign-in check allow it, and counts a
 * cached answer as fresh for six hours.
 */
import { useQuery } from "@tanstack/react-query";
import { queryKeys } from "@/data/queryKeys";
import { useAuthenticatedQueryEnabled } from "@/data/useAuthenticatedQueryEnabled";
import { getVocabularyTrend } from "@/features/progress/api";

const SIX_HOURS = 21_600_000;

export const useVocabularyTrend = (enabled: boolean) =>
  useQuery({
    queryKey: queryKeys.gamification.vocabularyTrend(),
    queryFn: getVocabularyTrend,
    staleTime: SIX_HOURS,
    enabled: useAuthenticatedQueryEnabled(enabled),
  });
