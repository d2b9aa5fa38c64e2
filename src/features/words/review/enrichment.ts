import { mergeReviewWords } from "./mergeReviewWords";
import { extractReviewWordsFromArticles } from "./reviewState";
import { type SessionCore, watchTask } from "./sessionCore";

const ENRICHMENT_POLL_INTERVAL_MS = 5000;
const ENRICHMENT_POLL_MAX_MS = 120_000;
const ENRICHMENT_POLL_MAX_TICKS = 30;

/** Examples get better while the cards are already in use. That never adds a card and never moves the learner. */
export function createEnrichment({ store, services }: SessionCore) {
  const enrichmentPollers = new Map<string, () => void>();

  function stopEnrichmentPolling(taskId: string) {
    enrichmentPollers.get(taskId)?.();
    enrichmentPollers.delete(taskId);
  }

  function startEnrichmentPolling(taskId: string) {
    if (!taskId || enrichmentPollers.has(taskId)) return;
    const startedAt = services.clock.now();
    let ticks = 0;
    const end = watchTask(services, taskId, {
      everyMs: ENRICHMENT_POLL_INTERVAL_MS,
      goesOn() {
        ticks += 1;
        const isInTime = services.clock.now() - startedAt < ENRICHMENT_POLL_MAX_MS;
        if (isInTime && ticks <= ENRICHMENT_POLL_MAX_TICKS) return true;
        enrichmentPollers.delete(taskId);
        return false;
      },
      onStatus(status) {
        if (status.status === "failed") return stopEnrichmentPolling(taskId);
        if (status.status !== "completed") return;
        const better = extractReviewWordsFromArticles(status.articles);
        store.setState(({ cards, readyBatch }) => ({
          cards: mergeReviewWords(cards, better),
          readyBatch: mergeReviewWords(readyBatch, better),
        }));
        if (status.enrichment_status !== "in_progress") stopEnrichmentPolling(taskId);
      },
    });
    enrichmentPollers.set(taskId, end);
  }

  return {
    /** As the status of a batch says. */
    follow(taskId: string, enrichmentStatus: string | undefined) {
      if (enrichmentStatus === "in_progress") startEnrichmentPolling(taskId);
      else stopEnrichmentPolling(taskId);
    },
    stopAll() {
      for (const taskId of [...enrichmentPollers.keys()]) stopEnrichmentPolling(taskId);
    },
  };
}

export type Enrichment = ReturnType<typeof createEnrichment>;
