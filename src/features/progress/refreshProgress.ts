import { queryClient } from "@/data/queryClient";
import { queryKeys } from "@/data/queryKeys";

/** For what earns miles outside of any query: all that is known of them is old from now on. */
export const refreshProgress = () =>
  queryClient.invalidateQueries({ queryKey: queryKeys.user.gamification() });
