/*
 * Gathers what the review home shows into one object. Three wordbook queries are merged into
 * options, and one of them becomes the current wordbook: the one picked here, or else the
 * preferred one. Its id then steers the queries for the day, counts, growth and example settings.
 * Picking another wordbook changes that id, and the rest follows on the next render.
 */
import { useEffect, useRef, useState } from "react";
import { useCachedSettings } from "@/data/useCachedSettings";
import { useTodayQuery } from "@/features/progress/queries";
import { useActiveLexiconStore } from "@/features/words/activeLexicon";
import { MY_WORDBOOK_CODE } from "@/features/words/lexiconKind";
import {
  useLexiconCatalog,
  useLexiconGrowthTrend,
  useReviewOptions,
  useUserLexicons,
  useWordCounts,
} from "@/features/words/lexiconQueries";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useTheme } from "@/theme/ThemeProvider";
import { useRefetchOnFocus } from "@/ui/useRefetchOnFocus";
import {
  buildActiveLexiconFromReviewOption,
  coverColor,
  displayName,
  homeOptions,
  type ReviewHomeOption,
  resolvePreferredReviewLexicon,
  sheetEntries,
  shelfLexicons,
} from "./homeOptions";
import { useReviewExamplePrefs } from "./queries";
import { wordsToday } from "./startLadder";

/** The learner's wordbooks, and how the one in use stands today. */
export function useReviewHome() {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const active = useActiveLexiconStore();
  // Holds the choice made on this screen, which goes before the stored active wordbook. It starts
  // undefined, so the first choice falls to `resolvePreferredReviewLexicon`.
  const [selectedId, setSelectedId] = useState<number>();

  const reviewed = useReviewOptions();
  const own = useUserLexicons();
  const catalog = useLexiconCatalog();
  useRefetchOnFocus(reviewed.refetch);
  useRefetchOnFocus(own.refetch);
  useRefetchOnFocus(catalog.refetch);
  useMissingOptions(reviewed, own.data?.length ?? 0);

  const lexicons = { reviewed: reviewed.data, own: own.data ?? [], catalog: catalog.data ?? [] };
  const options = homeOptions(lexicons, colors.accent);
  // An id that is no longer among the options finds nothing here, and the preferred wordbook takes
  // its place.
  const current =
    options.find(({ lexicon_id }) => lexicon_id === selectedId) ??
    resolvePreferredReviewLexicon(options, active);
  const id = current?.lexicon_id;
  const day = wordsToday(current);

  const wordsOfToday = useTodayQuery().data?.tasks.find(({ type }) => type === "lexicon");
  // A completed task leaves no id, so `next` proposes nothing. With an open task for wordbook 9
  // while 7 is current, `next` is the option 9; once 9 is current, it is undefined.
  const openId = wordsOfToday?.completed ? undefined : wordsOfToday?.lexiconId;

  // Counts and trend are held back until there is a current wordbook and its day is no longer
  // pending, because `day.isMine` goes into the counts query.
  const isEnrolled = current !== undefined && !day.isPending;
  const counts = useWordCounts(id, day.isMine, isEnrolled);
  const trend = useLexiconGrowthTrend(id, isEnrolled);

  const { reviewFrontCard, reviewAutoPlay = true, reviewSetupSeen = false } = useCachedSettings();
  const frontCard = reviewFrontCard === "word" ? ("word" as const) : ("example" as const);
  // With `||` an id of 0 is passed over just as undefined is; if the active wordbook has none
  // either, the result is null.
  const setupLexiconId = id || active.lexiconId || null;
  const exampleMode = useReviewExamplePrefs(setupLexiconId, frontCard === "example").data?.mode;
  // Until the next wordbook's is known, and where it cannot be known, it stays.
  const [lastExampleMode, setLastExampleMode] = useState(exampleMode);
  // Setting state while rendering makes React render again at once. The comparison ends that after
  // one round, and the check for undefined keeps the last known mode while another is loading.
  if (exampleMode !== undefined && exampleMode !== lastExampleMode) setLastExampleMode(exampleMode);

  // Writes both the local choice and the shared store. `selectForSession` sets the local one alone
  // and leaves the active wordbook as it was.
  function selectReviewOption(option: ReviewHomeOption) {
    setSelectedId(option.lexicon_id);
    active.setActiveLexicon(buildActiveLexiconFromReviewOption(option));
  }

  const shelf = shelfLexicons(options, lexicons, t);
  const ofActive = { code: active.lexiconCode, name: active.lexiconName, color: active.color };
  return {
    options,
    current,
    /** Another wordbook that the day still asks for. */
    next: options.find(({ lexicon_id }) => lexicon_id === openId && lexicon_id !== id),
    day,
    selectReviewOption,
    selectForSession: setSelectedId,
    name: current
      ? displayName(current, t)
      : t(active.lexiconCode === MY_WORDBOOK_CODE ? "core_my_wordbook" : "core_loading"),
    color: coverColor(current ?? ofActive),
    shelf,
    onCover: shelf.find((one) => (current ? one.lexiconId === id : one.code === active.lexiconCode)),
    entries: sheetEntries(options, lexicons, id, t),
    hasWords: lexicons.catalog.some((one) => one.id === id && one.word_count > 0),
    isLoading: reviewed.isLoading && !current,
    hasFailed: reviewed.isLoadingError,
    refetchOptions: reviewed.refetch,
    counts,
    trend,
    settings: {
      frontCard,
      autoPlay: reviewAutoPlay,
      isSetupSeen: reviewSetupSeen,
      lexiconId: setupLexiconId,
      isCorpusFirst: lastExampleMode === "corpus_first",
    },
  };
}

/** Somebody with wordbooks but nothing to review may have been enrolled a moment ago: that is asked once more. */
function useMissingOptions(
  { data = [], isLoading, refetch }: ReturnType<typeof useReviewOptions>,
  ownLexicons: number,
) {
  // A ref outlives renders without causing one. It is set before the refetch, so an answer that is
  // empty again does not ask a third time; a new mount starts afresh.
  const hasAsked = useRef(false);
  // `data` falls back to an empty list, so a query that has ended without data counts as missing
  // too, not just one that answered with nothing.
  const isMissing = ownLexicons > 0 && !isLoading && data.length === 0;
  useEffect(() => {
    if (!isMissing || hasAsked.current) return;
    hasAsked.current = true;
    void refetch();
  }, [isMissing, refetch]);
}
