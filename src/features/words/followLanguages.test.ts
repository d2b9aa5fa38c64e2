import { queryClient } from "@/data/queryClient";
import { queryKeys } from "@/data/queryKeys";
import { saveCachedUserSettings } from "@/services/userSettings";
import { followLanguages } from "./followLanguages";

test("wordbooks that were named in another language are asked for again", async () => {
  const names = queryKeys.lexicons.catalog(5);
  const meanings = queryKeys.words.list("learning", 0, 5);
  followLanguages();
  const areOldAfter = async (change: Parameters<typeof saveCachedUserSettings>[0]) => {
    for (const key of [names, meanings]) queryClient.setQueryData(key, []);
    await saveCachedUserSettings(change);
    return [names, meanings].map((key) => queryClient.getQueryState(key)?.isInvalidated);
  };
  expect(await areOldAfter({ uiLocale: "en", supportLocale: "zh-CN" })).toEqual([false, false]);
  expect(await areOldAfter({ theme: "dark" })).toEqual([false, false]);
  expect(await areOldAfter({ uiLocale: "zh-CN" })).toEqual([true, true]);
  expect(await areOldAfter({ supportLocale: "ja-JP" })).toEqual([true, true]);
  queryClient.clear();
});
