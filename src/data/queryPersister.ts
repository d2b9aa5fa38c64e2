import type { PersistedClient, Persister } from "@tanstack/react-query-persist-client";
import type { KeyValueStore } from "@/platform/keyValueStore";
import { createSerialQueue } from "@/services/serialQueue";

/**
 * Keeps the query cache in the device store, with at most one write per `throttleMs`. Once removed, nothing that was
 * still waiting, being written or being read brings the old cache back.
 */
export function createQueryPersister(store: KeyValueStore, key: string, throttleMs: number): Persister {
  const inOrder = createSerialQueue();
  let waiting: PersistedClient | null = null;
  let timer: ReturnType<typeof setTimeout> | undefined;
  let removals = 0;
  let isRemoved = false;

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
      waiting = client;
      timer ??= setTimeout(() => {
        timer = undefined;
        inOrder(() => store.setItem(key, JSON.stringify(waiting))).catch(() => {});
      }, throttleMs);
    },
    async restoreClient() {
      const removalsBefore = removals;
      try {
        const text = await inOrder(() => store.getItem(key));
        return text && removals === removalsBefore ? (JSON.parse(text) as PersistedClient) : undefined;
      } catch {
        await removeClient();
        return undefined;
      }
    },
    removeClient,
  };
}
