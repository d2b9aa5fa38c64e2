import {
  type QueryClient,
  queryOptions,
  useInfiniteQuery,
  useMutation,
  usePrefetchQuery,
  useQuery,
  useQueryClient,
} from "@tanstack/react-query";
import { type RefObject, useEffect, useRef } from "react";
import { queryKeys } from "@/data/queryKeys";
import { useAuthenticatedQueryEnabled } from "@/data/useAuthenticatedQueryEnabled";
import {
  getCuratedFeed,
  getDailyRecommendFeed,
  getLocalizedTopics,
} from "@/features/articles/feeds/feedsApi";
import { getArticleLearningWords } from "@/features/words/api";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ArticleRef } from "@/services/articleRef";
import { useRefetchOnFocus } from "@/ui/useRefetchOnFocus";
import {
  type ArticleListType,
  addArticle,
  collectArticle,
  deleteArticle,
  getArticleForReader,
  getArticleList,
  getCollectedArticleIds,
  markArticleAsRead,
  uncollectArticle,
  updateArticle,
} from "./api";
import { showCollected, syncUpdatedArticleCache } from "./articleCache";
import { useArticleTranslationScope } from "./useArticleTranslation";

export const ARTICLE_PAGE_SIZE = 12;
export const ARTICLE_LIST_STALE_MS = 30_000;

const MINUTE = 60_000;

export const useArticleList = (type: ArticleListType) =>
  useInfiniteQuery({
    queryKey: queryKeys.articles.list(type),
    queryFn: ({ pageParam }) => getArticleList(type, { offset: pageParam, limit: ARTICLE_PAGE_SIZE }),
    initialPageParam: 0,
    getNextPageParam: ({ list, total }, pages) => {
      const loaded = pages.reduce((count, page) => count + page.list.length, 0);
      return loaded < total && list.length > 0 ? loaded : undefined;
    },
    staleTime: ARTICLE_LIST_STALE_MS,
  });

/** Kept apart for each learning space and support language, since the translation depends on them. */
export function useArticleReader(ref: ArticleRef, enabled = true) {
  const { space, locale } = useArticleTranslationScope();
  return useQuery({
    queryKey: [...queryKeys.articles.reader(ref), space, locale],
    queryFn: () => getArticleForReader(ref),
    staleTime: 5 * MINUTE,
    enabled: enabled && ref !== "",
  });
}

export const useCollectedArticleIds = () =>
  useQuery({
    queryKey: queryKeys.articles.collectedIds,
    queryFn: getCollectedArticleIds,
    staleTime: MINUTE,
  });

/** An article that was edited has other words, and a text that is no article on the server is known by nothing else. */
export const articleLearningWordsKey = (ref: ArticleRef, content: string) =>
  [...queryKeys.articles.learningWords(ref), content] as const;

export const useArticleLearningWords = (ref: ArticleRef, content: string) =>
  useQuery({
    queryKey: articleLearningWordsKey(ref, content),
    queryFn: () => getArticleLearningWords(content),
    staleTime: MINUTE,
    enabled: content !== "",
  });

export function useLocalizedTopicsQuery(locale?: string) {
  const { locale: interfaceLocale } = useMobileCoreI18n();
  const wanted = locale ?? interfaceLocale;
  return useQuery({
    queryKey: queryKeys.topics.list(wanted),
    queryFn: () => getLocalizedTopics(wanted),
    staleTime: 30 * MINUTE,
    enabled: useAuthenticatedQueryEnabled(),
  });
}

export const useCuratedFeedQuery = () =>
  useQuery({
    queryKey: queryKeys.curated.feed(),
    queryFn: getCuratedFeed,
    staleTime: MINUTE,
    enabled: useAuthenticatedQueryEnabled(),
  });

/** Fails when the new feed does not come. The recommendations of each day are out of date as well. */
export function useRefreshCuratedFeed() {
  const queryClient = useQueryClient();
  return () => {
    void queryClient.invalidateQueries({ queryKey: queryKeys.curated.all, refetchType: "none" });
    return queryClient.invalidateQueries({ queryKey: queryKeys.curated.feed() }, { throwOnError: true });
  };
}

/** The server names albums and writes headlines in the learner's languages: in others they come anew. */
export function useArticlesFollowLanguages() {
  const queryClient = useQueryClient();
  const { locale: interfaceLocale } = useMobileCoreI18n();
  const { locale: supportLocale, space } = useArticleTranslationScope();
  const languages = `${interfaceLocale} ${supportLocale} ${space}`;
  const known = useRef("");
  useEffect(() => {
    // The settings have not been read yet, or are gone with the session.
    if (!space) return;
    const isChanged = known.current !== "" && known.current !== languages;
    known.current = languages;
    if (!isChanged) return;
    void queryClient.invalidateQueries({ queryKey: queryKeys.curated.all });
    refreshArticles(queryClient);
  }, [space, languages, queryClient]);
}

const dailyRecommendQuery = (days: number, excludedIds?: RefObject<number[]>) =>
  queryOptions({
    queryKey: queryKeys.curated.recommendFeed(days),
    queryFn: () => getDailyRecommendFeed(days, excludedIds?.current),
    staleTime: MINUTE,
  });

/** Whoever changes `excludedIds` refetches. */
export const useDailyRecommendQuery = (days = 14, excludedIds?: RefObject<number[]>) =>
  useQuery({ ...dailyRecommendQuery(days, excludedIds), enabled: useAuthenticatedQueryEnabled() });

/** Asks for the recommendations while it is not known yet where they will stand. */
export const usePrefetchDailyRecommend = (days: number) => usePrefetchQuery(dailyRecommendQuery(days));

/** Nobody waits for the lists. */
function refreshArticles(queryClient: QueryClient): void {
  void queryClient.invalidateQueries({ queryKey: queryKeys.articles.all });
}

interface NewArticle {
  title: string;
  content: string;
  source: "manual" | "ai";
  /** For an article that may have been sent before the app was closed. */
  key?: string;
}

export function useAddArticleMutation() {
  const queryClient = useQueryClient();
  return useMutation({
    mutationFn: ({ title, content, source, key }: NewArticle) => addArticle(title, content, source, key),
    meta: { automaticError: true, reportingOperation: "add_article" },
    onSuccess: () => refreshArticles(queryClient),
  });
}

export function useUpdateArticleMutation() {
  const queryClient = useQueryClient();
  return useMutation({
    mutationFn: ({ id, title, content }: { id: ArticleRef; title: string; content: string }) =>
      updateArticle(id, title, content),
    meta: { automaticError: true, reportingOperation: "update_article" },
    onSuccess: async (_nothing, article) => {
      await syncUpdatedArticleCache(queryClient, article);
      refreshArticles(queryClient);
    },
  });
}

export function useDeleteArticleMutation() {
  const queryClient = useQueryClient();
  return useMutation({
    mutationFn: deleteArticle,
    meta: { automaticError: true, reportingOperation: "delete_article" },
    // Also after a failure: it may be gone already.
    onSettled: () => refreshArticles(queryClient),
  });
}

/** The reader tells with `tellFinished` that a text was read, which loses nothing when the server cannot hear of it. */
export function useMarkArticleAsReadMutation() {
  const queryClient = useQueryClient();
  return useMutation({
    mutationFn: (ref: ArticleRef) => markArticleAsRead(ref),
    meta: { automaticError: true, reportingOperation: "mark_article_as_read" },
    onSuccess: () => refreshArticles(queryClient),
  });
}

export const useCollectArticleMutation = () => useToggleCollectMutation(true);
export const useUncollectArticleMutation = () => useToggleCollectMutation(false);

/** The star turns at once, and back when the server refuses. */
function useToggleCollectMutation(collects: boolean) {
  const queryClient = useQueryClient();
  return useMutation({
    mutationFn: collects ? collectArticle : uncollectArticle,
    meta: {
      automaticError: true,
      reportingOperation: collects ? "article_collect" : "article_uncollect",
    },
    onMutate: (ref: ArticleRef) => showCollected(queryClient, ref, collects),
    onError: (_error, _ref, takeBack) => takeBack?.(),
    onSettled: () => refreshArticles(queryClient),
  });
}

/** The learner's favourites, and the way to change them. */
export function useFavorites() {
  const { data: refs = [], isStale, refetch } = useCollectedArticleIds();
  useRefetchOnFocus(refetch, true, isStale);
  const { mutate: collect } = useCollectArticleMutation();
  const { mutate: uncollect } = useUncollectArticleMutation();
  const isFavorite = (ref: ArticleRef) => refs.includes(ref);
  return {
    isFavorite,
    toggleFavorite: (ref: ArticleRef) => (isFavorite(ref) ? uncollect(ref) : collect(ref)),
  };
}

export type Favorites = ReturnType<typeof useFavorites>;
