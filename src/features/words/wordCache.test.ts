import { QueryClient, QueryObserver } from "@tanstack/react-query";
import { queryKeys } from "@/data/queryKeys";
import { refreshWordsAfterPause, showDeletion, showStatusChange } from "./wordCache";

const page = (words: string, total: number) => ({ list: words.split(" ").map((word) => ({ word })), total });
const LIST = queryKeys.words.list("learning", 0, 5);
const OTHER_LIST = queryKeys.lexicons.words(9, "learning", "", 5);
const COUNTS = queryKeys.words.counts(5);
const OTHER_COUNTS = queryKeys.lexicons.wordCounts(9, 5);
const counts = { learning: 3, mastered: 0, familiar: 0, not_started: 0 };

function openCache() {
  const client = new QueryClient({ defaultOptions: { queries: { gcTime: Number.POSITIVE_INFINITY } } });
  client.setQueryData(LIST, { pages: [page("fog rope", 4), page("ship sail", 4)], pageParams: [0, 2] });
  client.setQueryData(OTHER_LIST, { pages: [page("tea", 0)], pageParams: [0] });
  client.setQueryData(COUNTS, counts);
  client.setQueryData(OTHER_COUNTS, { ...counts, learning: 0 });
  const read = () => [LIST, OTHER_LIST, COUNTS, OTHER_COUNTS].map((key) => client.getQueryData(key));
  return { client, read };
}

test("a word leaves every list and moves in every count, and comes back when the server refuses", async () => {
  const { client, read } = openCache();
  const before = read();
  const takeBack = await showStatusChange(client, {
    word: "ship",
    status: "mastered",
    fromStatus: "learning",
  });
  expect(read()).toEqual([
    { pages: [page("fog rope", 3), page("sail", 3)], pageParams: [0, 2] },
    before[1],
    { ...counts, learning: 2, mastered: 1 },
    { ...counts, learning: 0, mastered: 1 },
  ]);
  takeBack();
  expect(read()).toEqual(before);
});

test.each([undefined, "mastered" as const])("from the status %s no count moves", async (fromStatus) => {
  const { client, read } = openCache();
  await showStatusChange(client, { word: "tea", status: "mastered", fromStatus });
  expect(read().slice(1)).toEqual([
    { pages: [{ list: [], total: 0 }], pageParams: [0] },
    counts,
    { ...counts, learning: 0 },
  ]);
});

test("a deleted word leaves the pages and the count of its own wordbook only", async () => {
  jest.useFakeTimers();
  const { client, read } = openCache();
  client.setQueryData(OTHER_LIST, { pages: [page("tea fog", 2)], pageParams: [0] });
  await showDeletion(client, "fog");
  const others = { ...counts, learning: 0 };
  const own = { pages: [page("rope", 3), page("ship sail", 3)], pageParams: [0, 2] };
  const rest = { ...counts, learning: 2 };
  expect(read()).toEqual([own, { pages: [page("tea fog", 2)], pageParams: [0] }, rest, others]);
  await showDeletion(client, "tea", 9);
  expect(read()).toEqual([own, { pages: [page("fog", 1)], pageParams: [0] }, rest, others]);
  jest.useRealTimers();
});

test("an answer to an older question does not bring the word back", async () => {
  const { client } = openCache();
  let answer = (_list: unknown) => {};
  const asked = client.fetchQuery({
    queryKey: LIST,
    staleTime: 0,
    queryFn: () => new Promise((resolve) => (answer = resolve)),
  });
  await showStatusChange(client, { word: "fog", status: "mastered" });
  answer({ pages: [page("fog", 1)], pageParams: [0] });
  await asked.catch(() => {});
  expect(client.getQueryData(LIST)).toMatchObject({ pages: [{ total: 3 }, { total: 3 }] });
});

test("what is opened after a change asks anew, and what is on screen once the learner pauses", async () => {
  jest.useFakeTimers();
  const { client } = openCache();
  const ofArticle = queryKeys.articles.learningWords(7);
  const ofChat = queryKeys.voice.learningWordSet(5);
  client.setQueryData(ofArticle, { words: [] });
  client.setQueryData(ofChat, page("fog", 1));
  const ask = jest.fn(async () => counts);
  const leave = new QueryObserver(client, {
    queryKey: COUNTS,
    queryFn: ask,
    staleTime: Number.POSITIVE_INFINITY,
  }).subscribe(() => {});

  refreshWordsAfterPause(client);
  expect(
    [LIST, OTHER_LIST, ofArticle, ofChat].map((key) => client.getQueryState(key)?.isInvalidated),
  ).toEqual([true, true, true, true]);
  await jest.advanceTimersByTimeAsync(900);
  await showStatusChange(client, { word: "tea", status: "mastered" });
  await jest.advanceTimersByTimeAsync(5000);
  // The server does not know of the tea yet.
  expect(ask).not.toHaveBeenCalled();

  refreshWordsAfterPause(client);
  await jest.advanceTimersByTimeAsync(1000);
  expect(ask).toHaveBeenCalledTimes(1);
  leave();
  jest.useRealTimers();
});
