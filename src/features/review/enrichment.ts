import { mergeReviewWords } from "./mergeReviewWords";
import { cardsOf } from "./reviewState";
import { type SessionCore, watchTask } from "./sessionCore";

const ENRICHMENT_POLL_INTERVAL_MS = 5000;
const ENRICHMENT_POLL_MAX_MS = 120_000;
const ENRICHMENT_POLL_MAX_TICKS = 30;

/** Examples get better while the cards are already in use. That never adds a card and never moves the learner. */
export function createEnrichment({ store, services }: SessionCore) {
  const watches = new Map<string, () => void>();

  function stop(taskId: string) {
    watches.get(taskId)?.();
    watches.delete(taskId);
  }

  function start(taskId: string) {
    if (!taskId || watches.has(taskId)) return;
    const startedAt = services.clock.now();
    let ticks = 0;
    const end = watchTask(services, taskId, {
      everyMs: ENRICHMENT_POLL_INTERVAL_MS,
      goesOn() {
        ticks += 1;
        const isInTime = services.clock.now() - startedAt < ENRICHMENT_POLL_MAX_MS;
        if (isInTime && ticks <= ENRICHMENT_POLL_MAX_TICKS) return true;
        watches.delete(taskId);
        return false;
      },
      onStatus(status) {
        if (status.status === "failed") return stop(taskId);
        if (status.status !== "completed") return;
        const better = cardsOf(status);
        store.setState(({ cards, readyBatch }) => ({
          cards: mergeReviewWords(cards, better),
          readyBatch: mergeReviewWords(readyBatch, better),
        }));
        if (status.enrichment_status !== "in_progress") stop(taskId);
      },
    });
    watches.set(taskId, end);
  }

  return {
    /** As the status of a batch says. */
    follow(taskId: string, enrichmentStatus: string | undefined) {
      if (enrichmentStatus === "in_progress") start(taskId);
      else stop(taskId);
    },
    stopAll() {
      for (const taskId of [...watches.keys()]) stop(taskId);
    },
  };
}

export type Enrichment = ReturnType<typeof createEnrichment>;
