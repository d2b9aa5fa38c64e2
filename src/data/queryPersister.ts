import type { PersistedClient, Persister } from "@tanstack/react-query-persist-client";
import type { KeyValueStore } from "@/platform/storage/keyValueStore";
import { createSerialQueue } from "@/services/serialQueue";
import { sessionMark, untilSessionRestored } from "./http";

type KeptClient = PersistedClient & { session: number };

interface QueryPersister extends Persister {
  /** Writes what still waits. */
  keepNow(): void;
}

/**
 * Keeps the query cache in the device store, with at most one write per `throttleMs`. Once removed, nothing that was
 * still waiting, being written or being read brings the old cache back. It belongs to the session that filled it:
 * two pages of a browser may have two, and one store.
 */
export function createQueryPersister(store: KeyValueStore, key: string, throttleMs: number): QueryPersister {
  const inOrder = createSerialQueue();
  let waiting: KeptClient | null = null;
  let timer: ReturnType<typeof setTimeout> | undefined;
  let removals = 0;
  let isRemoved = false;

  function write() {
    clearTimeout(timer);
    timer = undefined;
    inOrder(() => store.setItem(key, JSON.stringify(waiting))).catch(() => {});
  }

  function removeClient() {
    clearTimeout(timer);
    timer = undefined;
    removals += 1;
    isRemoved = true;
    return inOrder(() => store.removeItem(key)).catch(() => {});
  }

  return {
    persistClient(client) {
      // A cache that was cleared leaves no trace, not even an empty one.
      if (client.clientState.queries.length === 0) return isRemoved ? undefined : removeClient();
      isRemoved = false;
      waiting = { ...client, session: sessionMark() };
      timer ??= setTimeout(write, throttleMs);
    },
    keepNow() {
      if (timer !== undefined) write();
    },
    async restoreClient() {
      const removalsBefore = removals;
      try {
        const text = await inOrder(() => store.getItem(key));
        const kept = text ? (JSON.parse(text) as KeptClient) : undefined;
        await untilSessionRestored();
        return removals === removalsBefore && kept?.session === sessionMark() ? kept : undefined;
      } catch {
        await removeClient();
        return undefined;
      }
    },
    removeClient,
  };
}
