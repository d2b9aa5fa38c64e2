import type { InfiniteData, QueryClient, QueryKey } from "@tanstack/react-query";
import { queryKeys } from "@/data/queryKeys";
import type { WordCounts, WordListPage, WordStatus } from "./types";

export interface StatusChange {
  word: string;
  status: WordStatus;
  /** Without it the counts wait for the server. */
  fromStatus?: WordStatus;
}

type Pages = InfiniteData<WordListPage<{ word: string }>>;

const LISTS: QueryKey[] = [
  ["words", "list"],
  ["lexicons", "words"],
];
const COUNTS: QueryKey[] = [
  ["words", "counts"],
  ["lexicons", "wordCounts"],
];

/** What follows the last change. */
let refresh: ReturnType<typeof setTimeout>;

/** Shows the new status everywhere before the server knows it. Returns the way back. */
export async function showStatusChange(client: QueryClient, change: StatusChange): Promise<() => void> {
  const prefixes = [...LISTS, ...COUNTS];
  // An answer to an older question would bring the word back, and so would a new one before the server knows.
  clearTimeout(refresh);
  await Promise.all(prefixes.map((queryKey) => client.cancelQueries({ queryKey })));
  const before = prefixes.flatMap((queryKey) => client.getQueriesData({ queryKey }));

  for (const queryKey of LISTS) {
    client.setQueriesData({ queryKey }, (list: Pages | undefined) => withoutWord(list, change.word));
  }
  if (change.fromStatus && change.fromStatus !== change.status) {
    for (const queryKey of COUNTS) {
      client.setQueriesData(
        { queryKey },
        (counts: WordCounts | undefined) => counts && moved(counts, change),
      );
    }
  }
  return () => {
    for (const [queryKey, data] of before) client.setQueryData(queryKey, data);
  };
}

function withoutWord(data: Pages | undefined, word: string): Pages | undefined {
  if (!data?.pages) return data;
  const isOther = (item: { word: string }) => item.word !== word;
  if (data.pages.every(({ list }) => (list ?? []).every(isOther))) return data;
  const pages = data.pages.map((page) => ({
    ...page,
    list: (page.list ?? []).filter(isOther),
    total: Math.max(0, (page.total ?? 0) - 1),
  }));
  return { ...data, pages };
}

/**
 * What the server has deleted leaves its pages and their count at once. Without a lexicon it was one of the learner's
 * own words.
 */
export async function showDeletion(client: QueryClient, word: string, lexiconId?: number): Promise<void> {
  const place = lexiconId === undefined ? 0 : 1;
  const isWanted = ({ queryKey }: { queryKey: QueryKey }) =>
    lexiconId === undefined || queryKey[3] === lexiconId;
  const lists = { queryKey: LISTS[place], predicate: isWanted };
  const counts = { queryKey: COUNTS[place], predicate: isWanted };
  // An answer to an older question would bring the word back.
  await Promise.all([client.cancelQueries(lists), client.cancelQueries(counts)]);
  const statuses = new Set<WordStatus>();
  for (const [queryKey, before] of client.getQueriesData<Pages>(lists)) {
    const after = withoutWord(before, word);
    if (after === before) continue;
    client.setQueryData(queryKey, after);
    statuses.add(queryKey.at(-2) as WordStatus);
  }
  for (const status of statuses) {
    client.setQueriesData(
      counts,
      (all: WordCounts | undefined) => all && { ...all, [status]: Math.max(0, all[status] - 1) },
    );
  }
  refreshWordsAfterPause(client);
}

const moved = (counts: WordCounts, { status, fromStatus = status }: StatusChange): WordCounts => ({
  ...counts,
  [fromStatus]: Math.max(0, (counts[fromStatus] ?? 0) - 1),
  [status]: (counts[status] ?? 0) + 1,
});

const PAUSE_MS = 1000;

/**
 * For a change that lists and counts show already: they are fetched again once the learner pauses. Many words are
 * often changed in a row, and each answer would hold up the list that is being worked on.
 */
export function refreshWordsAfterPause(client: QueryClient): void {
  expireWords(client, "none");
  clearTimeout(refresh);
  refresh = setTimeout(refreshWords, PAUSE_MS, client);
}

/** Has every list and count on screen fetched again. Nobody waits for that. */
export const refreshWords = (client: QueryClient) => expireWords(client, "active");

/** Whatever is opened from now on asks by itself. */
function expireWords(client: QueryClient, refetchType: "active" | "none"): void {
  void client.invalidateQueries({ queryKey: queryKeys.words.all, refetchType });
  void client.invalidateQueries({ queryKey: queryKeys.lexicons.all, refetchType });
  // A chat marks the words that are being learned.
  void client.invalidateQueries({ queryKey: queryKeys.voice.learningWordSet(), refetchType });
  expireTexts(client);
}

/** Texts light up other words from now on. One that is open keeps its list of words itself. */
export const expireTexts = (client: QueryClient): void =>
  void client.invalidateQueries({
    queryKey: ["articles", "learningWords"],
    type: "inactive",
    refetchType: "none",
  });
