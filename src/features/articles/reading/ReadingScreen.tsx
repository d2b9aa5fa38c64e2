/*
 * Puts the reading of one article together: hooks for the text, its words, the voice, the
 * translation and the finishing feed the bars, the body and the sheets. The article is known first
 * from the route and then filled with the loaded data, and the hooks work on that one object. The
 * sentences of the listening hook also give the paragraphs, so the lit sentence and the shown text
 * come from the same split. The screen itself keeps only what is open, shown or refreshing.
 */
import { type RouteProp, useNavigation, useRoute } from "@react-navigation/native";
import { useEffect, useEffectEvent, useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { showFailure } from "@/data/showFailure";
import { useArticleReader, useFavorites } from "@/features/articles/queries";
import { ListenDock } from "@/features/articles/reading/listening/ListenDock";
import { useListening } from "@/features/articles/reading/listening/useListening";
import { LearningWordsSection } from "@/features/articles/reading/words/LearningWordsSection";
import { useReadingWords } from "@/features/articles/reading/words/useReadingWords";
import { WordbookBar } from "@/features/articles/reading/words/WordbookBar";
import { WordTapHint } from "@/features/articles/reading/words/WordTapHint";
import { TranslationModal } from "@/features/words/TranslationModal";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { ArrowWalk } from "@/platform/touch/ArrowWalk";
import { PullToRefresh } from "@/platform/touch/PullToRefresh";
import type { RootRoutes } from "@/routes";
import { LAYOUT_MAX_WIDTHS, useDeviceClass } from "@/theme/deviceClass";
import { useTheme } from "@/theme/ThemeProvider";
import { SCREEN_PADDING_H, spacing } from "@/theme/tokens";
import { Spinner } from "@/ui/controls/Spinner";
import { EmptyState } from "@/ui/EmptyState";
import { Lifted } from "@/ui/moving/Lifted";
import { PageContainer } from "@/ui/PageContainer";
import { Screen } from "@/ui/Screen";
import { ArticleBody } from "./ArticleBody";
import { ArticleHeading } from "./ArticleHeading";
import { CompleteReadingButton, CompletionBar } from "./CompleteReading";
import { CompleteReadingSheet } from "./CompleteReadingSheet";
import { paragraphsOf, paragraphTranslations } from "./paragraphs";
import { ReadingMenu } from "./ReadingMenu";
import { ReadingTopBar } from "./ReadingTopBar";
import { shownArticle } from "./shownArticle";
import { useCompleteReading } from "./useCompleteReading";
import { useNearEnd } from "./useNearEnd";
import { useReadingSettings } from "./useReadingSettings";
import { useShownTranslation } from "./useShownTranslation";

/**
 * Width of the text column. The wordbook bar adds twice SCREEN_PADDING_H to it, because its
 * container is not given the inset that the text has.
 */
const COLUMN = LAYOUT_MAX_WIDTHS.reading;

export function ReadingScreen() {
  const { params } = useRoute<RouteProp<RootRoutes, "Reading">>();
  const navigation = useNavigation();
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const { isTabletUp } = useDeviceClass();
  const insets = useSafeAreaInsets();

  const settings = useReadingSettings();
  // The route alone has to yield the ref, since the query needs it before there is any data.
  const reader = useArticleReader(shownArticle(params).ref);
  // Made again with the loaded data; while that is undefined, the article rests on the route.
  const article = shownArticle(params, reader.data);
  const { ref, content, articleId, articleKind } = article;
  // Serves several parts at once: the chips of the wordbooks, the looks of the words in the body,
  // the word list and the card of the looked-up word.
  const words = useReadingWords(article, settings);
  const listening = useListening(article, settings.learningLanguage);
  const translation = useShownTranslation(article, reader, settings.learningLanguage);
  // The finishing gets the search for familiar words as a function, and so decides itself when it
  // runs.
  const completion = useCompleteReading(article, words.findFamiliarWords);
  const { isFavorite, toggleFavorite } = useFavorites();
  // The events must be spread on the ScrollView; without them isNearEnd would not follow the
  // scrolling.
  const [isNearEnd, scrollEvents] = useNearEnd();
  const [isMenuOpen, setIsMenuOpen] = useState(false);
  // Turned by the menu. The bar still stays away while there are no chips.
  const [showsWordbooks, setShowsWordbooks] = useState(false);
  const [isRefreshing, setIsRefreshing] = useState(false);

  const paragraphs = paragraphsOf(listening.sentences);
  // The number of paragraphs goes along because the translations are handed to the body beside the
  // paragraphs.
  const translations = paragraphTranslations(translation.text, paragraphs.length);
  // Without sentences there is no dock, no headphones button and no active menu entry.
  const canListen = listening.sentences.length > 0;
  // Shared by the bar on phones and the button on tablets. Until the data has come, readAt is
  // undefined and the button is offered.
  const completeButton = { readAt: reader.data?.read_at, onComplete: completion.handleCompleteReading };

  function leave() {
    // A reading screen that was opened first has nothing behind it, so the way out leads to the
    // home tab.
    if (navigation.canGoBack()) navigation.goBack();
    else navigation.navigate("Main", { screen: "HomeTab" });
  }

  // An effect event sees the current texts and navigation without being a dependency, so a change
  // of language does not bring the message up again.
  const leaveAfterFailure = useEffectEvent((error: Error) =>
    showFailure(t("core_error"), error, t("core_please_try_again_later"), [
      { text: t("core_ok"), onPress: leave },
    ]),
  );
  // An article that is there can be read on, whatever becomes of its later refreshes.
  const failure = reader.isLoadingError ? reader.error : null;
  // Runs once for each new error object, not on every render. The only button of the message
  // leaves the screen.
  useEffect(() => {
    if (failure) leaveAfterFailure(failure);
  }, [failure]);

  // Pulling down refreshes the words, not the article. The indicator has a state of its own and
  // stays until that refresh has ended.
  async function refresh() {
    setIsRefreshing(true);
    await words.refresh();
    setIsRefreshing(false);
  }

  // The back button leaves the listening first, and the screen only when no one listens. Star and
  // editing need an articleId above 0, and editing also the kind "self". Without content there are
  // three cases: a spinner while loading, nothing after a failure because the message is already
  // up, and otherwise the empty state. The bottom padding keeps the last lines clear of what
  // floats over them: an inset of 34 gives 134, an inset of 0 gives the minimum of 120.
  return (
    <Screen
      background="backgroundWarm"
      bleed={["bottom"]}
      overlay={
        <>
          {content && !isTabletUp ? (
            <CompletionBar {...completeButton} isNearEnd={isNearEnd} isListening={listening.listenMode} />
          ) : null}
          {canListen ? (
            <ListenDock
              visible={listening.listenMode}
              player={listening.player}
              sentenceCount={listening.sentences.length}
              onExit={listening.leave}
            />
          ) : null}
        </>
      }
    >
      <ReadingTopBar
        onBack={listening.listenMode ? listening.leave : leave}
        favorite={
          articleId > 0 ? { isCollected: isFavorite(ref), toggle: () => toggleFavorite(ref) } : undefined
        }
        listening={canListen ? listening : undefined}
        translation={content && translation.isOffered ? translation : undefined}
        isLoading={reader.isLoading}
        onMore={content ? () => setIsMenuOpen(true) : undefined}
      />
      {content ? (
        <>
          {showsWordbooks && words.chips.length > 0 ? (
            <PageContainer maxWidth={COLUMN + 2 * SCREEN_PADDING_H}>
              <WordbookBar
                chips={words.chips}
                visible={words.wordbooks.visible}
                onToggle={words.wordbooks.toggle}
              />
            </PageContainer>
          ) : null}
          <ScrollView
            {...scrollEvents}
            refreshControl={
              <PullToRefresh refreshing={isRefreshing} onRefresh={refresh} color={colors.accent} />
            }
            contentContainerStyle={{
              paddingTop: spacing.sm,
              paddingBottom: Math.max(insets.bottom + 100, 120),
            }}
          >
            <Lifted by={words.lift}>
              <PageContainer inset maxWidth={COLUMN}>
                <ArrowWalk>
                  <ArticleHeading
                    article={article}
                    openToken={words.openToken.title}
                    onWord={words.lookUpInTitle}
                  />
                </ArrowWalk>
                <WordTapHint />
                <ArrowWalk>
                  <ArticleBody
                    paragraphs={paragraphs}
                    translations={translations}
                    looks={words.looks}
                    currentSentence={listening.player.currentSentence}
                    openToken={words.openToken.text}
                    touch={{ word: words.lookUpInText, listenFrom: listening.listenFrom }}
                  />
                </ArrowWalk>
                <LearningWordsSection {...words.list} />
                {isTabletUp ? (
                  <View style={styles.complete}>
                    <CompleteReadingButton {...completeButton} />
                  </View>
                ) : null}
              </PageContainer>
            </Lifted>
          </ScrollView>
        </>
      ) : reader.isLoading ? (
        <Spinner size="large" style={styles.loading} />
      ) : failure ? null : (
        <View style={styles.empty}>
          <EmptyState mood="dazed" title={t("core_article_content_empty")} />
        </View>
      )}

      <TranslationModal {...words.card} />
      <ReadingMenu
        visible={isMenuOpen}
        onClose={() => setIsMenuOpen(false)}
        wordbooksAreShown={showsWordbooks}
        onWordbooks={() => setShowsWordbooks(!showsWordbooks)}
        canListen={canListen && !listening.isPreparing}
        onListen={listening.enter}
        onEdit={
          articleKind === "self" && articleId > 0
            ? () => navigation.navigate("Editing", { editArticleId: ref, title: article.title, content })
            : undefined
        }
      />
      <CompleteReadingSheet
        visible={completion.isAsking}
        onClose={completion.close}
        onCancel={completion.handleCancelComplete}
        onConfirm={completion.handleConfirmComplete}
      />
    </Screen>
  );
}

/**
 * Spinner and empty state take the whole height that the top bar leaves, and so stand in its
 * middle. The button on tablets scrolls with the text instead of floating, hence the margin above
 * it.
 */
const styles = StyleSheet.create({
  complete: { alignItems: "center", marginTop: spacing.xl },
  empty: { flex: 1, justifyContent: "center" },
  loading: { flex: 1, justifyContent: "center" },
});
