import { saveCachedUserSettings } from "@/services/userSettings";
import { queryClient } from "./queryClient";
import { queryKeys } from "./queryKeys";

test("what the server has told in another language is asked for again", async () => {
  const names = queryKeys.lexicons.catalog(5);
  const lessons = queryKeys.voice.planHistoryDetail(1);
  const areOldAfter = async (change: Parameters<typeof saveCachedUserSettings>[0]) => {
    for (const key of [names, lessons]) queryClient.setQueryData(key, []);
    await saveCachedUserSettings(change);
    return [names, lessons].map((key) => queryClient.getQueryState(key)?.isInvalidated);
  };
  expect(await areOldAfter({ uiLocale: "en", supportLocale: "zh-CN" })).toEqual([false, false]);
  expect(await areOldAfter({ theme: "dark" })).toEqual([false, false]);
  expect(await areOldAfter({ uiLocale: "zh-CN" })).toEqual([true, true]);
  expect(await areOldAfter({ supportLocale: "ja-JP" })).toEqual([true, true]);
  queryClient.clear();
});
