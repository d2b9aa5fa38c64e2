import { type Clock, systemClock } from "@/platform/clock";
import { type KeyValueStore, keyValueStore } from "@/platform/storage/keyValueStore";
import type { FileInfo } from "@/platform/types";

/** One speech file on the device. */
export interface TtsCacheEntry {
  /** the file's name without its ending */
  cacheKey: string;
  uri: string;
  bytes: number;
  /** ms since the epoch; 0 becomes now */
  lastAccessedAt: number;
  visibility: string;
  ownerScope: string;
  contentType: string;
  /** of the text that the file speaks; may be empty */
  lookupKey: string;
  lookupIndexedAt: number;
}

const STORAGE_KEY = "selvano:tts:manifest:v1";
const SAVE_DELAY_MS = 250;
const LOOKUP_INDEX_TTL_MS = 7 * 24 * 60 * 60 * 1000;
const MEBIBYTE = 1024 * 1024;
export const TTS_CACHE_SOFT_CAP_BYTES = 500 * MEBIBYTE;
export const TTS_CACHE_DRAIN_TO_BYTES = 450 * MEBIBYTE;

/** Knows which speech files are on the device and which texts they speak. The files themselves it never touches. */
export function createTtsManifest(store: KeyValueStore = keyValueStore, clock: Clock = systemClock) {
  let entries = new Map<string, TtsCacheEntry>();
  let cacheKeys = new Map<string, string>();
  let loading: Promise<void> | undefined;
  let cancelSave = () => {};
  let knowsAllFiles = false;

  function load(): Promise<void> {
    if (!loading) {
      const run = readStored(store).then((stored) => {
        // Cleared meanwhile: what was read belongs to an account that has left.
        if (loading !== run) return;
        entries = new Map(stored.map((entry) => [entry.cacheKey, entry]));
        cacheKeys = new Map(
          stored.filter((entry) => entry.lookupKey).map((entry) => [entry.lookupKey, entry.cacheKey]),
        );
      });
      loading = run;
    }
    return loading;
  }

  function save() {
    cancelSave();
    cancelSave = clock.after(SAVE_DELAY_MS, () => {
      store.setItem(STORAGE_KEY, JSON.stringify(Object.fromEntries(entries))).catch(() => {
        // The next change writes everything again.
      });
    });
  }

  function drop(entry: TtsCacheEntry) {
    entries.delete(entry.cacheKey);
    cacheKeys.delete(entry.lookupKey);
  }

  return {
    async recordCacheEntry(entry: TtsCacheEntry): Promise<void> {
      await load();
      const earlier = entries.get(entry.cacheKey)?.lookupKey;
      if (earlier && earlier !== entry.lookupKey) cacheKeys.delete(earlier);
      entries.set(entry.cacheKey, { ...entry, lastAccessedAt: entry.lastAccessedAt || clock.now() });
      if (entry.lookupKey) cacheKeys.set(entry.lookupKey, entry.cacheKey);
      save();
    },

    /** The file of a text. After seven days the server is asked again which one it is. */
    async findCacheKeyByLookup(lookupKey: string): Promise<string | undefined> {
      await load();
      const entry = entries.get(cacheKeys.get(lookupKey) ?? "");
      const isValid =
        entry?.lookupKey === lookupKey &&
        entry.lookupIndexedAt > 0 &&
        clock.now() - entry.lookupIndexedAt <= LOOKUP_INDEX_TTL_MS;
      return isValid ? entry.cacheKey : undefined;
    },

    async getCacheEntry(cacheKey: string): Promise<TtsCacheEntry | undefined> {
      await load();
      return entries.get(cacheKey);
    },

    async touchCacheEntry(cacheKey: string): Promise<void> {
      await load();
      const entry = entries.get(cacheKey);
      if (!entry) return;
      entries.set(cacheKey, { ...entry, lastAccessedAt: clock.now() });
      save();
    },

    async removeCacheEntry(cacheKey: string): Promise<TtsCacheEntry | undefined> {
      await load();
      const entry = entries.get(cacheKey);
      if (!entry) return undefined;
      drop(entry);
      save();
      return entry;
    },

    /**
     * After a sign-out, or when the stored list was lost, there are files that no entry tells of. They are counted
     * once, so that they too make room one day.
     */
    async recordUnlistedFiles(listFiles: () => Promise<FileInfo[]>): Promise<void> {
      await load();
      if (knowsAllFiles) return;
      const files = await listFiles();
      knowsAllFiles = true;
      for (const { name, path, size, modifiedAt } of files) {
        const cacheKey = name.replace(/\.[^.]*$/, "");
        if (entries.has(cacheKey)) continue;
        entries.set(cacheKey, {
          cacheKey,
          uri: path,
          bytes: size,
          lastAccessedAt: modifiedAt,
          visibility: "",
          ownerScope: "",
          contentType: name.endsWith(".wav") ? "audio/wav" : "audio/mpeg",
          lookupKey: "",
          lookupIndexedAt: 0,
        });
      }
      save();
    },

    /** Takes out what was used longest ago, once there is too much. The caller deletes the files. */
    async collectLRUEvictions(
      softCap = TTS_CACHE_SOFT_CAP_BYTES,
      drainTo = TTS_CACHE_DRAIN_TO_BYTES,
    ): Promise<TtsCacheEntry[]> {
      await load();
      const sizeOf = ({ bytes }: TtsCacheEntry) => Math.max(0, bytes || 0);
      let total = [...entries.values()].reduce((sum, entry) => sum + sizeOf(entry), 0);
      if (total <= softCap) return [];
      const taken: TtsCacheEntry[] = [];
      for (const entry of [...entries.values()].sort((a, b) => a.lastAccessedAt - b.lastAccessedAt)) {
        if (total <= drainTo) break;
        total -= sizeOf(entry);
        drop(entry);
        taken.push(entry);
      }
      if (taken.length > 0) save();
      return taken;
    },

    /** Forgets everything at once; the files stay and are found again. */
    async clearManifest(): Promise<void> {
      loading = Promise.resolve();
      entries = new Map();
      cacheKeys = new Map();
      knowsAllFiles = false;
      save();
    },
  };
}

async function readStored(store: KeyValueStore): Promise<TtsCacheEntry[]> {
  try {
    const stored: unknown = JSON.parse((await store.getItem(STORAGE_KEY)) ?? "{}");
    const values: unknown[] = stored && typeof stored === "object" ? Object.values(stored) : [];
    return values.filter(isEntry);
  } catch {
    return [];
  }
}

const isEntry = (value: unknown): value is TtsCacheEntry =>
  typeof (value as TtsCacheEntry | null)?.cacheKey === "string";

export const ttsManifest = createTtsManifest();
export const { clearManifest } = ttsManifest;
