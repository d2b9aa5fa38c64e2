/*
 * Holds the wordbook screen together: it keeps the chosen tab, sort and view modes and hands them
 * to the header, the tabs, the list and the sheets. The lexicon selection comes first, since it
 * decides which tabs exist and which words are fetched. Tab and sort then go with it into the
 * words hook, whose counts feed the tabs and whose entries feed the list. Children report back
 * through callbacks that set state here, so a change runs through the whole chain again on the
 * next render.
 */
import { useNavigation } from "@react-navigation/native";
import ArrowUpDown from "lucide-react-native/icons/arrow-up-down";
import { useLayoutEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import type { WordStatus } from "@/features/words/types";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { LAYOUT_MAX_WIDTHS, useDeviceClass } from "@/theme/deviceClass";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { SCREEN_PADDING_H, spacing } from "@/theme/tokens";
import { Spinner } from "@/ui/controls/Spinner";
import { Screen } from "@/ui/Screen";
import { LexiconSelector } from "./LexiconSelector";
import { MetricLegend } from "./MetricLegend";
import { SideButton } from "./SideButton";
import { useLexiconSelection } from "./useLexiconSelection";
import { useWordbookWords } from "./useWordbookWords";
import { WordbookHeaderButtons } from "./WordbookHeaderButtons";
import { WordbookList } from "./WordbookList";
import { type WordbookMetric, WordbookMetricSheet } from "./WordbookMetricSheet";
import { WordbookSortSheet } from "./WordbookSortSheet";
import { WordbookTabs } from "./WordbookTabs";
import { effectiveSort, type WordbookSortKey } from "./wordbookSort";

/**
 * The tabs that each lexicon has. "not_started" is added at the end only for lexicons that use a
 * lexicon word list.
 */
const TABS: WordStatus[] = ["learning", "mastered", "familiar"];

/** The words of the lexicon that the learner works in, by how well they are known. */
export function WordbookScreen() {
  const styles = useThemedStyles(createStyles);
  const { t } = useMobileCoreI18n();
  const { setOptions } = useNavigation();
  const { width } = useDeviceClass();
  const { bottom } = useSafeAreaInsets();

  const [tab, setTab] = useState<WordStatus>("learning");
  // What the learner picked, kept apart from the sort in use. Switching tabs does not overwrite
  // it, so it still counts on returning to a tab.
  const [chosenSort, setChosenSort] = useState<WordbookSortKey>("newest");
  const [isDetailedMode, setIsDetailedMode] = useState(false);
  const [editMode, setEditMode] = useState(false);
  const [isSorting, setIsSorting] = useState(false);
  const [isEnabling, setIsEnabling] = useState(false);
  // Separate from the open flag: closing the sheet leaves the metric alone, so its content does
  // not switch as it goes away.
  const [metric, setMetric] = useState<WordbookMetric>("difficulty");
  const [isExplaining, setIsExplaining] = useState(false);

  const selection = useLexiconSelection();
  const { active, context, usesLexiconWordList } = selection;
  // The learner's own words have all been started.
  if (tab === "not_started" && !usesLexiconWordList) setTab("learning");
  // When the tab was just reset above, this pass still runs on with the old tab. React then throws
  // its output away and renders again before the children, so there must be no early return ahead
  // of the hooks below.
  const sort = effectiveSort(chosenSort, tab);
  const words = useWordbookWords(selection, tab, sort);
  const { counts, list, entries } = words;

  // Refetches counts and list together, so that the numbers on the tabs keep up with the rows.
  // Without an active lexicon it does nothing.
  function refreshWords() {
    if (!active) return;
    void counts.refetch();
    void list.refetch();
  }
  // The selection is refreshed even when no lexicon is active, a case in which refreshWords alone
  // would return at once.
  function handleRefresh() {
    selection.refresh();
    refreshWords();
  }

  // The header lies outside this component's tree, so its buttons are set through navigation
  // options. Their handlers close over the two modes, which is why both are dependencies: with
  // stale ones, a second press would set the same value again. The layout effect applies them
  // before the screen is painted.
  useLayoutEffect(() => {
    setOptions({
      headerRight: () => (
        <WordbookHeaderButtons
          editMode={editMode}
          isDetailedMode={isDetailedMode}
          onToggleEdit={() => setEditMode(!editMode)}
          onToggleDetails={() => setIsDetailedMode(!isDetailedMode)}
        />
      ),
    });
  }, [setOptions, editMode, isDetailedMode]);

  // Covers the selection and the list but not the counts, so the tabs may still show zeros once
  // the overlay is gone.
  const isLoading = selection.isLoading || list.isLoading;
  // Pills have neither legend nor metrics. This flag, the tab, the sort and the lexicon make up
  // the list's key, so changing one of them mounts a fresh list with no state carried over.
  const isPillMode = tab === "familiar" || tab === "not_started";
  // The list gets its enable action only if all four hold. The strict comparison with false keeps
  // a missing lexicon from counting as switched off, and missing counts are taken as 0, so the
  // offer waits for the data.
  const isWaitingForLearner =
    context.isPlatformLexicon &&
    tab === "learning" &&
    active?.review_enabled === false &&
    (counts.data?.not_started ?? 0) > 0;
  // Centres the content on wide screens. If the window is 200 wider than the generic maximum, each
  // side gets 100 plus the normal padding; in a narrower window the second term drops below the
  // padding and the padding wins.
  const sideMargin = Math.max(SCREEN_PADDING_H, (width - LAYOUT_MAX_WIDTHS.generic) / 2 + SCREEN_PADDING_H);

  return (
    <Screen
      bleed={["bottom"]}
      overlay={
        isLoading ? (
          <View style={styles.loading}>
            <Spinner size="large" />
          </View>
        ) : null
      }
    >
      <View style={[styles.top, { paddingHorizontal: sideMargin }]}>
        <LexiconSelector
          selection={selection}
          isEnabling={isEnabling}
          onEnablingEnd={() => setIsEnabling(false)}
          refreshWords={refreshWords}
        />
        <View style={styles.row}>
          <WordbookTabs
            tabs={usesLexiconWordList ? [...TABS, "not_started"] : TABS}
            current={tab}
            counts={counts.data}
            onSelect={setTab}
          />
          {tab === "not_started" ? null : (
            <SideButton
              icon={ArrowUpDown}
              label={t("wordbook_sort_title")}
              onPress={() => setIsSorting(true)}
            />
          )}
        </View>
        {!isPillMode && !isDetailedMode && entries.length > 0 ? (
          <MetricLegend
            onExplain={(one) => {
              setMetric(one);
              setIsExplaining(true);
            }}
          />
        ) : null}
      </View>
      <WordbookList
        key={`${isPillMode} ${tab} ${sort} ${context.lexiconId}`}
        words={words}
        isLoading={isLoading}
        hasFailed={selection.hasFailed || list.isLoadingError}
        isPillMode={isPillMode}
        isDetailedMode={isDetailedMode}
        editMode={editMode}
        sideMargin={sideMargin}
        bottomInset={bottom}
        onEnableLearning={isWaitingForLearner ? () => setIsEnabling(true) : undefined}
        onRefresh={handleRefresh}
      />
      <WordbookSortSheet
        visible={isSorting}
        tab={tab}
        current={sort}
        onSelect={setChosenSort}
        onClose={() => setIsSorting(false)}
      />
      <WordbookMetricSheet visible={isExplaining} metric={metric} onClose={() => setIsExplaining(false)} />
    </Screen>
  );
}

/**
 * The overlay colour appends "80" as the alpha byte, 128 of 255 or about half opaque, which works
 * only while the background is written as #RRGGBB.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    top: { gap: 12, paddingTop: spacing.md, paddingBottom: 8 },
    row: { flexDirection: "row", gap: 10 },
    loading: {
      ...StyleSheet.absoluteFill,
      alignItems: "center",
      justifyContent: "center",
      backgroundColor: `${colors.background}80`,
    },
  });
