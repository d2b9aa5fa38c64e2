import type { ReactElement, Ref } from "react";
import { FlatList, type FlatListProps, StyleSheet, View } from "react-native";
import { useLoadMore } from "@/data/useLoadMore";
import { withoutRepeats } from "@/data/withoutRepeats";
import type { CreateActions } from "@/features/articles/writing/useArticleCreation";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { PullToRefresh } from "@/platform/touch/PullToRefresh";
import { useTheme } from "@/theme/ThemeProvider";
import { Spinner } from "@/ui/controls/Spinner";
import { EmptyState } from "@/ui/EmptyState";
import { ErrorState } from "@/ui/ErrorState";
import { ArticlesEmptyState } from "./ArticlesEmptyState";
import type { ArticleSummary } from "./api";
import { type ArticlesTabKey, EMPTY_TEXTS } from "./articleTabs";
import type { useArticleList } from "./queries";

interface ArticleListProps extends Pick<FlatListProps<ArticleSummary>, "onScroll" | "contentContainerStyle"> {
  ref: Ref<FlatList<ArticleSummary>>;
  tab: Exclude<ArticlesTabKey, "recommend">;
  query: ReturnType<typeof useArticleList>;
  header: ReactElement;
  /** At both sides of what stands under the header. */
  sideMargin: number;
  createActions: CreateActions;
  renderArticle: (article: ArticleSummary) => ReactElement;
}

/** The learner's own articles or favourites, a page at a time. */
export function ArticleList({
  ref,
  tab,
  query,
  header,
  sideMargin,
  createActions,
  renderArticle,
  ...list
}: ArticleListProps) {
  const { colors } = useTheme();
  const { isLoading, isFetching, isFetchingNextPage, hasNextPage, refetch } = query;
  const margin = { paddingHorizontal: sideMargin };
  const loadMore = useLoadMore(query);

  return (
    <FlatList
      {...list}
      ref={ref}
      data={withoutRepeats(query.data?.pages.flatMap((page) => page.list) ?? [])}
      keyExtractor={({ id }) => id}
      renderItem={({ item }) => <View style={[styles.item, margin]}>{renderArticle(item)}</View>}
      scrollEventThrottle={16}
      onEndReachedThreshold={0.4}
      onEndReached={loadMore}
      refreshControl={
        <PullToRefresh
          refreshing={isFetching && !isLoading && !isFetchingNextPage}
          onRefresh={refetch}
          color={colors.accent}
        />
      }
      ListHeaderComponent={header}
      ListEmptyComponent={
        isLoading ? null : (
          <View style={[styles.instead, margin]}>
            <InsteadOfArticles
              tab={tab}
              hasFailed={query.isLoadingError}
              onRetry={refetch}
              createActions={createActions}
            />
          </View>
        )
      }
      ListFooterComponent={
        // It keeps its height when a page fails to come: a list that shrinks reaches its end again, and asks again.
        hasNextPage ? <View style={styles.next}>{isFetchingNextPage ? <Spinner /> : null}</View> : null
      }
    />
  );
}

interface InsteadOfArticlesProps extends Pick<ArticleListProps, "tab" | "createActions"> {
  hasFailed: boolean;
  onRetry: () => void;
}

function InsteadOfArticles({ tab, hasFailed, onRetry, createActions }: InsteadOfArticlesProps) {
  const { t } = useMobileCoreI18n();
  if (hasFailed) {
    return <ErrorState title={t("core_load_failed")} retryLabel={t("core_retry")} onRetry={onRetry} />;
  }
  if (tab === "all") return <ArticlesEmptyState {...createActions} style={styles.instead} />;
  return <EmptyState title={t("articles_empty_title")} description={t(EMPTY_TEXTS[tab])} />;
}

const styles = StyleSheet.create({
  item: { paddingBottom: 12 },
  instead: { flexGrow: 1 },
  next: { height: 52, justifyContent: "center" },
});
