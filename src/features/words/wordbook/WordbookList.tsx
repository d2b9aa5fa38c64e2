/*
 * Shows wordbook entries in a virtualized list, as one column of cards or two columns of pills,
 * and asks for more as the end comes near. The entries and the state of their query come from
 * outside, while the handlers for single entries come from a hook and are spread onto each row.
 * Refreshing and enabling are passed to the owner. Without entries, a message takes the place of
 * the rows.
 */
import { FlatList, StyleSheet, View } from "react-native";
import { useLoadMore } from "@/data/useLoadMore";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { PullToRefresh } from "@/platform/touch/PullToRefresh";
import { useTheme } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { Spinner } from "@/ui/controls/Spinner";
import { OrvoPicture } from "@/ui/drawings/OrvoPicture";
import { EmptyState } from "@/ui/EmptyState";
import { ErrorState } from "@/ui/ErrorState";
import { useEntryActions } from "./useEntryActions";
import type { useWordbookWords } from "./useWordbookWords";
import { WordbookEntryRow } from "./WordbookEntryRow";

interface WordbookListProps {
  words: ReturnType<typeof useWordbookWords>;
  /** Nothing is known yet. */
  isLoading: boolean;
  /**
   * Has a visible effect only while there are no entries; rows that are already loaded stay on
   * screen.
   */
  hasFailed: boolean;
  isPillMode: boolean;
  isDetailedMode: boolean;
  editMode: boolean;
  sideMargin: number;
  bottomInset: number;
  /** The lexicon's words are there, but nobody learns them yet. */
  onEnableLearning?: () => void;
  onRefresh: () => void;
}

/** The words of one tab, a page at a time. */
export function WordbookList({
  words: { list, entries },
  isLoading,
  hasFailed,
  isPillMode,
  isDetailedMode,
  editMode,
  sideMargin,
  bottomInset,
  onEnableLearning,
  onRefresh,
}: WordbookListProps) {
  const { colors } = useTheme();
  const { t } = useMobileCoreI18n();
  const actions = useEntryActions(entries);
  const { isFetching, isFetchingNextPage, hasNextPage } = list;
  const loadMore = useLoadMore(list);

  // The order matters: loading shows nothing, a failure comes before the offer to start learning,
  // and the plain empty note is left for when neither applies.
  const instead = isLoading ? null : hasFailed ? (
    <ErrorState title={t("core_load_failed")} retryLabel={t("core_retry")} onRetry={onRefresh} />
  ) : onEnableLearning ? (
    <EmptyState
      icon={SummitPicture}
      title={t("core_wordbook_not_in_review")}
      actionLabel={t("daily_learning_sheet_confirm_enable")}
      onAction={onEnableLearning}
    />
  ) : (
    <EmptyState icon={CobwebPicture} title={t("wordbook_empty_dimension")} />
  );

  // The column style is left undefined for cards because FlatList rejects it on a single column.
  // The refresh indicator leaves out the first load and the fetching of a next page, which has its
  // own spinner in the footer.
  return (
    <FlatList
      data={entries}
      keyExtractor={({ key }) => key}
      numColumns={isPillMode ? 2 : 1}
      columnWrapperStyle={isPillMode ? styles.columns : undefined}
      renderItem={({ item }) => {
        const row = (
          <WordbookEntryRow
            item={item}
            isPillMode={isPillMode}
            isDetailedMode={isDetailedMode}
            editMode={editMode}
            {...actions}
          />
        );
        // With an odd number of pills the last one is alone in its row, and flex would stretch it
        // over the full width; the wrapper's limit of 50% prevents that.
        return isPillMode ? <View style={styles.half}>{row}</View> : row;
      }}
      initialNumToRender={12}
      maxToRenderPerBatch={10}
      windowSize={21}
      updateCellsBatchingPeriod={50}
      maintainVisibleContentPosition={{ minIndexForVisible: 0 }}
      onEndReachedThreshold={0.2}
      onEndReached={loadMore}
      refreshControl={
        <PullToRefresh
          refreshing={isFetching && !isLoading && !isFetchingNextPage}
          onRefresh={onRefresh}
          color={colors.accent}
        />
      }
      contentContainerStyle={[
        styles.content,
        { paddingHorizontal: sideMargin, paddingBottom: bottomInset + spacing.lg },
      ]}
      ListEmptyComponent={<View style={styles.instead}>{instead}</View>}
      ListFooterComponent={
        // It keeps its height when a page fails to come: a list that shrinks reaches its end again, and asks again.
        hasNextPage ? <View style={styles.next}>{isFetchingNextPage ? <Spinner /> : null}</View> : null
      }
    />
  );
}

/**
 * Defined outside the component so that they stay the same component types between renders;
 * created inside, they would be mounted anew each time.
 */
const CobwebPicture = () => <OrvoPicture name="cobweb" />;
const SummitPicture = () => <OrvoPicture name="summit" />;

const styles = StyleSheet.create({
  content: { flexGrow: 1, gap: 8, paddingTop: 4 },
  columns: { gap: 8 },
  half: { flex: 1, maxWidth: "50%" },
  instead: { flexGrow: 1 },
  next: { height: 52, justifyContent: "center" },
});
