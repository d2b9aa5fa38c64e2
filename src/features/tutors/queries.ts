/*
 * Wraps the tutor requests in cached queries that run only when the shared sign-in check allows
 * it. A list hook first trims its tutor key, then uses the same value for the cache key and for
 * the request, so that an entry holds what its key says. The choice of tutor builds on the profile
 * query: it takes an explicit key first, then the profile's, then the default.
 */
import { useIsRestoring, useQuery } from "@tanstack/react-query";
import { isFirstLoad } from "@/data/isFirstLoad";
import { queryKeys } from "@/data/queryKeys";
import { useAuthenticatedQueryEnabled } from "@/data/useAuthenticatedQueryEnabled";
import {
  fetchLearningProfile,
  fetchPlanHistoryDetail,
  fetchPlanHistoryList,
  fetchSessionList,
  fetchSummaryList,
} from "./api";
import { fetchVoicePersonas, getCustomPersonaLimits, listCustomPersonas } from "./personasApi";

/** The tutor where nothing names one. */
export const DEFAULT_PERSONA_KEY = "jasmine";

/**
 * In milliseconds, as React Query counts stale times.
 */
const MINUTE = 60_000;

interface QueryOptions {
  /** False until the data is wanted, as in a tab that is not shown yet. */
  enabled?: boolean;
}

export const useVoicePersonas = () =>
  useQuery({
    queryKey: queryKeys.voice.personas(),
    queryFn: fetchVoicePersonas,
    staleTime: 10 * MINUTE,
    enabled: useAuthenticatedQueryEnabled(),
  });

/** Of the learner's current tutor. */
export const useLearningProfile = () =>
  useQuery({
    queryKey: queryKeys.voice.learningProfile(),
    // The arrow keeps React Query's context object from arriving as the fetcher's first argument.
    queryFn: () => fetchLearningProfile(),
    staleTime: 5 * MINUTE,
    enabled: useAuthenticatedQueryEnabled(),
  });

/**
 * Leaves a blank key out altogether: (20, " kai ") gives { limit: 20, personaKey: "kai" }, while
 * (20, "  ") gives { limit: 20 }. Callers with no tutor and with a blank one thus share a cache
 * entry.
 */
const listFilter = (limit: number, personaKey = "") =>
  personaKey.trim() ? { limit, personaKey: personaKey.trim() } : { limit };

export function useVoiceSessions(limit: number, personaKey?: string, { enabled }: QueryOptions = {}) {
  const filter = listFilter(limit, personaKey);
  return useQuery({
    queryKey: queryKeys.voice.sessions(filter),
    queryFn: () => fetchSessionList(filter),
    staleTime: MINUTE,
    enabled: useAuthenticatedQueryEnabled(enabled),
  });
}

export function useVoiceSummaries(limit: number, personaKey?: string, { enabled }: QueryOptions = {}) {
  const filter = listFilter(limit, personaKey);
  return useQuery({
    queryKey: queryKeys.voice.summaries(filter),
    queryFn: () => fetchSummaryList(filter),
    staleTime: MINUTE,
    enabled: useAuthenticatedQueryEnabled(enabled),
  });
}

/**
 * Here a missing tutor stays in the key and in the request as an empty string, unlike in the lists
 * above.
 */
export function usePlanHistoryList(personaKey = "", { enabled }: QueryOptions = {}) {
  const tutor = personaKey.trim();
  return useQuery({
    queryKey: queryKeys.voice.planHistoryList(tutor),
    queryFn: () => fetchPlanHistoryList({ personaKey: tutor }),
    staleTime: MINUTE,
    enabled: useAuthenticatedQueryEnabled(enabled),
  });
}

/** Asked for again and again while the server writes the review of the plan. */
export const usePlanHistoryDetail = (planId: number, { enabled = true }: QueryOptions = {}) =>
  useQuery({
    queryKey: queryKeys.voice.planHistoryDetail(planId),
    // Ids of 0 and below are never fetched, whatever the caller passes as enabled.
    queryFn: () => fetchPlanHistoryDetail(planId),
    staleTime: MINUTE,
    enabled: useAuthenticatedQueryEnabled(enabled && planId > 0),
    // Looks at the newest data after each answer: five seconds to the next request while the
    // status is "generating", and no more once it is anything else or there is no plan.
    refetchInterval: ({ state }) => (state.data?.plan?.summaryStatus === "generating" ? 5000 : false),
  });

export const useCustomPersonas = () =>
  useQuery({
    queryKey: queryKeys.voice.customPersonas(),
    queryFn: listCustomPersonas,
    staleTime: 5 * MINUTE,
    enabled: useAuthenticatedQueryEnabled(),
  });

/**
 * Never goes stale by age, so a new mount reuses what was fetched; a failure is not retried by
 * itself.
 */
export const useCustomPersonaLimits = () =>
  useQuery({
    queryKey: queryKeys.voice.customPersonaLimits(),
    queryFn: getCustomPersonaLimits,
    staleTime: Number.POSITIVE_INFINITY,
    retry: false,
    enabled: useAuthenticatedQueryEnabled(),
  });

/**
 * The tutor that a screen works with: the one it was opened with, else the learner's current one. The key is empty
 * while that is not known yet.
 */
export function useSelectedPersonaKey(explicitKey = ""): { personaKey: string; pending: boolean } {
  // While a stored cache is being restored, queries do not fetch yet, so an absent profile says
  // nothing about the learner.
  const isRestoring = useIsRestoring();
  const profile = useLearningProfile();
  const own = explicitKey.trim();
  // An explicit key is never pending, though the profile query is still set up, as hooks must run
  // in the same order on every render.
  const pending = !own && (isRestoring || isFirstLoad(profile));
  const current = own || profile.data?.profile?.persona_key;
  // A profile with "savage" gives "savage"; with no key it is "" while pending and "jasmine"
  // afterwards, also when the request failed or nobody is signed in.
  return { personaKey: current || (pending ? "" : DEFAULT_PERSONA_KEY), pending };
}
