import { isTransientNetworkError } from "@/data/queryClient";
import { isRefusal } from "@/data/sendOnce";
import { createStoredRecord } from "@/data/storedRecord";
import type { ReviewFinishResult, ReviewResultItem } from "@/features/words/types";
import type { Clock } from "@/platform/clock";
import type { KeyValueStore } from "@/platform/storage/keyValueStore";
import { isRecord } from "@/services/isRecord";

export interface ReviewAnswer extends ReviewResultItem {
  lexiconId?: number;
}

interface KeptAnswer extends ReviewAnswer {
  account: string;
}

export interface OutboxServices {
  clock: Clock;
  store: KeyValueStore;
  /** Whoever is signed in; null: nobody, or nobody knows. */
  account(): string | null;
  createKey(): string;
  send(answer: ReviewAnswer, key: string): Promise<ReviewFinishResult>;
}

export interface Posting {
  /** The first attempt. */
  sent: Promise<ReviewFinishResult>;
  /** Whenever the server has it; null when it will not have it. */
  delivered: Promise<ReviewFinishResult | null>;
}

const FIRST_PAUSE_MS = 30_000;
const LONGEST_PAUSE_MS = 600_000;

const isKept = (value: unknown): value is KeptAnswer =>
  isRecord(value) && [value.account, value.word, value.result].every((text) => typeof text === "string");

/** The session ended before the answer came; it counts when its account is back. */
const isFinal = (failure: unknown) => {
  const { code, response } = Object(failure);
  return isRefusal(failure) && code !== 401 && response?.status !== 401;
};

/**
 * What the learner has answered is on the device before it leaves it, and stays until the server has it: through a
 * lost network, a closed app and a sign-out. Each answer has one key for all attempts, so that it counts once.
 */
export function createAnswerOutbox({ clock, store, account, createKey, send }: OutboxServices) {
  const kept = createStoredRecord(store, "selvano_review_answers", isKept);
  const onTheWay = new Map<string, Promise<ReviewFinishResult>>();
  const awaited = new Map<string, (answer: ReviewFinishResult | null) => void>();
  let emptying: Promise<void> | undefined;
  let cancelRetry: (() => void) | undefined;
  let pause = FIRST_PAUSE_MS;

  function settle(key: string, answer: ReviewFinishResult | null) {
    pause = FIRST_PAUSE_MS;
    kept.remove(key);
    awaited.get(key)?.(answer);
    awaited.delete(key);
  }

  async function attempt(key: string, { word, result, lexiconId }: ReviewAnswer) {
    try {
      const answer = await send({ word, result, lexiconId }, key);
      settle(key, answer);
      return answer;
    } catch (failure) {
      if (isFinal(failure)) settle(key, null);
      else retryLater();
      throw failure;
    } finally {
      onTheWay.delete(key);
    }
  }

  function deliver(key: string, answer: ReviewAnswer) {
    const running = onTheWay.get(key) ?? attempt(key, answer);
    onTheWay.set(key, running);
    return running;
  }

  function retryLater() {
    if (cancelRetry) return;
    cancelRetry = clock.after(pause, () => void sendWaiting());
    pause = Math.min(2 * pause, LONGEST_PAUSE_MS);
  }

  async function empty() {
    await kept.load();
    for (const [key, answer] of kept.all()) {
      if (answer.account !== account()) continue;
      try {
        await deliver(key, answer);
      } catch (failure) {
        // Without a network the next one would fare no better.
        if (isTransientNetworkError(failure)) return;
      }
    }
  }

  /** Sends what has not arrived yet, the oldest first. Never fails. */
  function sendWaiting(): Promise<void> {
    cancelRetry?.();
    cancelRetry = undefined;
    emptying ??= empty().finally(() => {
      emptying = undefined;
    });
    return emptying;
  }

  return {
    post(answer: ReviewAnswer): Posting {
      const key = createKey();
      const owner = account();
      if (owner) kept.set(key, { ...answer, account: owner });
      const delivered = new Promise<ReviewFinishResult | null>((resolve) => awaited.set(key, resolve));
      return { sent: deliver(key, answer), delivered };
    },
    sendWaiting,
  };
}

export type AnswerOutbox = ReturnType<typeof createAnswerOutbox>;
