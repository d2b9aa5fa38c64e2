/*
 * Stores a profile name and then invalidates the cached user info; since `onSuccess` returns that
 * promise, the mutation stays pending until the active refetch has settled.
 */
import { useMutation, useQueryClient } from "@tanstack/react-query";
import { queryKeys } from "@/data/queryKeys";
import { updateProfileName } from "@/data/userApi";

/** Gives the name as it was stored. */
export function useUpdateProfileNameMutation() {
  const queryClient = useQueryClient();
  return useMutation({
    mutationFn: updateProfileName,
    meta: { automaticError: true, reportingOperation: "update_profile_name" },
    onSuccess: () => queryClient.invalidateQueries({ queryKey: queryKeys.user.info() }),
  });
}
