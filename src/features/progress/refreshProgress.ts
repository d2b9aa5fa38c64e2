import { queryClient } from "@/data/queryClient";
import { queryKeys } from "@/data/queryKeys";

/** After something that earned miles: the profile, the streak and the plan are old from now on, wherever they show. */
export const refreshProgress = () =>
  queryClient.invalidateQueries({ queryKey: queryKeys.user.gamification() });
