import { queryClient } from "@/data/queryClient";
import { queryKeys } from "@/data/queryKeys";
import { onSettingChange } from "@/services/userSettings";

/** The articles on offer are for a level that is no longer the learner's. */
export function renewOffers(): void {
  for (const queryKey of [queryKeys.curated.all, queryKeys.articles.all, ["recommendPreferences"]]) {
    void queryClient.invalidateQueries({ queryKey });
  }
}

/** From a test, from the settings or from another device: articles for the level before are old. */
export const followLevel = (): void =>
  onSettingChange(({ proficiencyLevel }) => proficiencyLevel, renewOffers);
