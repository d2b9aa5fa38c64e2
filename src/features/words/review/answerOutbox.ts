import { isCancelled } from "@/data/http";
import { isRefusal } from "@/data/sendOnce";
import { createStoredRecord } from "@/data/storedRecord";
import type { ReviewFinishResult, ReviewResultItem } from "@/features/words/types";
import { type Clock, sleep } from "@/platform/clock";
import type { KeyValueStore } from "@/platform/storage/keyValueStore";
import { isRecord } from "@/services/isRecord";

export interface ReviewAnswer extends ReviewResultItem {
  lexiconId?: number;
}

interface KeptAnswer extends ReviewAnswer {
  account: string;
  /** On how many occasions the server would not have it, and when that counted last. */
  refusals?: number;
  refusedAt?: number;
}

export interface OutboxServices {
  clock: Clock;
  store: KeyValueStore;
  /** Whoever is signed in. */
  account(): string;
  createKey(): string;
  send(answer: ReviewAnswer, key: string): Promise<ReviewFinishResult>;
  /** What waited has arrived: whatever shows words is out of date. */
  onArrival(): void;
}

/** Hears what becomes of an answer, as long as the app is open. */
interface Sender {
  /** It goes on waiting, behind an older one of its word or by itself. */
  onFailure(failure: unknown): void;
  /** The server has it, or (null) will not have it. */
  onEnd(result: ReviewFinishResult | null): void;
}

const FIRST_PAUSE_MS = 30_000;
const LONGEST_PAUSE_MS = 600_000;
/** How long a review that begins or ends waits for what is still to be sent. */
const LONGEST_WAIT_MS = 6000;
const MOST_REFUSALS = 3;
/** Refusals that lie closer together count as one: a server may be busy for a while. */
const OCCASION_MS = 3_600_000;

const isKept = (value: unknown): value is KeptAnswer =>
  isRecord(value) && [value.account, value.word, value.result].every((text) => typeof text === "string");

/** Not when the session ended before the answer came; it counts when its account is back. */
const isRefused = (failure: unknown) => {
  const { code, response } = Object(failure);
  return isRefusal(failure) && !isCancelled(failure) && code !== 401 && response?.status !== 401;
};

/**
 * What the learner has answered is on the device before it leaves it, and stays until the server has it: through a
 * lost network, a refusal, a closed app and a sign-out.
 *
 * - Each answer has one key for all attempts, so that it counts once.
 * - Answers about the same word go one after the other, the oldest first. Words do not wait for each other.
 * - What has failed is sent again after a pause, at once when another answer has got through, and before a review
 *   begins or ends.
 * - Only what the server has refused on several occasions is given up.
 */
export function createAnswerOutbox(services: OutboxServices) {
  const { clock, store, account, createKey, send, onArrival } = services;
  const kept = createStoredRecord(store, "selvano_review_answers", isKept);
  const senders = new Map<string, Sender>();
  /** by word */
  const onTheWay = new Map<string, Promise<void>>();
  let isCutOff = false;
  let cancelRetry: (() => void) | undefined;
  let pause = FIRST_PAUSE_MS;

  const waiting = () => kept.all().filter(([, answer]) => answer.account === account());

  function end(key: string, result: ReviewFinishResult | null) {
    kept.remove(key);
    senders.get(key)?.onEnd(result);
    senders.delete(key);
  }

  /** Tells whether the next answer may follow. */
  async function attempt(key: string, answer: KeptAnswer): Promise<boolean> {
    const { word, result, lexiconId } = answer;
    let saved: ReviewFinishResult;
    try {
      saved = await send({ word, result, lexiconId }, key);
    } catch (failure) {
      if (!isRefused(failure)) isCutOff = true;
      else if (isLastRefusal(key, answer)) {
        end(key, null);
        return true;
      }
      retryLater();
      for (const [held, other] of waiting()) {
        if (other.word === word) senders.get(held)?.onFailure(failure);
      }
      return false;
    }
    end(key, saved);
    pause = FIRST_PAUSE_MS;
    if (isCutOff) void sendWaiting();
    isCutOff = false;
    return true;
  }

  function isLastRefusal(key: string, answer: KeptAnswer): boolean {
    const { refusals = 0, refusedAt = Number.NEGATIVE_INFINITY } = answer;
    if (clock.now() - refusedAt < OCCASION_MS) return false;
    kept.set(key, { ...answer, refusals: refusals + 1, refusedAt: clock.now() });
    return refusals + 1 >= MOST_REFUSALS;
  }

  async function sendInOrder(word: string) {
    try {
      // What was answered before the app was closed comes first.
      await kept.load();
      for (;;) {
        const next = waiting().find(([, answer]) => answer.word === word);
        if (!next || !(await attempt(...next))) return;
      }
    } finally {
      onTheWay.delete(word);
    }
  }

  function sendWord(word: string): Promise<void> {
    const running = onTheWay.get(word) ?? sendInOrder(word);
    onTheWay.set(word, running);
    return running;
  }

  function retryLater() {
    if (cancelRetry) return;
    cancelRetry = clock.after(pause, () => {
      cancelRetry = undefined;
      void sendWaiting();
    });
    pause = Math.min(2 * pause, LONGEST_PAUSE_MS);
  }

  /** Waits for what is on its way, and sends again what is left. Never fails. */
  async function sendWaiting(): Promise<void> {
    await kept.load();
    const before = waiting();
    const words = new Set(before.map(([, { word }]) => word));
    await Promise.all(
      [...words].map(async (word) => {
        await onTheWay.get(word);
        await sendWord(word);
      }),
    );
    const left = new Set(waiting().map(([key]) => key));
    if (before.some(([key]) => !left.has(key))) onArrival();
  }

  return {
    post(answer: ReviewAnswer, sender: Sender): void {
      const key = createKey();
      senders.set(key, sender);
      kept.set(key, { ...answer, account: account() });
      void sendWord(answer.word);
    },
    sendWaiting,
    /** For a review that begins or ends: the server should know what was answered, but may be slow. */
    sendBriefly: (): Promise<void> => Promise.race([sendWaiting(), sleep(clock, LONGEST_WAIT_MS)]),
  };
}

export type AnswerOutbox = ReturnType<typeof createAnswerOutbox>;
