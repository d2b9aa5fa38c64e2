import type { ReviewContentStatus } from "@/features/words/lexiconTypes";
import type { Enrichment } from "./enrichment";
import { mergeReviewWords } from "./mergeReviewWords";
import { extractReviewWordsFromArticles, NEW_BATCH, type ReviewState } from "./reviewState";
import { type SessionCore, watchTask } from "./sessionCore";

const NEXT_BATCH_POLL_MS = 2000;
const LONGEST_WAIT_MS = 60_000;
const MOST_RESTARTS = 1;

interface Surroundings {
  /** Nothing of the batch was new: whatever follows the last card follows now. */
  moveOn(): void;
  restartSession(): void;
}

const isSessionLost = (failure: unknown) => {
  const { message, errorCode } = Object(failure);
  return errorCode === "session_not_found" || String(message).includes("session_not_found");
};

/** Has the next batch written while the learner still answers, and brings it in at the end of the current one. */
export function createNextBatch(
  core: SessionCore,
  enrichment: Enrichment,
  { moveOn, restartSession }: Surroundings,
) {
  const { store, services, lexiconId } = core;
  let isInFlight = false;
  let stopWatch = () => {};
  let cancelWait = () => {};

  function endWait(change: Partial<ReviewState>) {
    cancelWait();
    store.setState({ waitingForBatch: false, ...change });
  }

  /** Nobody learns of a preparation that fails before it is needed: the end of the batch starts another one. */
  function fail(
    report: ReturnType<typeof services.watchFailures>,
    state: string,
    error: unknown,
    message = "",
  ) {
    stopWatch();
    isInFlight = false;
    store.setState({ preloadTriggered: false });
    const { waitingForBatch, sessionId, sessionRestarts } = store.getState();
    if (!waitingForBatch) return;
    if (isSessionLost(error) && sessionRestarts < MOST_RESTARTS) {
      endWait({ sessionRestarts: sessionRestarts + 1 });
      return restartSession();
    }
    endWait({ contentStatus: "failed", errorMessage: message });
    report("REVIEW_NEXT_BATCH_FAILED", "review_next_batch", error, { sessionId, state });
  }

  async function startNextBatchPreload() {
    const { preloadTriggered, batchSize, hasMore, nextBatchOffset, sessionId } = store.getState();
    if (preloadTriggered || batchSize <= 0 || !hasMore) return;
    store.setState({ preloadTriggered: true });
    isInFlight = true;
    const isCurrent = core.watchSession();
    const report = services.watchFailures();
    try {
      const { task_id } = await services.startContent(sessionId, nextBatchOffset, batchSize, lexiconId);
      if (!isCurrent()) return;
      stopWatch = watchTask(services, task_id, {
        everyMs: NEXT_BATCH_POLL_MS,
        onStatus(answer) {
          if (answer.status === "completed") return take(task_id, answer, nextBatchOffset);
          if (answer.status !== "failed") return;
          fail(report, "generation_failed", new Error("review next batch generation failed"), answer.message);
        },
        onFailure: (failure) => fail(report, "poll_failed", failure),
      });
    } catch (failure) {
      if (isCurrent()) fail(report, "start_failed", failure);
    }
  }

  function take(taskId: string, answer: ReviewContentStatus, offset: number) {
    stopWatch();
    isInFlight = false;
    const next = answer.next_batch_offset ?? offset;
    store.setState(({ totalWords, loadingTotal }) => ({
      readyBatch: extractReviewWordsFromArticles(answer.articles),
      // A server that does not get on would be asked for ever.
      readyBatchMeta: { hasMore: answer.has_more === true && next > offset, nextBatchOffset: next },
      totalWords: answer.total_words ?? totalWords,
      loadingTotal: answer.total_words ?? loadingTotal,
    }));
    enrichment.follow(taskId, answer.enrichment_status);
    if (store.getState().waitingForBatch) applyReadyBatch();
  }

  function applyReadyBatch() {
    const { cards, readyBatch, readyBatchMeta, requeueList, unsavedCount } = store.getState();
    const merged = mergeReviewWords(cards, readyBatch, { append: true });
    const begun = { ...NEW_BATCH, ...readyBatchMeta, cards: merged };
    if (merged.length > cards.length) {
      return endWait({ ...begun, currentIndex: cards.length, reviewStep: "sentence" });
    }
    // A word whose answer is still on its way may come again.
    const mayGoOn = readyBatchMeta.hasMore || requeueList.length > 0 || unsavedCount > 0;
    const isAllThereIs = readyBatch.length === 0 && !mayGoOn;
    endWait({ ...begun, noWords: isAllThereIs });
    if (!isAllThereIs) moveOn();
  }

  function wait() {
    const report = services.watchFailures();
    store.setState({ waitingForBatch: true });
    cancelWait();
    cancelWait = services.clock.after(LONGEST_WAIT_MS, () => {
      const { sessionId } = store.getState();
      endWait({ contentStatus: "failed", errorMessage: "" });
      const error = new Error("review next batch timed out");
      report("REVIEW_NEXT_BATCH_TIMEOUT", "review_next_batch", error, { sessionId });
    });
    if (isInFlight) return;
    store.setState({ preloadTriggered: false });
    void startNextBatchPreload();
  }

  return {
    startNextBatchPreload,
    /** Shows the next batch, now or as soon as it has come. */
    show() {
      if (store.getState().readyBatch.length > 0) applyReadyBatch();
      else wait();
    },
    stop() {
      isInFlight = false;
      stopWatch();
      cancelWait();
    },
  };
}
