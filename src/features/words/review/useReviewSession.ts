import { useEffect, useState } from "react";
import { useStore } from "zustand";
import { captureProductEvent } from "@/analytics/session";
import { getApiClientCachedSettingsSnapshot } from "@/data/http";
import { showFailure } from "@/data/showFailure";
import { getToday } from "@/features/progress/todayApi";
import {
  getReviewContentStatus,
  getReviewOptions,
  releaseNewWords,
  startReviewContent,
} from "@/features/words/lexiconApi";
import { prefetchInitialAudio } from "@/features/words/review/card/cardAudio";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { showAlert } from "@/platform/alerts";
import { systemClock } from "@/platform/clock";
import type { ReviewSessionParams } from "@/routes";
import {
  captureAutomaticErrorContext,
  reportAutomaticError,
} from "@/services/diagnostics/automaticErrorReporting";
import { useLatest } from "@/ui/useLatest";
import { fetchLatestXpLedgerId, sumReviewXpSince } from "./earnedXp";
import { refreshReviewed, reviewOutbox } from "./reviewOutbox";
import { createReviewSession } from "./reviewSession";
import type { ReviewServices } from "./sessionCore";

function watchFailures(): ReturnType<ReviewServices["watchFailures"]> {
  const account = captureAutomaticErrorContext();
  return (errorCode, operation, error, context) =>
    void reportAutomaticError({
      ...account,
      category: errorCode === "REVIEW_SAVE_FAILED" ? "api" : "learning",
      errorCode,
      operation,
      screen: "Review",
      error,
      finalFailure: true,
      context: { ...context },
    });
}

async function countWordsLeft() {
  const { tasks } = await getToday();
  const { target = 0, progress = 0 } = tasks.find(({ type }) => type === "lexicon") ?? {};
  return target - progress;
}

/** The session of a screen, from its opening to its closing. */
export function useReviewSession(params: ReviewSessionParams) {
  const texts = useLatest(useMobileCoreI18n());
  const [session] = useState(() =>
    createReviewSession(params, {
      clock: systemClock,
      outbox: reviewOutbox,
      startContent: startReviewContent,
      getStatus: getReviewContentStatus,
      getOptions: getReviewOptions,
      releaseNewWords,
      fetchLatestXpLedgerId,
      sumReviewXpSince,
      countWordsLeft,
      onFirstCards(cards) {
        const frontCard = getApiClientCachedSettingsSnapshot()?.reviewFrontCard ?? "example";
        void prefetchInitialAudio(cards, frontCard);
      },
      onSessionComplete: () =>
        captureProductEvent({ name: "learning_action_completed", properties: { action: "review_session" } }),
      tellGenerationFailed(message) {
        const { t } = texts.current;
        showAlert(t("core_generation_failed"), message || t("core_please_try_again_later"));
      },
      tellFailure(failure, fallback) {
        const { t } = texts.current;
        showFailure(t("core_error"), failure, t(fallback));
      },
      watchFailures,
    }),
  );
  useEffect(() => {
    const close = session.open();
    return () => {
      close();
      refreshReviewed();
      // An answer may still be on its way.
      void reviewOutbox.sendWaiting();
    };
  }, [session]);
  return { ...session, state: useStore(session.store) };
}
