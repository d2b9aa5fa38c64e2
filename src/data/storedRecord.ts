import type { KeyValueStore } from "@/platform/storage/keyValueStore";
import { createSerialQueue } from "@/services/serialQueue";

/**
 * A record of many entries that is answered from memory and kept on the device in one text. What is stored is taken
 * in before anything is written, so that a read which fails or comes late costs nobody their entries.
 */
export function createStoredRecord<T>(
  store: KeyValueStore,
  key: string,
  isEntry: (value: unknown) => value is T,
) {
  let entries: Record<string, T> = {};
  let isTakenIn = false;
  let reading: Promise<void> | undefined;
  const inOrder = createSerialQueue();

  async function read() {
    const stored = parse(await store.getItem(key));
    if (isTakenIn) return;
    entries = { ...Object.fromEntries(Object.entries(stored).filter(hasEntry)), ...entries };
    isTakenIn = true;
  }
  const hasEntry = (pair: [string, unknown]): pair is [string, T] => isEntry(pair[1]);

  async function takeIn() {
    if (isTakenIn) return;
    reading ??= read().finally(() => {
      reading = undefined;
    });
    await reading;
  }

  function write() {
    inOrder(async () => {
      await takeIn();
      await store.setItem(key, JSON.stringify(entries));
    }).catch(() => {});
  }

  return {
    /** After a failed read the record is what is in memory. */
    load: () => takeIn().catch(() => {}),
    get: (name: string): T | undefined => entries[name],
    /** In the order in which they came. */
    all: (): [name: string, entry: T][] => Object.entries(entries),
    set(name: string, entry: T) {
      entries = { ...entries, [name]: entry };
      write();
    },
    /** Only after `load`: what has not been read cannot be taken out. */
    remove(name: string) {
      const { [name]: _, ...others } = entries;
      entries = others;
      write();
    },
    async clear() {
      entries = {};
      isTakenIn = true;
      await inOrder(() => store.removeItem(key)).catch(() => {});
    },
  };
}

/** Text that is no record holds nothing that could be kept. */
function parse(text: string | null): object {
  try {
    return Object(JSON.parse(text ?? "{}"));
  } catch {
    return {};
  }
}
