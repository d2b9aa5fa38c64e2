import { useQuery } from "@tanstack/react-query";
import { useAuthStore } from "@/data/authStore";
import { queryKeys } from "@/data/queryKeys";
import { getUserInfo } from "@/data/userApi";
import { rememberFirstToday } from "./firstToday";
import { getProfileGamificationData } from "./profileApi";
import { getToday } from "./todayApi";

/** Whether data of the account can be asked for now. */
export function useAuthenticatedQueryEnabled(enabled = true): boolean {
  return useAuthStore(({ authHydrated, token }) => authHydrated && Boolean(token)) && enabled;
}

export const useTodayQuery = ({ enabled = true } = {}) =>
  useQuery({
    queryKey: queryKeys.user.today(),
    queryFn: async () => rememberFirstToday(await getToday()),
    staleTime: 60_000,
    enabled: useAuthenticatedQueryEnabled(enabled),
  });

export const useGamificationProfile = () =>
  useQuery({
    queryKey: queryKeys.user.gamification(),
    queryFn: getProfileGamificationData,
    staleTime: 300_000,
    enabled: useAuthenticatedQueryEnabled(),
  });

export const useUserInfo = () =>
  useQuery({
    queryKey: queryKeys.user.info(),
    queryFn: getUserInfo,
    staleTime: 300_000,
    enabled: useAuthenticatedQueryEnabled(),
  });
