/*
 * Lists the episodes of a show by season and reading status, under a header with progress and
 * choices, and opens a preview of an episode's words. Season, lexicon and status filter are local
 * state, while the word counts come from a query of their own, so the list can be drawn before
 * they arrive. The season narrows `shown`, which feeds the counts in the heading; the status
 * filter comes last and touches the rows alone.
 */
import { useState } from "react";
import { FlatList, ScrollView, StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { EpisodeVocabModal } from "@/features/stories/dramaReading/words/EpisodeVocabModal";
import { resolveLexicon } from "@/features/stories/dramaReading/words/useEpisodeWords";
import { LIST_PACE } from "@/features/stories/shows/listPace";
import { SeasonDropdown } from "@/features/stories/shows/SeasonDropdown";
import { ShowPicture } from "@/features/stories/shows/ShowPicture";
import { resolveSeasons } from "@/features/stories/shows/seasons";
import type { MessageKey } from "@/i18n/messages";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useSideMargin } from "@/theme/deviceClass";
import { spacing } from "@/theme/tokens";
import { ProgressBar } from "@/ui/controls/ProgressBar";
import { Text } from "@/ui/controls/Text";
import { EmptyState } from "@/ui/EmptyState";
import { ErrorState } from "@/ui/ErrorState";
import type { ReadingEpisodeStub, ReadingShow } from "./api";
import { EpisodeCard } from "./EpisodeCard";
import { LexiconDropdown } from "./LexiconDropdown";
import { useShowVocabulary } from "./queries";
import { StatusFilterChip } from "./StatusFilterChip";
import { readShare } from "./shows";

/**
 * Apart from `all`, the values are those of an episode's own status, so the two can be compared
 * directly.
 */
type StatusFilter = "all" | ReadingEpisodeStub["status"];

/**
 * The chips appear in this order. The type does not demand completeness, so a new status needs a
 * pair here to get its chip.
 */
const STATUS_FILTERS: [StatusFilter, MessageKey][] = [
  ["all", "drama_category_all"],
  ["reading", "drama_episode_reading"],
  ["unread", "drama_not_started"],
  ["read", "drama_finished"],
];

interface EpisodesViewProps {
  show: ReadingShow;
  /**
   * Wins over the episodes: the error is shown even if the show has some.
   */
  hasFailed: boolean;
  onRetry: () => void;
  onOpen: (episode: ReadingEpisodeStub) => void;
}

/** The episodes of a show, with what each has to teach. */
export function EpisodesView({ show, hasFailed, onRetry, onOpen }: EpisodesViewProps) {
  const { t, locale } = useMobileCoreI18n();
  const { bottom } = useSafeAreaInsets();
  const sideMargin = useSideMargin();
  // Null until a season is picked. What is displayed is the `season` that `resolveSeasons` gives
  // back, not this value.
  const [chosenSeason, setChosenSeason] = useState<number | null>(null);
  const [chosenLexicon, setChosenLexicon] = useState("");
  const [statusFilter, setStatusFilter] = useState<StatusFilter>("all");
  // Kept apart from the visibility so that the modal still has its episode while it closes:
  // `onClose` hides it, and `onDismiss` then unmounts it.
  const [previewed, setPreviewed] = useState<ReadingEpisodeStub | null>(null);
  const [isPreviewOpen, setIsPreviewOpen] = useState(false);
  const { data: overview } = useShowVocabulary(show.id, locale);

  const lexicons = overview?.lexicons ?? [];
  // Resolved anew on each render, because the lexicons arrive later than the first one and the
  // choice has to be matched with what is there.
  const lexicon = resolveLexicon(lexicons, chosenLexicon);
  // Gives 0 while the counts are loading, or when the lexicon or the episode has none; the card
  // then leaves out its chip.
  const newWordsIn = ({ id }: ReadingEpisodeStub) => overview?.counts[lexicon]?.[id] ?? 0;
  const { seasons, season, hasSeveral, shown } = resolveSeasons(show.episodes, chosenSeason);
  // Sums the season before the status filter: episodes with 3, 0 and 5 new words give 8, whichever
  // status is chosen.
  const newWords = shown.reduce((sum, episode) => sum + newWordsIn(episode), 0);

  // These returns must stay below the hooks, whose order may not change between renders. Failure
  // is checked first, so that a failed load with no episodes offers a retry instead of claiming
  // there are none.
  if (hasFailed) {
    return <ErrorState title={t("drama_load_error")} retryLabel={t("drama_retry")} onRetry={onRetry} />;
  }
  if (show.episodes.length === 0) return <EmptyState title={t("drama_no_episodes")} />;

  // An element, not a component defined in here: that would be a new type on each render, and the
  // list would remount it and lose the scroll position of the chips. The row of chips undoes the
  // list's side margin and puts it back inside its content, so chips scroll to the screen's edge
  // but start in line with the cards.
  const header = (
    <View style={styles.top}>
      {show.totalPages > 0 ? <ShowProgress show={show} /> : null}
      {hasSeveral || lexicons.length > 1 ? (
        <View style={styles.selects}>
          {hasSeveral ? (
            <View style={styles.select}>
              <SeasonDropdown seasons={seasons} season={season} onSelect={setChosenSeason} />
            </View>
          ) : null}
          {lexicons.length > 1 ? (
            <View style={styles.select}>
              <LexiconDropdown
                lexicons={lexicons}
                lexicon={lexicon}
                onSelect={setChosenLexicon}
                showsCounts
              />
            </View>
          ) : null}
        </View>
      ) : null}
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        style={{ marginHorizontal: -sideMargin }}
        contentContainerStyle={[styles.filters, { paddingHorizontal: sideMargin }]}
      >
        {STATUS_FILTERS.map(([filter, label]) => (
          <StatusFilterChip
            key={filter}
            label={t(label)}
            isChosen={filter === statusFilter}
            onPress={() => setStatusFilter(filter)}
          />
        ))}
      </ScrollView>
      <View style={styles.heading}>
        <Text weight="bold" accessibilityRole="header" style={styles.count}>
          {show.kind === "tv_show"
            ? t("drama_season_episodes", { n: season, count: shown.length })
            : t("drama_meta_book", { count: shown.length })}
        </Text>
        {newWords > 0 ? (
          <Text size="sm" color="textSecondary">
            {t("drama_season_new_words", { count: newWords })}
          </Text>
        ) : null}
      </View>
    </View>
  );

  // The empty state inside the list covers a filter that matches nothing. The header stays above
  // it, so another filter can be chosen.
  return (
    <>
      <FlatList
        {...LIST_PACE}
        data={shown.filter(({ status }) => statusFilter === "all" || status === statusFilter)}
        keyExtractor={({ id }) => id}
        renderItem={({ item }) => (
          <EpisodeCard
            episode={item}
            wordCount={newWordsIn(item)}
            onPress={() => onOpen(item)}
            onPreview={() => {
              // Both updates land in one render, so the modal mounts with its episode and already
              // visible.
              setPreviewed(item);
              setIsPreviewOpen(true);
            }}
          />
        )}
        ListHeaderComponent={header}
        ListEmptyComponent={<EmptyState title={t("drama_no_episodes")} />}
        contentContainerStyle={[
          styles.list,
          { paddingHorizontal: sideMargin, paddingBottom: bottom + spacing.lg },
        ]}
      />
      {previewed ? (
        <EpisodeVocabModal
          key={previewed.id}
          episode={previewed}
          show={show}
          locale={locale}
          initialLexicon={lexicon}
          visible={isPreviewOpen}
          onClose={() => setIsPreviewOpen(false)}
          onDismiss={() => setPreviewed(null)}
        />
      ) : null}
    </>
  );
}

/**
 * Counts over all seasons, not just the one on view. The count also replaces `readUnits` for the
 * bar, so text and bar go by the same number.
 */
function ShowProgress({ show }: { show: ReadingShow }) {
  const { t } = useMobileCoreI18n();
  // The episodes are asked for anew after reading, the show is not.
  const read = show.episodes.filter(({ status }) => status === "read").length;
  return (
    <View style={styles.progress}>
      <View aria-hidden>
        <ShowPicture id={show.id} kind={show.kind} size={44} />
      </View>
      <View style={styles.read}>
        <Text size="sm" color="textSecondary">
          {t("drama_read_units", { read, total: show.totalUnits })}
        </Text>
        <ProgressBar percent={readShare({ ...show, readUnits: read })} trackColor="border" />
      </View>
    </View>
  );
}

/**
 * `flexGrow` on the list lets short content fill the height, which gives the empty state room. On
 * `count` it pushes the new words to the end of the row.
 */
const styles = StyleSheet.create({
  list: { flexGrow: 1, gap: 10, paddingTop: 14 },
  top: { gap: 12 },
  progress: { flexDirection: "row", alignItems: "center", gap: 12 },
  read: { flex: 1, gap: 8 },
  selects: { flexDirection: "row", gap: 10 },
  select: { flex: 1 },
  filters: { gap: 8, paddingVertical: 2 },
  heading: { flexDirection: "row", flexWrap: "wrap", alignItems: "baseline", columnGap: 12, marginTop: 6 },
  count: { flexGrow: 1, fontSize: 17 },
});
