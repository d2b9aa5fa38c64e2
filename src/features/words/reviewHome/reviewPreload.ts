import type { ReviewContentStatus, ReviewContentTask } from "@/features/words/lexiconTypes";
import { type Clock, sleep } from "@/platform/clock";

export interface ReviewContentService {
  startContent(lexiconId: number): Promise<ReviewContentTask>;
  getStatus(taskId: string): Promise<ReviewContentStatus>;
}

interface Slot {
  lexiconId: number;
  task: Promise<ReviewContentTask>;
  /** once the cards are written, or could not be */
  finalStatus?: ReviewContentStatus;
}

const POLL_MS = 2000;

/** Has the cards of one wordbook written before they are asked for, and watches until they are. */
export function createReviewPreload({ startContent, getStatus }: ReviewContentService, clock: Clock) {
  let generation = 0;
  let slot: Slot | undefined;

  async function watch(mine: Slot, started: number) {
    const isCurrent = () => generation === started;
    const { task_id, total_words } = await mine.task;
    if (!total_words) return;
    while (isCurrent()) {
      const status = await getStatus(task_id);
      if (status.status === "completed" || status.status === "failed") {
        mine.finalStatus = status;
        return;
      }
      await sleep(clock, POLL_MS);
    }
  }

  return {
    /** The same answer for the same wordbook, until it is forgotten or has failed. */
    preloadReviewContent(lexiconId: number): Promise<ReviewContentTask> {
      if (slot?.lexiconId === lexiconId) return slot.task;
      generation += 1;
      const mine: Slot = { lexiconId, task: startContent(lexiconId) };
      slot = mine;
      // The next press asks the server anew.
      mine.task.catch(() => {
        if (slot === mine) slot = undefined;
      });
      watch(mine, generation).catch(() => {});
      return mine.task;
    },
    finalStatus: () => slot?.finalStatus,
    /** What is being watched may come to its end, for nobody. */
    resetReviewPreload() {
      slot = undefined;
    },
    stop() {
      generation += 1;
      slot = undefined;
    },
  };
}
