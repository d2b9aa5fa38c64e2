import { type QueryKey, QueryObserver } from "@tanstack/react-query";
import { queryClient } from "@/data/queryClient";
import { queryKeys } from "@/data/queryKeys";
import { scriptServer } from "@/data/scriptedServer";
import { getArticleList, markArticleAsRead, reportArticleListen } from "@/features/articles/api";
import { markRecommendRead } from "@/features/articles/feeds/feedsApi";
import { putReadingEpisodeProgress } from "@/features/stories/dramaReading/api";
import { addWords, addWordsWithEncounter, deleteWord } from "@/features/words/api";
import { addWordFromDictionary } from "@/features/words/search/api";

beforeEach(() => {
  for (const method of ["log", "warn"] as const) jest.spyOn(console, method).mockImplementation(() => {});
});
afterEach(() => queryClient.clear());

const profile = queryKeys.user.gamification();
const isOld = () => queryClient.getQueryState(profile)?.isInvalidated;

test.each([
  ["a word that is marked", () => addWordsWithEncounter(["kite"], "learning", []), 0, true],
  ["a word from the dictionary", () => addWordFromDictionary("kite"), 0, true],
  ["a word that is deleted", () => deleteWord("kite"), 0, true],
  ["an article read", () => markArticleAsRead("7"), 0, true],
  ["one that was recommended", () => markRecommendRead(7), 0, true],
  ["one that was heard", () => reportArticleListen("7", 1, 60), 0, true],
  ["an episode read", () => putReadingEpisodeProgress("7", "read"), 0, true],
  ["a page of it", () => putReadingEpisodeProgress("7", "in_progress"), 0, false],
  ["a refusal", () => addWords(["kite"], "learning").catch(() => {}), 7, false],
  ["a look", () => getArticleList("all", { offset: 0, limit: 1 }), 0, false],
])("%s: whether the learner's standing is old", async (_, act, code, expected) => {
  scriptServer(() => ({ data: { code, data: { list: [] } } }));
  queryClient.setQueryData(profile, {});
  await act();
  expect(isOld()).toBe(expected);
});

test("while words are marked only the tasks are asked for; what a task earns shows everywhere when it is credited", async () => {
  jest.useFakeTimers();
  scriptServer(() => ({ data: { code: 0 } }));
  const asked: string[] = [];
  const watch = (name: string, queryKey: QueryKey, record: object) =>
    new QueryObserver(queryClient, {
      queryKey,
      queryFn: () => {
        asked.push(name);
        return record;
      },
    }).subscribe(() => {});
  const ends = [
    watch("profile", profile, {}),
    watch("tasks", queryKeys.user.today(), { tasks: [{ completed: true, xpAwarded: false }] }),
  ];
  await jest.advanceTimersByTimeAsync(0);
  asked.length = 0;

  await markArticleAsRead("7");
  await addWords(["kite"], "learning");
  await jest.advanceTimersByTimeAsync(1000);
  expect(asked).toEqual(["tasks"]);
  await jest.advanceTimersByTimeAsync(60_000);
  expect(asked).toEqual(["tasks", "profile", "tasks"]);
  for (const end of ends) end();
});
