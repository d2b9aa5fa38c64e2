/*
 * Shows the learner the shows to choose from, with tabs that filter them. It holds no state: the
 * shows, the filter and the loading all come in as props, and the choices go back out through
 * callbacks. Loading, failure and an empty catalogue each replace the whole list, and are ruled
 * out in turn before it is built.
 */
import { FlatList, StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { LIST_PACE } from "@/features/stories/shows/listPace";
import { ShowTabs } from "@/features/stories/shows/ShowTabs";
import { ALL_SHOWS, type ShowCategory } from "@/features/stories/shows/showBrowser";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useSideMargin } from "@/theme/deviceClass";
import { spacing } from "@/theme/tokens";
import { Spinner } from "@/ui/controls/Spinner";
import { Text } from "@/ui/controls/Text";
import { EmptyState } from "@/ui/EmptyState";
import { ErrorState } from "@/ui/ErrorState";
import type { SpeakingShow } from "./api";
import { ShowCard } from "./ShowCard";
import { filterShows, PRACTICING_SHOWS } from "./shows";

interface ShowsStepProps {
  /**
   * Null until there is something to show; an empty array means loaded, with no shows in it.
   */
  shows: SpeakingShow[] | null;
  categories: ShowCategory[];
  haveShowsFailed: boolean;
  /**
   * The key of the chosen tab: ALL_SHOWS, PRACTICING_SHOWS or the kind of a category.
   */
  filter: string;
  setFilter: (filter: string) => void;
  loadShows: () => void;
  openShow: (show: SpeakingShow) => void;
}

export function ShowsStep({
  shows,
  categories,
  haveShowsFailed,
  filter,
  setFilter,
  loadShows,
  openShow,
}: ShowsStepProps) {
  const { t } = useMobileCoreI18n();
  const { bottom } = useSafeAreaInsets();
  const sideMargin = useSideMargin();

  if (!shows) {
    return (
      <View style={styles.loading}>
        <Spinner size="large" />
        <Text color="textSecondary">{t("speaking_loading")}</Text>
      </View>
    );
  }
  if (haveShowsFailed) {
    return (
      <ErrorState title={t("speaking_load_failed")} retryLabel={t("speaking_retry")} onRetry={loadShows} />
    );
  }
  // No shows at all, so tabs would be of no use. A filter that matches nothing is handled by the
  // list's own empty state, which keeps the tabs in reach so that the learner can pick another.
  if (shows.length === 0) {
    return <EmptyState title={t("speaking_no_shows")} description={t("speaking_no_shows_sub")} />;
  }
  // Each key is handed to setFilter as it is and comes back as the filter, so a category's kind
  // must differ from the two fixed keys. Two categories make four tabs, with the fixed ones first
  // and last.
  const tabs = [
    { key: ALL_SHOWS, label: t("speaking_filter_all") },
    ...categories.map(({ kind, label }) => ({ key: kind, label })),
    { key: PRACTICING_SHOWS, label: t("speaking_filter_practicing") },
  ];
  // The side margin is put on each card and on the title instead of on the whole list, so the tabs
  // can use the full width and apply the margin themselves. The title and tabs are the list's
  // header and scroll away with it.
  return (
    <FlatList
      {...LIST_PACE}
      data={filterShows(shows, filter)}
      keyExtractor={({ id }) => id}
      renderItem={({ item }) => (
        <View style={{ marginHorizontal: sideMargin }}>
          <ShowCard show={item} categories={categories} onPress={() => openShow(item)} />
        </View>
      )}
      ListHeaderComponent={
        <View style={styles.top}>
          <Text size="lg" weight="bold" accessibilityRole="header" style={{ marginHorizontal: sideMargin }}>
            {t("speaking_choose_title")}
          </Text>
          <ShowTabs tabs={tabs} selected={filter} onSelect={setFilter} sideMargin={sideMargin} />
        </View>
      }
      ListEmptyComponent={
        <EmptyState
          title={t("speaking_filter_empty")}
          description={t(
            filter === PRACTICING_SHOWS ? "speaking_filter_practicing_hint" : "speaking_filter_empty_sub",
          )}
        />
      }
      contentContainerStyle={[styles.list, { paddingBottom: bottom + spacing.lg }]}
    />
  );
}

/**
 * The list content grows to at least the height of the screen, which gives the empty state room
 * when no card is shown.
 */
const styles = StyleSheet.create({
  loading: { flex: 1, alignItems: "center", justifyContent: "center", gap: 12 },
  list: { flexGrow: 1, gap: 12 },
  top: { gap: 12, paddingTop: spacing.md },
});
