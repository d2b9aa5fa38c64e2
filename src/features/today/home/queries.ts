/*
 * Fetches the daily pick and the recent activity through React Query. Both keys hold the learning
 * space and the language, so a change of either gets its own cache entry, and both queries wait
 * for useAuthenticatedQueryEnabled.
 */
import { useQuery } from "@tanstack/react-query";
import { useLearningSpaceId } from "@/data/learningSpaceId";
import { useAuthenticatedQueryEnabled } from "@/data/useAuthenticatedQueryEnabled";
import { useCachedSettings } from "@/data/useCachedSettings";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { ensureDailyPick, getRecentActivity } from "./api";

/** What it says is half a minute old at most. */
const STALE_MS = 30_000;
const WRITING_POLL_MS = 5000;

/** Asked for again and again while the server writes the article. */
export function useDailyPickQuery(enabled = true) {
  const { effectiveUiLocale, uiLocale, effectiveSupportLocale, supportLocale } = useCachedSettings();
  // An empty locale falls through as well, which ?? would not allow.
  const interfaceLocale = effectiveUiLocale || uiLocale || "";
  return useQuery({
    queryKey: [
      "dailyPick",
      useLearningSpaceId(),
      interfaceLocale,
      effectiveSupportLocale || supportLocale || interfaceLocale,
    ],
    queryFn: ensureDailyPick,
    staleTime: STALE_MS,
    retry: 1,
    enabled: useAuthenticatedQueryEnabled(enabled),
    // Each round repeats the ensure request; the first status other than "pending" ends the
    // polling.
    refetchInterval: ({ state }) => (state.data?.status === "pending" ? WRITING_POLL_MS : false),
  });
}

/**
 * The shared start of the keys, which can match the entries of every persona, language and space
 * at once.
 */
export const recentActivityKey = ["recentActivity"] as const;

export function useRecentActivityQuery(personaKey: string) {
  const { locale } = useMobileCoreI18n();
  return useQuery({
    queryKey: [...recentActivityKey, useLearningSpaceId(), locale, personaKey],
    // The locale is not passed here; it only separates the cache entries. An empty personaKey
    // keeps the query from running.
    queryFn: () => getRecentActivity(personaKey),
    staleTime: STALE_MS,
    enabled: useAuthenticatedQueryEnabled(personaKey !== ""),
  });
}
