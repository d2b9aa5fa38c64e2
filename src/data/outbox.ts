import { type Clock, sleep, systemClock } from "@/platform/clock";
import { type KeyValueStore, keyValueStore } from "@/platform/storage/keyValueStore";
import { isRecord } from "@/services/isRecord";
import { isRefusal } from "./failureMessage";
import { createIdempotencyKey, sessionMark } from "./http";
import { isTransientNetworkError } from "./queryClient";
import { sendWhenPossible } from "./sendWhenPossible";
import { signedInAccount } from "./signedInAccount";
import { createStoredRecord } from "./storedRecord";
import { textHash } from "./textHash";

interface Mail<Thing, Answer> {
  storageKey: string;
  isThing(value: object): boolean;
  /** Things of one line go one after the other, the oldest first. Without it none waits for another. */
  lineOf?(thing: Thing, key: string): string;
  /** One key for all attempts. What is done of a thing with several parts is left out of the next one by `keepRest`. */
  send(thing: Thing, key: string, keepRest: (change: Partial<Thing>) => void): Promise<Answer>;
  /** Whether the newer thing of a line says all that the older one would. */
  replaces?(newer: Thing, older: Thing): boolean;
  /** What waited has arrived. */
  onArrival?(): void;
}

/** Hears what becomes of a thing, as long as the app is open. */
interface Sender<Thing, Answer> {
  /** It goes on waiting, behind an older one of its line or by itself. Told once, with what is left of the thing. */
  onFailure?(failure: unknown, thing: Thing): void;
  /** The server has it, or (null) will not have it. */
  onEnd?(answer: Answer | null): void;
}

export interface OutboxDevice {
  clock: Clock;
  store: KeyValueStore;
  /** Whoever is signed in. */
  account(): string;
  createKey(): string;
  /** Calls whenever what waits may get through. */
  whenPossible(send: () => void): void;
}

const thisDevice: OutboxDevice = {
  clock: systemClock,
  store: keyValueStore,
  // A token that does not tell whose it is stands for its account as long as it lasts.
  account: () => signedInAccount() ?? `session ${sessionMark()}`,
  createKey: createIdempotencyKey,
  whenPossible: sendWhenPossible,
};

interface Bookkeeping {
  account?: string;
  /** On how many occasions the server would not have it, and when that counted last. */
  refusals?: number;
  refusedAt?: number;
}

const FIRST_PAUSE_MS = 30_000;
const LONGEST_PAUSE_MS = 600_000;
/** How long somebody who needs the server to know waits for what is still to be sent. */
const LONGEST_WAIT_MS = 6000;
const MOST_REFUSALS = 3;
/** Refusals that lie closer together count as one: a server may be busy for a while. */
const OCCASION_MS = 3_600_000;

/**
 * What a learner has made is on the device before it leaves it, and stays until the server has it: through a lost
 * network, a lost answer, a refusal, a closed app and a session that has ended.
 *
 * - Each thing has one key for all attempts, so that it counts once.
 * - What has failed is sent again after a pause, and at once when the network is back, the app comes to the front or
 *   starts, and when its learner signs in.
 * - Only what the server has refused on several occasions is given up.
 */
export function createOutbox<Thing extends object, Answer = void>(
  { storageKey, isThing, lineOf = (_, key) => key, send, replaces, onArrival }: Mail<Thing, Answer>,
  { clock, store, account, createKey, whenPossible }: OutboxDevice = thisDevice,
) {
  type Entry = Thing & Bookkeeping;
  const isEntry = (value: unknown): value is Entry => isRecord(value) && isThing(value);
  const kept = createStoredRecord(store, storageKey, isEntry);
  const senders = new Map<string, Sender<Thing, Answer>>();
  /** by line */
  const onTheWay = new Map<string, Promise<void>>();
  /** Something found no network. Once another thing gets through, it will as well. */
  let isCutOff = false;
  let cancelRetry: (() => void) | undefined;
  let pause = FIRST_PAUSE_MS;

  const ownMark = () => String(textHash(account()));
  /** Earlier versions of the app wrote the account itself, or its mark before the key. */
  const isOwn = ([key, { account: owner = key.split(" ")[0] }]: [string, Entry]) =>
    owner === ownMark() || owner === account();
  const waiting = () => kept.all().filter(isOwn);
  const waitingIn = (line: string) => waiting().filter(([key, thing]) => lineOf(thing, key) === line);
  /** Other pages of the browser have the same store. Whoever waits here for an answer still gets it. */
  const lookAgain = () => kept.readAgain((key) => senders.has(key));

  function forget(key: string) {
    kept.remove(key);
    senders.delete(key);
  }

  function end(key: string, answer: Answer | null) {
    const sender = senders.get(key);
    forget(key);
    sender?.onEnd?.(answer);
  }

  function change(key: string, part: Partial<Entry>) {
    const entry = kept.get(key);
    if (entry) kept.set(key, { ...entry, ...part });
  }

  /** Tells whether the next one of its line may follow. */
  async function attempt(key: string, thing: Entry): Promise<boolean> {
    let answer: Answer;
    try {
      answer = await send(thing, key, (rest) => change(key, rest));
    } catch (failure) {
      if (isTransientNetworkError(failure)) isCutOff = true;
      if (isRefusal(failure) && countRefusal(key) >= MOST_REFUSALS) {
        end(key, null);
        return true;
      }
      retryLater();
      tellFailure(lineOf(thing, key), failure);
      return false;
    }
    end(key, answer);
    pause = FIRST_PAUSE_MS;
    if (isCutOff) void sendWaiting();
    isCutOff = false;
    return true;
  }

  /** Tells on how many occasions there was one. */
  function countRefusal(key: string): number {
    const { refusals = 0, refusedAt = Number.NEGATIVE_INFINITY } = kept.get(key) ?? {};
    // A clock that was set back must not hold up a line until it is there again.
    if (Math.abs(clock.now() - refusedAt) < OCCASION_MS) return refusals;
    change(key, { refusals: refusals + 1, refusedAt: clock.now() } as Partial<Entry>);
    return refusals + 1;
  }

  /** All of a line wait for its oldest. Each sender hears of it once. */
  function tellFailure(line: string, failure: unknown) {
    for (const [key, left] of waitingIn(line)) {
      const { onFailure, ...sender } = senders.get(key) ?? {};
      if (!onFailure) continue;
      senders.set(key, sender);
      onFailure(failure, left);
    }
  }

  async function sendInOrder(line: string) {
    try {
      for (;;) {
        // What was made before the app was closed, or on another page, comes first.
        await lookAgain();
        const [next] = waitingIn(line);
        if (!next || !(await attempt(...next))) return;
      }
    } finally {
      onTheWay.delete(line);
    }
  }

  function sendLine(line: string): Promise<void> {
    const running = onTheWay.get(line) ?? sendInOrder(line);
    onTheWay.set(line, running);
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
    await lookAgain();
    const before = waiting();
    const lines = new Set(before.map(([key, thing]) => lineOf(thing, key)));
    await Promise.all(
      [...lines].map(async (line) => {
        await onTheWay.get(line);
        await sendLine(line);
      }),
    );
    const left = new Set(waiting().map(([key]) => key));
    if (before.some(([key]) => !left.has(key))) onArrival?.();
  }

  whenPossible(() => void sendWaiting());

  return {
    post(thing: Thing, sender: Sender<Thing, Answer> = {}): void {
      const key = createKey();
      const line = lineOf(thing, key);
      for (const [older, before] of waitingIn(line)) if (replaces?.(thing, before)) forget(older);
      senders.set(key, sender);
      kept.set(key, { ...thing, account: ownMark() });
      void sendLine(line);
    },
    /** What the server may not have yet, the oldest first. */
    waiting: (): Thing[] => waiting().map(([, thing]) => thing),
    sendWaiting,
    /** For whoever goes on with what the server says: it should know what was made, but may be slow. Tells if it does. */
    async sendBriefly(): Promise<boolean> {
      await Promise.race([sendWaiting(), sleep(clock, LONGEST_WAIT_MS)]);
      return waiting().length === 0;
    },
  };
}
