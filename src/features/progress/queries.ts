import { useQuery } from "@tanstack/react-query";
import { useAuthStore } from "@/data/authStore";
import { queryKeys } from "@/data/queryKeys";
import { getUserInfo } from "@/data/userApi";

/** Whether data of the account can be asked for now. */
export function useAuthenticatedQueryEnabled(enabled = true): boolean {
  return useAuthStore(({ authHydrated, token }) => authHydrated && Boolean(token)) && enabled;
}

export const useUserInfo = () =>
  useQuery({
    queryKey: queryKeys.user.info(),
    queryFn: getUserInfo,
    staleTime: 300_000,
    enabled: useAuthenticatedQueryEnabled(),
  });
