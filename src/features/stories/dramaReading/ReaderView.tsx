import { useNavigation } from "@react-navigation/native";
import CircleCheck from "lucide-react-native/icons/circle-check";
import { useLayoutEffect, useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { useCardRoom } from "@/features/articles/reading/words/useCardRoom";
import { LookupCard } from "@/features/stories/dramaReading/words/LookupCard";
import { PageWordsSheet } from "@/features/stories/dramaReading/words/PageWordsSheet";
import { useEpisodeWords } from "@/features/stories/dramaReading/words/useEpisodeWords";
import { useLookup } from "@/features/stories/dramaReading/words/useLookup";
import { vocabularyOf, wordsOnPage } from "@/features/stories/dramaReading/words/vocabulary";
import type { AppLocale } from "@/i18n/locales";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { ArrowWalk } from "@/platform/touch/ArrowWalk";
import { LAYOUT_MAX_WIDTHS, useSideMargin } from "@/theme/deviceClass";
import { useTheme } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";
import { EmptyState } from "@/ui/EmptyState";
import { Lifted } from "@/ui/moving/Lifted";
import { useLatest } from "@/ui/useLatest";
import type { OpenReadingEpisode, ReadingShow } from "./api";
import { DialogueLineRow, ProseParaRow } from "./LineRows";
import { linesOf } from "./lines";
import { PageDock } from "./PageDock";
import { pageCountOf, perPageFor } from "./pages";
import type { PlaceState } from "./places";
import { ReaderToolbar } from "./ReaderToolbar";
import type { WordTap } from "./TokenizedText";
import { usePagePlayer } from "./usePagePlayer";
import { useSavedPlace } from "./useSavedPlace";

interface ReaderViewProps {
  episode: OpenReadingEpisode;
  show: ReadingShow | null;
  locale: AppLocale;
  /** The learner has come to a page, or to the end. */
  onPlace: (state: PlaceState, firstLine: number) => void;
}

const DOCK_ROOM = 88;
/** More than any has, so that a number names each token of a page. */
const TOKENS_A_LINE = 10_000;

/** An episode, page by page, from where the learner left it. */
export function ReaderView({ episode, show, locale, onPlace }: ReaderViewProps) {
  const { t } = useMobileCoreI18n();
  const { bottom } = useSafeAreaInsets();
  const sideMargin = useSideMargin(LAYOUT_MAX_WIDTHS.reading);

  const perPage = perPageFor(episode.format);
  const lines = linesOf(episode);
  const pageCount = pageCountOf(episode.format, lines.length);
  const [askedPage, setAskedPage] = useState(() =>
    Math.max(0, Math.floor((episode.lastLineIndex ?? 0) / perPage)),
  );
  const page = Math.min(askedPage, pageCount - 1);
  const firstLine = page * perPage;
  const isLastPage = page === pageCount - 1;
  const pageLines = lines.slice(firstLine, firstLine + perPage);
  const pageTexts = pageLines.map(({ text }) => text);
  useSavedPlace({ firstLine, isLastPage, hasLines: lines.length > 0, onPlace });
  useFinishedMark(isLastPage && lines.length > 0);

  const [wantsTranslations, setWantsTranslations] = useState(true);
  // Not every language has them.
  const isTranslated = lines.some(({ translation }) => translation);
  const showsTranslations = isTranslated && wantsTranslations;
  const [showsDefinitions, setShowsDefinitions] = useState(true);
  const [isWordListOpen, setIsWordListOpen] = useState(false);
  const { lexicons, lexicon, setLexicon, words, hasFailed, retry } = useEpisodeWords(episode.id, locale);
  const vocabulary = vocabularyOf(words ?? episode.vocab);
  const pageWords = wordsOnPage(vocabulary, pageTexts);
  const place = { show, episode };
  const lookup = useLookup(place);
  const room = useCardRoom(lookup.entry !== null);
  const litLine = usePagePlayer(pageTexts);

  const onWord = useLatest<WordTap>((word, line, token, touch) => {
    room.touch({ text: token }, touch);
    void lookup.lookUp(word, line, vocabulary);
  });

  if (lines.length === 0) return <EmptyState mood="dazed" title={t("drama_no_content")} />;
  const LineRow = episode.format === "prose" ? ProseParaRow : DialogueLineRow;
  return (
    <View style={styles.reader}>
      <View style={{ paddingHorizontal: sideMargin }}>
        <ReaderToolbar
          hasNewWords={pageWords.length > 0}
          lexicons={lexicons}
          lexicon={lexicon}
          onLexicon={(code) => {
            setLexicon(code);
            lookup.close();
          }}
          showsDefinitions={showsDefinitions}
          onDefinitions={setShowsDefinitions}
          showsTranslations={showsTranslations}
          onTranslations={isTranslated ? setWantsTranslations : undefined}
        />
      </View>
      <ScrollView
        // A page begins at its top.
        key={page}
        contentContainerStyle={{
          paddingHorizontal: sideMargin,
          paddingBottom: DOCK_ROOM + Math.max(bottom, 8),
        }}
      >
        <Lifted by={room.lift}>
          <Text size="xl" weight="bold" accessibilityRole="header" numberOfLines={2} style={styles.title}>
            <Text size="xl" weight="bold" color="accentDark">{`${episode.code} `}</Text>
            {episode.title}
          </Text>
          <ArrowWalk>
            <View style={styles.lines}>
              {pageLines.map((line, index) => {
                const firstToken = index * TOKENS_A_LINE;
                const isOpen = Math.floor(room.openToken.text / TOKENS_A_LINE) === index;
                return (
                  <LineRow
                    // biome-ignore lint/suspicious/noArrayIndexKey: a line has no identity but its place
                    key={firstLine + index}
                    line={line}
                    showsTranslation={showsTranslations}
                    vocabulary={vocabulary}
                    firstToken={firstToken}
                    openToken={isOpen ? room.openToken.text : -1}
                    isLit={index === litLine}
                    onWord={onWord}
                  />
                );
              })}
            </View>
          </ArrowWalk>
        </Lifted>
      </ScrollView>
      <PageDock
        page={page}
        pageCount={pageCount}
        wordCount={pageWords.length}
        onTurn={(next) => {
          setAskedPage(next);
          lookup.close();
        }}
        onWords={() => setIsWordListOpen(true)}
      />
      <PageWordsSheet
        visible={isWordListOpen}
        words={pageWords}
        hasVocabulary={vocabulary.size > 0}
        onRetry={hasFailed ? retry : undefined}
        showsDefinitions={showsDefinitions}
        place={place}
        onClose={() => setIsWordListOpen(false)}
      />
      <LookupCard lookup={lookup} place={place} onPlace={room.placeCard} onClose={lookup.close} />
    </View>
  );
}

/** Says in the header that the episode is finished. */
function useFinishedMark(isFinished: boolean) {
  const { setOptions } = useNavigation();
  useLayoutEffect(() => {
    if (!isFinished) return;
    setOptions({ headerRight: () => <FinishedMark /> });
    return () => setOptions({ headerRight: undefined });
  }, [setOptions, isFinished]);
}

function FinishedMark() {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  return (
    <View style={[styles.finished, { backgroundColor: colors.accentSubtle }]}>
      <CircleCheck size={14} color={colors.accentDark} />
      <Text size="xs" weight="semibold" color="accentDark">
        {t("drama_finished")}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  reader: { flex: 1 },
  title: { lineHeight: 32, marginTop: 2, marginBottom: 14 },
  lines: { gap: 8 },
  finished: {
    flexDirection: "row",
    alignItems: "center",
    gap: 5,
    marginRight: spacing.sm,
    paddingVertical: 5,
    paddingHorizontal: 10,
    borderRadius: radius.full,
  },
});
