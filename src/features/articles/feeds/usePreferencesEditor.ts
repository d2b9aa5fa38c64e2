import { useQueryClient } from "@tanstack/react-query";
import { useEffect, useState } from "react";
import { queryKeys } from "@/data/queryKeys";
import { getRecommendPreferences, updateRecommendPreferences } from "./feedsApi";
import { createPreferencesEditor } from "./preferencesEditor";

/** The editor of one opening of the sheet, which starts from what the app knows of the learning space. */
export function usePreferencesEditor(spaceId: number, refresh: () => Promise<void>) {
  const queryClient = useQueryClient();
  const [editor] = useState(() => {
    const queryKey = ["recommendPreferences", spaceId];
    return createPreferencesEditor({
      known: queryClient.getQueryData(queryKey),
      load: getRecommendPreferences,
      async store(preferences) {
        const stored = await updateRecommendPreferences(preferences);
        for (const key of [["dailyPick"], queryKeys.articles.all]) {
          void queryClient.invalidateQueries({ queryKey: key });
        }
        return stored;
      },
      remember: (preferences) => queryClient.setQueryData(queryKey, preferences),
      refresh,
    });
  });

  useEffect(() => {
    void editor.open();
    return editor.touch;
  }, [editor]);

  return editor;
}
