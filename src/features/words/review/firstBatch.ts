import { failureMessage } from "@/data/failureMessage";
import type { ReviewContentStatus } from "@/features/words/lexiconTypes";
import type { Enrichment } from "./enrichment";
import { extractReviewWordsFromArticles } from "./reviewState";
import { type SessionCore, watchTask } from "./sessionCore";

const CONTENT_POLL_MS = 2000;
const CONTENT_POLL_TIMEOUT_MS = 300_000;
const CONTENT_POLL_ERROR_GRACE_MS = 20_000;
const EASE_MS = 400;
/** What the bar reaches before the cards are there. */
const MOST_BEFORE_READY = 95;

/** How far the bar should be by now, when a word takes about 700 ms. */
function easedProgress(elapsedMs: number, totalWords: number): number {
  const x = Math.min(1, elapsedMs / (totalWords > 0 ? totalWords * 700 + 2000 : 5000));
  return Math.round(90 * x * x * (3 - 2 * x));
}

/** Waits for the first cards of a session. Gives the way to stop. */
export function runContentPoll(core: SessionCore, enrichment: Enrichment, taskId: string): () => void {
  const { store, services } = core;
  const { clock } = services;
  const report = services.watchFailures();
  const start = clock.now();
  let failures = { count: 0, since: 0 };
  let cancelEase = () => {};
  let stopWatch = () => {};
  const stop = () => {
    cancelEase();
    stopWatch();
  };

  const raiseTo = (progress: number) =>
    store.setState(({ loadProgress }) => ({
      loadProgress: Math.min(MOST_BEFORE_READY, Math.max(loadProgress, progress)),
    }));

  function ease() {
    cancelEase = clock.after(EASE_MS, ease);
    raiseTo(easedProgress(clock.now() - start, store.getState().totalWords));
  }

  function fail(errorMessage: string) {
    stop();
    store.setState({ contentStatus: "failed", errorMessage });
  }

  function onStatus(answer: ReviewContentStatus) {
    failures = { count: 0, since: 0 };
    const { status, progress, current_word, processed_words, total_words, message = "" } = answer;
    const isFinal = status === "completed" || status === "failed";
    if (!isFinal && clock.now() - start >= CONTENT_POLL_TIMEOUT_MS) {
      fail("");
      const late = new Error("review content polling timed out");
      return report("REVIEW_CONTENT_POLL_TIMEOUT", "review_content_poll", late, { taskId, state: status });
    }
    store.setState((before) => ({
      errorMessage: "",
      processingWord: current_word || before.processingWord,
      processedWords: processed_words ?? before.processedWords,
      loadingTotal: total_words ?? before.loadingTotal,
      totalWords: total_words ?? before.totalWords,
    }));
    if (status === "completed") return show(answer);
    if (status === "failed") {
      fail(message);
      const error = new Error("review content generation failed");
      report("REVIEW_CONTENT_GENERATION_FAILED", "review_content_generate", error, { taskId, state: status });
      return services.tellGenerationFailed(message);
    }
    store.setState({ contentStatus: status });
    raiseTo(progress ?? 0);
  }

  function show(answer: ReviewContentStatus) {
    stop();
    const cards = extractReviewWordsFromArticles(answer.articles);
    store.setState(({ totalWords, sessionId }) => ({
      contentStatus: "completed",
      loadProgress: 100,
      hasMore: answer.has_more === true,
      nextBatchOffset: answer.next_batch_offset ?? totalWords,
      sessionId: answer.session_id || sessionId,
      cards,
      noWords: cards.length === 0,
      sessionTotal: cards.length === 0 ? 0 : totalWords > 0 ? totalWords : cards.length,
      initialLoaded: true,
    }));
    if (cards.length > 0) services.onFirstCards(cards);
    enrichment.follow(taskId, answer.enrichment_status);
  }

  function onFailure(failure: unknown) {
    const now = clock.now();
    failures = { count: failures.count + 1, since: failures.count > 0 ? failures.since : now };
    if (now - failures.since < CONTENT_POLL_ERROR_GRACE_MS) return;
    fail(failureMessage(failure, ""));
    report("REVIEW_CONTENT_POLL_FAILED", "review_content_poll", failure, { taskId, attempt: failures.count });
    services.tellFailure(failure, "core_please_try_again_later");
  }

  store.setState({ loadProgress: 5 });
  cancelEase = clock.after(EASE_MS, ease);
  stopWatch = watchTask(services, taskId, { everyMs: CONTENT_POLL_MS, atOnce: true, onStatus, onFailure });
  return stop;
}
