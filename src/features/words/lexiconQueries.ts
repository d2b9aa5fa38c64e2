import { useInfiniteQuery, useMutation, useQuery, useQueryClient } from "@tanstack/react-query";
import { useLearningSpaceId } from "@/data/learningSpaceId";
import { queryKeys } from "@/data/queryKeys";
import { getLexiconGrowthTrend } from "@/features/progress/api";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { getWordList } from "./api";
import {
  getCheckinStatus,
  getLexicons,
  getLexiconWords,
  getLexiconWordsCount,
  getReviewOptions,
  getUserLexicons,
  updateUserLexicons,
} from "./lexiconApi";
import { MY_WORDBOOK_CODE } from "./lexiconKind";
import type { WordCounts, WordListPage, WordStatus } from "./types";
import { expireTexts } from "./wordCache";

const SECOND = 1000;
const MINUTE = 60 * SECOND;
const PAGE = 50;

export const useLexiconCatalog = () =>
  useQuery({
    queryKey: queryKeys.lexicons.catalog(useLearningSpaceId()),
    queryFn: getLexicons,
    staleTime: 5 * MINUTE,
    select: useOneName(),
  });

export const useUserLexicons = () =>
  useQuery({
    queryKey: queryKeys.lexicons.userConfigs(useLearningSpaceId()),
    queryFn: getUserLexicons,
    staleTime: MINUTE,
    select: useOneName(),
  });

/** The learner's own words are called the same on every screen, whatever the server calls them. */
function useOneName() {
  const { t } = useMobileCoreI18n();
  const own = t("core_my_wordbook");
  return <Lexicon extends { code: string; display_name: string }>(lexicons: Lexicon[]): Lexicon[] =>
    lexicons.map((lexicon) =>
      lexicon.code === MY_WORDBOOK_CODE ? { ...lexicon, display_name: own } : lexicon,
    );
}

export const useReviewOptions = () =>
  useQuery({
    queryKey: queryKeys.lexicons.reviewOptions(useLearningSpaceId()),
    queryFn: getReviewOptions,
    staleTime: 30 * SECOND,
  });

export const useCheckinStatus = () =>
  useQuery({
    queryKey: queryKeys.lexicons.checkinStatus(useLearningSpaceId()),
    queryFn: getCheckinStatus,
    staleTime: 30 * SECOND,
  });

type LexiconId = number | null | undefined;

export function useLexiconGrowthTrend(lexiconId: LexiconId, enabled = true) {
  const id = lexiconId ?? 0;
  return useQuery({
    queryKey: queryKeys.lexicons.growthTrend(id, useLearningSpaceId()),
    queryFn: () => getLexiconGrowthTrend(id),
    staleTime: 5 * MINUTE,
    enabled: enabled && id > 0,
  });
}

/** How many words of a wordbook stand where. */
export function useWordCounts(lexiconId: LexiconId, isMyWordbook: boolean, enabled = true) {
  const space = useLearningSpaceId();
  const id = lexiconId ?? 0;
  return useQuery({
    queryKey: isMyWordbook ? queryKeys.words.counts(space) : queryKeys.lexicons.wordCounts(id, space),
    queryFn: () => (isMyWordbook ? countMyWords() : countLexiconWords(id)),
    staleTime: MINUTE,
    enabled: enabled && lexiconId != null,
  });
}

async function countMyWords(): Promise<WordCounts> {
  const count = async (status: WordStatus) => (await getWordList(status, 0, 1)).total;
  const [learning, mastered, familiar] = await Promise.all([
    count("learning"),
    count("mastered"),
    count("familiar"),
  ]);
  return { learning, mastered, familiar, not_started: 0 };
}

async function countLexiconWords(lexiconId: number): Promise<WordCounts> {
  const [learning, mastered, familiar, not_started] = await Promise.all([
    getLexiconWordsCount(lexiconId, "learning"),
    getLexiconWordsCount(lexiconId, "mastered"),
    getLexiconWordsCount(lexiconId, "familiar"),
    getLexiconWordsCount(lexiconId, "not_started"),
  ]);
  return { learning, mastered, familiar, not_started };
}

/** Goes on where the loaded pages end, until they hold as many words as there are or nothing more comes. */
function nextOffset({ list, total }: WordListPage<unknown>, pages: WordListPage<unknown>[]) {
  const loaded = pages.reduce((count, page) => count + page.list.length, 0);
  return loaded < total && list.length > 0 ? loaded : undefined;
}

const PAGED = { initialPageParam: 0, getNextPageParam: nextOffset, staleTime: MINUTE };

/** The sort codes are those of `getWordList`. */
export const useMyWordList = (status: WordStatus, sortCode = 0, enabled = true) =>
  useInfiniteQuery({
    ...PAGED,
    queryKey: queryKeys.words.list(status, sortCode, useLearningSpaceId()),
    queryFn: ({ pageParam: offset }) => getWordList(status, offset, PAGE, sortCode),
    enabled,
  });

/** Sorted by "" newest, "date_asc", "difficulty_desc", "difficulty_asc", "alpha_asc" or "alpha_desc". */
export function useLexiconWordList(lexiconId: LexiconId, status: WordStatus, sort = "", enabled = true) {
  const id = lexiconId ?? 0;
  return useInfiniteQuery({
    ...PAGED,
    queryKey: queryKeys.lexicons.words(id, status, sort, useLearningSpaceId()),
    queryFn: ({ pageParam: offset }) => getLexiconWords(id, { status, offset, limit: PAGE, sort }),
    enabled: enabled && lexiconId != null,
  });
}

export function useUpdateUserLexiconsMutation() {
  const queryClient = useQueryClient();
  return useMutation({
    mutationFn: updateUserLexicons,
    meta: { automaticError: true, reportingOperation: "update_user_lexicons" },
    onSuccess() {
      void queryClient.invalidateQueries({ queryKey: queryKeys.lexicons.all });
      expireTexts(queryClient);
    },
  });
}
