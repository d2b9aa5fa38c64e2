import type { KeyValueStore } from "@/platform/storage/keyValueStore";
import { createSerialQueue } from "@/services/serialQueue";

/**
 * A record of many entries that is answered from memory and kept on the device in one text. Only what has changed here
 * is written into that: another page of the browser may have written other entries since, and a read that fails or
 * comes late costs nobody theirs.
 */
export function createStoredRecord<T>(
  store: KeyValueStore,
  key: string,
  isEntry: (value: unknown) => value is T,
) {
  let entries: Record<string, T> = {};
  /** What is not written yet; undefined for what was taken out. */
  let changes: Record<string, T | undefined> = {};
  let isTakenIn = false;
  let reading: Promise<void> | undefined;
  const inOrder = createSerialQueue();

  async function read() {
    const stored = await readStored();
    if (isTakenIn) return;
    entries = { ...stored, ...entries };
    isTakenIn = true;
  }
  const readStored = async (): Promise<Record<string, T>> =>
    Object.fromEntries(Object.entries(parse(await store.getItem(key))).filter(hasEntry));
  const hasEntry = (pair: [string, unknown]): pair is [string, T] => isEntry(pair[1]);

  async function takeIn() {
    if (isTakenIn) return;
    reading ??= read().finally(() => {
      reading = undefined;
    });
    await reading;
  }

  function change(name: string, entry: T | undefined) {
    changes[name] = entry;
    void inOrder(write);
  }

  async function write() {
    const written = changes;
    const later: typeof changes = {};
    changes = later;
    try {
      await store.setItem(key, JSON.stringify({ ...(await readStored()), ...written }));
    } catch {
      // With the next one, unless all was cleared meanwhile.
      if (changes === later) changes = { ...written, ...later };
    }
  }

  return {
    /** After a failed read the record is what is in memory. */
    load: () => takeIn().catch(() => {}),
    /**
     * Takes over what other pages of the browser have written and taken out since; what they took out stays where
     * `isHeld` here.
     */
    readAgain: (isHeld: (name: string) => boolean): Promise<void> =>
      inOrder(async () => {
        const stored = await readStored();
        const own = Object.entries(entries).filter(([name]) => name in stored || isHeld(name));
        const all: Record<string, T | undefined> = { ...stored, ...Object.fromEntries(own), ...changes };
        entries = Object.fromEntries(
          Object.entries(all).filter((pair): pair is [string, T] => pair[1] !== undefined),
        );
        isTakenIn = true;
      }).catch(() => {}),
    get: (name: string): T | undefined => entries[name],
    /** In the order in which they came. */
    all: (): [name: string, entry: T][] => Object.entries(entries),
    set(name: string, entry: T) {
      entries = { ...entries, [name]: entry };
      change(name, entry);
    },
    /** Only after `load`: what has not been read cannot be taken out. */
    remove(name: string) {
      const { [name]: _, ...others } = entries;
      entries = others;
      change(name, undefined);
    },
    async clear() {
      entries = {};
      changes = {};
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
