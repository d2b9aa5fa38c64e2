import { useMutation, useQueryClient } from "@tanstack/react-query";
import { queryKeys } from "@/data/queryKeys";
import { updateProfileName } from "@/data/userApi";
import { performWordCheckin } from "@/features/today/streak/api";

/** Gives the name as it was stored. Nobody waits for the profile, which is asked for again. */
export function useUpdateProfileNameMutation() {
  const queryClient = useQueryClient();
  return useMutation({
    mutationFn: updateProfileName,
    meta: { automaticError: true, reportingOperation: "update_profile_name" },
    onSuccess: () => void queryClient.invalidateQueries({ queryKey: queryKeys.user.info() }),
  });
}

/** Checks today in. The calendar does so with `useCheckin`, which also finds out what became of a lost answer. */
export function usePerformCheckinMutation() {
  const queryClient = useQueryClient();
  return useMutation({
    mutationFn: performWordCheckin,
    meta: { automaticError: true, reportingOperation: "perform_checkin" },
    onSuccess: () =>
      Promise.all([
        queryClient.invalidateQueries({ queryKey: queryKeys.lexicons.all }),
        queryClient.invalidateQueries({ queryKey: queryKeys.user.gamification() }),
      ]),
  });
}
