/*
 * Joins a text's sentences with the player that reads them, and holds whether the screen is in
 * listening mode. A persisted article is read by the article player, other content by the text
 * player; both hooks run on each render, and the rest of the code sees just the chosen one. Its
 * state then feeds two side effects: playback errors are reported and shown, and the heard share
 * of the article is sent to the server once it is large enough.
 */
import { useNavigation } from "@react-navigation/native";
import { useQueryClient } from "@tanstack/react-query";
import { useEffect, useEffectEvent, useRef, useState } from "react";
import { queryKeys } from "@/data/queryKeys";
import { reportArticleListen } from "@/features/articles/api";
import { persistedArticle } from "@/features/articles/reading/api";
import { articleSentenceRanges, splitIntoSentences } from "@/features/articles/reading/sentences";
import type { ShownArticle } from "@/features/articles/reading/shownArticle";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { showAlert } from "@/platform/alerts";
import {
  type AutomaticErrorContext,
  captureAutomaticErrorContext,
  reportAutomaticError,
} from "@/services/diagnostics/automaticErrorReporting";
import { localDayKey } from "@/services/localDay";
import { LISTEN_COMPLETION_RATIO, listenCoveredRatio, shouldRefreshTodayAfterListen } from "./listening";
import type { ReadingPlayerState } from "./player";
import { useArticleReading, useReadingPlayer } from "./useReadingPlayer";

/** The sentences of the text, and how they are read aloud. */
export function useListening({ ref, content }: ShownArticle, learningLanguage: string) {
  const isPersisted = persistedArticle(ref);
  const { document, player: articlePlayer } = useArticleReading(ref || undefined, content);
  const ranges = articleSentenceRanges(content);
  // Undefined until the plan arrives; the sentences are then cut locally. A plan that cuts
  // elsewhere replaces them, and with them the numbering that `playFrom` is given.
  const planned = document?.plan.sentences;
  // A plan that sees the same sentences brings no news: the text would be drawn again for nothing.
  const isNews = planned?.some(
    ({ start, end }, index) => start !== ranges[index]?.start || end !== ranges[index]?.end,
  );
  const sentences = splitIntoSentences(content, learningLanguage, isNews ? planned : ranges);
  // Hooks can't be skipped, so for a persisted article the text player is kept idle with an empty
  // text.
  const spokenText = isPersisted ? "" : content;
  const textPlayer = useReadingPlayer(undefined, spokenText, sentences, learningLanguage);
  const player = isPersisted ? articlePlayer : textPlayer;
  const [listenMode, setListenMode] = useState(false);
  /** The plan of the article is on its way. */
  const isPreparing = isPersisted && !document && player.isLoading;

  usePlaybackFailures(ref, player);
  useListenReport(ref, player);

  // Resumes a paused voice where it stood, leaves a playing one alone, and otherwise begins at
  // sentence 0 if there is one.
  function enter() {
    if (isPreparing) return;
    setListenMode(true);
    if (player.isPaused) player.toggle();
    else if (!player.isPlaying && sentences.length > 0) player.playFrom(0);
  }
  function leave() {
    player.stop();
    setListenMode(false);
  }

  // Nothing on the screen that covers this one could stop the voice.
  const navigation = useNavigation();
  // The effect event calls the `leave` of the latest render, so the listener need not be added
  // again each time. `addListener` returns its own removal, which serves as the cleanup.
  const stopWhenCovered = useEffectEvent(leave);
  useEffect(() => navigation.addListener("blur", () => stopWhenCovered()), [navigation]);

  return {
    sentences,
    player,
    isPreparing,
    listenMode,
    enter,
    leave,
    toggle: listenMode ? leave : enter,
    // Ignored while the plan is loading, since the plan may number the sentences differently from
    // those on the screen.
    listenFrom(sentenceIndex: number) {
      if (isPreparing) return;
      setListenMode(true);
      player.playFrom(sentenceIndex);
    },
  };
}

/** Listening goes on to be possible after a failure, which is told once. */
function usePlaybackFailures(articleId: string, { error, errorPhase, clearError }: ReadingPlayerState) {
  const { t } = useMobileCoreI18n();
  // Taken when the article opens, so a later failure is reported with the context of that moment.
  // This effect stands before the one that calls `tell`, so the ref is filled first.
  const account = useRef<AutomaticErrorContext>(undefined);
  useEffect(() => {
    account.current = captureAutomaticErrorContext();
  }, [articleId]);

  const tell = useEffectEvent((failure: Error) => {
    // Clearing sets up the next failure: the effect below runs on a change of `error`. An expected
    // failure is only marked as such in the report; the alert is shown for it too.
    clearError();
    void reportAutomaticError({
      ...account.current,
      category: "audio",
      errorCode: "READING_PLAYBACK_FAILED",
      operation: "article_read_aloud",
      screen: "Reading",
      error: failure,
      finalFailure: true,
      expected: /ownership lost|request superseded/i.test(failure.message),
      context: { articleId, phase: errorPhase ?? "unknown" },
    });
    showAlert(t("core_error"), t("voice_error_tts_unavailable"));
  });
  useEffect(() => {
    if (error) tell(error);
  }, [error]);
}

/** Tells the server once a visit that most of an article was heard; that may complete a task of the day. */
function useListenReport(ref: string, { currentSentence, isPlaying, getListenStats }: ReadingPlayerState) {
  const queryClient = useQueryClient();
  const reported = useRef("");

  const check = useEffectEvent(async (articleRef: string) => {
    if (!articleRef || reported.current === articleRef) return;
    const { listenedMs, durationMs, coverageRatio } = getListenStats();
    const ratio = coverageRatio ?? listenCoveredRatio(listenedMs, durationMs);
    // Nothing is marked as reported below the threshold, so the next sentence or pause checks
    // again.
    if (ratio < LISTEN_COMPLETION_RATIO) return;
    // Set before the await: a check that starts while the request is running stops at the guard
    // above instead of sending a second report.
    reported.current = articleRef;
    await reportArticleListen(articleRef, ratio, Math.round(listenedMs / 1000));
    const queryKey = queryKeys.user.today();
    // Comes after the awaited report, so that a refetched day can already include it.
    if (shouldRefreshTodayAfterListen(queryClient.getQueryData(queryKey), localDayKey())) {
      void queryClient.invalidateQueries({ queryKey });
    }
  });
  useEffect(() => {
    void check(ref);
  }, [ref, currentSentence, isPlaying]);
  // A last check when the article changes or the screen closes, with the ref this effect was made
  // for. React runs all cleanups before the new effects, so the stats still come from the old
  // player.
  useEffect(() => () => void check(ref), [ref]);
}
