import { createStore, type StoreApi } from "zustand/vanilla";
import type {
  getReviewContentStatus,
  getReviewOptions,
  startReviewContent,
} from "@/features/words/lexiconApi";
import type { ReleaseNewWordsResult, ReviewContentStatus } from "@/features/words/lexiconTypes";
import type { ReviewWord } from "@/features/words/reviewWord";
import type { Clock } from "@/platform/clock";
import type { ReviewSessionParams } from "@/routes";
import type { AnswerOutbox } from "./answerOutbox";
import { openingState, type ReviewState } from "./reviewState";

type Report = (errorCode: string, operation: string, error: unknown, context?: object) => void;

export interface ReviewServices {
  clock: Clock;
  outbox: AnswerOutbox;
  startContent: typeof startReviewContent;
  getStatus: typeof getReviewContentStatus;
  getOptions: typeof getReviewOptions;
  releaseNewWords(lexiconId: number, count: number): Promise<Pick<ReleaseNewWordsResult, "releasedCount">>;
  fetchLatestXpLedgerId(): Promise<number>;
  sumReviewXpSince(id: number): Promise<number>;
  /** how many words the day still asks for, in whatever wordbook */
  countWordsLeft(): Promise<number>;
  /** The first cards of a session are there; their sound is needed soon. */
  onFirstCards(cards: ReviewWord[]): void;
  onSessionComplete(): void;
  tellGenerationFailed(message: string): void;
  tellFailure(
    failure: unknown,
    fallback: "core_please_try_again_later" | "core_failed_to_update_settings",
  ): void;
  /** Gives the way to report a failure of what begins now. */
  watchFailures(): Report;
}

/** What the steps of a session share: its state, and whether the session in which they began is still there. */
export interface SessionCore {
  store: StoreApi<ReviewState>;
  lexiconId: number | undefined;
  services: ReviewServices;
  /** Asks later whether the session has neither begun anew nor been left. */
  watchSession(): () => boolean;
  endSession(): void;
}

export function createSessionCore(params: ReviewSessionParams, services: ReviewServices): SessionCore {
  let sessionGeneration = 0;
  return {
    store: createStore<ReviewState>(() => openingState(params)),
    lexiconId: params.lexiconId,
    services,
    watchSession() {
      const mine = sessionGeneration;
      return () => mine === sessionGeneration;
    },
    endSession() {
      sessionGeneration += 1;
    },
  };
}

interface TaskWatch {
  everyMs: number;
  /** Asks without waiting for the first turn. */
  atOnce?: boolean;
  /** Before each request; false ends the watch. */
  goesOn?: () => boolean;
  onStatus(status: ReviewContentStatus): void;
  onFailure?(failure: unknown): void;
}

/** Asks again and again how a task stands, also while an answer is late. Gives the way to stop. */
export function watchTask({ clock, getStatus }: ReviewServices, taskId: string, watch: TaskWatch) {
  const { everyMs, atOnce = false, goesOn = () => true, onStatus, onFailure } = watch;
  let isWatching = true;
  let cancel = () => {};
  const stop = () => {
    isWatching = false;
    cancel();
  };
  const ifWatching =
    <T>(tell: ((value: T) => void) | undefined) =>
    (value: T) => {
      if (isWatching) tell?.(value);
    };
  function ask() {
    if (!goesOn()) return stop();
    cancel = clock.after(everyMs, ask);
    getStatus(taskId).then(ifWatching(onStatus), ifWatching(onFailure));
  }
  if (atOnce) ask();
  else cancel = clock.after(everyMs, ask);
  return stop;
}
