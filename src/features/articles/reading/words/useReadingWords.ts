/*
 * Joins what is known about the words of an open text with what the reader does to them, and hands
 * the screen values that are ready to draw. A tap goes first to the card room, which remembers
 * where the text was touched, and then to the word visit, which opens the card and asks for the
 * meaning. The state of the visit comes back with the next render and feeds the highlights, the
 * card and the list alike.
 */
import type { GestureResponderEvent } from "react-native";
import { useArticleLearningWords } from "@/features/articles/queries";
import { extractContextFromArticle } from "@/features/articles/reading/context";
import type { ShownArticle } from "@/features/articles/reading/shownArticle";
import { tokenizeArticleContent } from "@/features/articles/reading/tokens";
import type { useReadingSettings } from "@/features/articles/reading/useReadingSettings";
import { useUserInfo } from "@/features/progress/queries";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useTheme } from "@/theme/ThemeProvider";
import { selectUnmarkedFamiliarWords } from "./familiarWords";
import { useCardRoom } from "./useCardRoom";
import { useVisibleWordbooks } from "./useVisibleWordbooks";
import { useWordVisit } from "./useWordVisit";
import { formsOf, wordbookChips, wordLooks } from "./wordbooks";
import { touchedWords, visitedWord } from "./wordVisit";

/** The words of the text: which stand out, what a tap on one does, and which the reader evidently knows. */
export function useReadingWords(article: ShownArticle, settings: ReturnType<typeof useReadingSettings>) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const { learningLanguage, isRead, addsWordsByItself, showsMastered } = settings;
  const { data: learningWords, refetch } = useArticleLearningWords(article.ref, article.content);
  const userId = useUserInfo().data?.info.id;
  const wordbooks = useVisibleWordbooks(String(userId ?? ""), isRead ? learningLanguage : "");
  const { visit, freshWord, lookUp, handleAddLearning, close, handleMarkMastered } = useWordVisit({
    article,
    addsWordsByItself,
    onAdded: wordbooks.showMyWords,
  });

  // A word is in here once its addition has succeeded, and drops out again when it is marked as
  // learned.
  const markedWords = [...visit.words].filter(([, { isMarked }]) => isMarked).map(([word]) => word);
  // Every form counts: an entry "Ferry" with the form "ferries" puts both in the set, in lower
  // case. While the list is not loaded the set is empty.
  const learningWordSet = new Set(learningWords?.words.flatMap(formsOf));
  const word = visit.selected ?? "";
  const { answer, isLoading, addStatus, encounter } = visitedWord(visit, word);
  const room = useCardRoom(visit.selected !== null);

  return {
    wordbooks,
    chips: wordbookChips(learningWords, t("reading_my_wordbook"), colors.textSecondary),
    looks: wordLooks({ learningWords, markedWords, visibleWordbooks: wordbooks.visible, showsMastered }),
    openToken: room.openToken,
    /** how much higher the text stands for the card */
    lift: room.lift,
    lookUpInTitle(tapped: string, tokenIndex: number, touch: GestureResponderEvent) {
      // Only the title index is given; the text index falls back to -1, so no token of the text
      // counts as open.
      room.touch({ title: tokenIndex }, touch);
      void lookUp(tapped, () => article.title);
    },
    lookUpInText(tapped: string, tokenIndex: number, touch: GestureResponderEvent) {
      room.touch({ text: tokenIndex }, touch);
      // The sentence is passed as a function, because it is looked for only after the card has
      // opened, and not at all when the word has its answer or is still loading.
      void lookUp(tapped, () => extractContextFromArticle(article.content, tokenIndex, learningLanguage));
    },
    card: {
      visible: visit.selected !== null,
      word,
      data: answer,
      loading: isLoading,
      isAlreadyLearning: learningWordSet.has(word) || markedWords.includes(word),
      addStatus,
      onPlace: room.placeCard,
      onAdd: handleAddLearning,
      // The encounter is noted before the request goes out, so after a failure the same sentence
      // is still there for the next try.
      onRetry: () => void lookUp(word, () => encounter?.context ?? ""),
      onClose: close,
    },
    list: { learningWords, visit, freshWord, onMarkMastered: handleMarkMastered },
    refresh: refetch,

    /** None while nobody knows which words are being learned: they would be taken for known. */
    findFamiliarWords(): string[] {
      if (!learningWords) return [];
      const tokens = tokenizeArticleContent(article.content, learningLanguage);
      // touchedWords covers more than the markedWords above: also words that were learned, and
      // words whose addition or marking is still under way. None of them may be reported as merely
      // familiar.
      return selectUnmarkedFamiliarWords({
        allWords: tokens.filter(({ isWord }) => isWord).map(({ token }) => token),
        markedWords: touchedWords(visit),
        learningWordSet,
        learningLanguage,
      });
    },
  };
}
