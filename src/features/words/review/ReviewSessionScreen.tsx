import { useNavigation } from "@react-navigation/native";
import { View } from "react-native";
import { ReviewCardView } from "@/features/words/review/card/ReviewCardView";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ReviewSessionParams } from "@/routes";
import { useTheme } from "@/theme/ThemeProvider";
import { LexiconPill } from "./LexiconPill";
import { ReviewLoading } from "./ReviewLoading";
import { ReviewMessage } from "./ReviewMessage";
import { ReviewSessionComplete } from "./ReviewSessionComplete";
import { phaseOf, reviewedCount } from "./reviewState";
import { useReviewSession } from "./useReviewSession";

interface ReviewSessionScreenProps {
  route: { params?: ReviewSessionParams };
}

export function ReviewSessionScreen({ route: { params = {} } }: ReviewSessionScreenProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const { goBack } = useNavigation();
  const { state, handleKnowClick, handleNext, restartSession, handleCompletionReady } =
    useReviewSession(params);
  const { lexiconId, lexiconName, lexiconColor } = params;
  const pill = <LexiconPill name={lexiconName} color={lexiconColor} />;
  const card = state.cards[state.currentIndex];
  const dayCompletedBase = Math.max(0, Number(params.dayCompletedBase) || 0) + state.doneBefore;

  const views = {
    failed: () => (
      <ReviewMessage
        mood="dazed"
        pill={pill}
        title={t("core_generation_failed")}
        description={state.errorMessage || t("core_please_try_again_later")}
        onBack={goBack}
        onRetry={restartSession}
      />
    ),
    noWords: () => (
      <ReviewMessage
        mood="warm"
        pill={pill}
        title={t("review_no_words_title")}
        description={t("review_no_words_desc")}
        onBack={goBack}
      />
    ),
    loading: () => <ReviewLoading state={state} pill={pill} />,
    complete: () => (
      <ReviewSessionComplete
        lexiconPill={pill}
        reviewedCount={reviewedCount(state)}
        unsavedCount={state.unsavedCount + state.unsavedBefore}
        refusedCount={state.refusedCount}
        wordsLeft={state.wordsLeft}
        checkinStreak={state.checkinStreak}
        xpGain={state.xpGain}
        footnote={lexiconId && state.newWords !== "none" ? t("review_preparing_new_words") : undefined}
        onReady={handleCompletionReady}
        onBack={goBack}
      />
    ),
    unavailable: () => (
      <ReviewMessage
        mood="dazed"
        pill={pill}
        title={t("core_review_unavailable")}
        description={t("core_review_data_incomplete")}
        onBack={goBack}
        onRetry={restartSession}
      />
    ),
    card: () =>
      card && (
        <ReviewCardView
          state={state}
          card={card}
          dayCompletedBase={dayCompletedBase}
          handleKnowClick={handleKnowClick}
          handleNext={handleNext}
        />
      ),
  };

  return <View style={{ flex: 1, backgroundColor: colors.background }}>{views[phaseOf(state)]()}</View>;
}
