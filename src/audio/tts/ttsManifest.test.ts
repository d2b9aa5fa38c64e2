/*
 * Tests the record of speech files on a scripted clock and a store whose reading is answered by
 * hand. That makes three things exact: how long a text leads to its file, which files make room,
 * and when changes are written. Entries get their times from the same clock, so age is set by
 * letting it pass between calls.
 */
import { scriptedClock } from "@/platform/scriptedClock";
import type { KeyValueStore } from "@/platform/storage/keyValueStore";
import { createTtsManifest, type TtsCacheEntry } from "./ttsManifest";

const MEBIBYTE = 1024 * 1024;
const DAY = 24 * 60 * 60 * 1000;

function openManifest(stored: string | null = null) {
  const clock = scriptedClock();
  const written: Record<string, TtsCacheEntry>[] = [];
  // Does nothing until the manifest reads the store; from then on it completes that reading.
  let answer = (_text: string | null) => {};
  const store: KeyValueStore = {
    getItem: () =>
      new Promise((resolve) => {
        answer = resolve;
      }),
    async setItem(_key, text) {
      written.push(JSON.parse(text));
    },
    async removeItem() {},
  };
  const manifest = createTtsManifest(store, clock);
  // This call is made for its side effect: it starts the reading, so that load has a pending
  // promise to answer.
  void manifest.getCacheEntry("");
  const load = () => answer(stored);
  const entry = (cacheKey: string, change: Partial<TtsCacheEntry> = {}): TtsCacheEntry => ({
    cacheKey,
    uri: `cache/tts/${cacheKey}.mp3`,
    bytes: 1000,
    lastAccessedAt: clock.now(),
    visibility: "",
    ownerScope: "",
    contentType: "audio/mpeg",
    lookupKey: `en::${cacheKey}`,
    lookupIndexedAt: clock.now(),
    ...change,
  });
  return { manifest, clock, written, load, entry };
}

test("a text finds its file for a week after it was recorded", async () => {
  const { manifest, clock, load, entry } = openManifest();
  load();
  await manifest.recordCacheEntry(entry("a", { lookupKey: "en::hello" }));
  await manifest.recordCacheEntry(entry("b", { lookupKey: "en::hello" }));
  // Exactly seven days still count, and one millisecond more does not. The touch in between does
  // not lengthen the week, and the entry itself outlives its lookup.
  await clock.pass(7 * DAY);
  expect(await manifest.findCacheKeyByLookup("en::hello")).toBe("b");
  await manifest.touchCacheEntry("b");
  await clock.pass(1);
  expect(await manifest.findCacheKeyByLookup("en::hello")).toBeUndefined();
  expect(await manifest.getCacheEntry("b")).toBeDefined();
  expect(await manifest.findCacheKeyByLookup("")).toBeUndefined();
});

test("what was used longest ago makes room once there is more than 500 MiB", async () => {
  const { manifest, clock, load, entry } = openManifest();
  load();
  for (const name of ["first", "second", "third", "fourth", "fifth"]) {
    await manifest.recordCacheEntry(entry(name, { bytes: 100 * MEBIBYTE }));
    // Gives each entry its own time of use, so that the order of eviction is certain.
    await clock.pass(1);
  }
  // Five times 100 MiB is exactly the limit, which is still allowed. One more byte exceeds it, and
  // as "first" has just been touched, "second" is now the oldest.
  expect(await manifest.collectLRUEvictions()).toEqual([]);
  await manifest.touchCacheEntry("first");
  await manifest.recordCacheEntry(entry("last", { bytes: 1 }));
  const taken = await manifest.collectLRUEvictions();
  expect(taken.map(({ cacheKey }) => cacheKey)).toEqual(["second"]);
  expect(await manifest.findCacheKeyByLookup("en::second")).toBeUndefined();
  expect(await manifest.findCacheKeyByLookup("en::first")).toBe("first");
});

test("files that nobody recorded count too, and make room in their turn", async () => {
  const { manifest, load, entry } = openManifest();
  load();
  await manifest.recordCacheEntry(entry("known", { bytes: 300 * MEBIBYTE }));
  const file = (name: string, modifiedAt: number) => ({
    name,
    path: `cache/tts/${name}` as const,
    size: 150 * MEBIBYTE,
    modifiedAt,
    createdAt: modifiedAt,
  });
  // known.mp3 already has an entry, so it is not counted again: 300 + 150 + 150 = 600 MiB.
  // Removing old.mp3, which was modified before new.wav though listed after it, leaves 450 MiB.
  const list = async () => [file("known.mp3", 1), file("new.wav", 3), file("old.mp3", 2)];
  await manifest.recordUnlistedFiles(list);
  const evicted = async () => (await manifest.collectLRUEvictions()).map(({ uri }) => uri);
  expect(await evicted()).toEqual(["cache/tts/old.mp3"]);
  await manifest.clearManifest();
  // With no entries left, four files of 150 MiB make 600, and the one modified first goes.
  await manifest.recordUnlistedFiles(async () => [1, 2, 3, 4].map((at) => file(`${at}.mp3`, at)));
  expect(await evicted()).toEqual(["cache/tts/1.mp3"]);
});

test("changes are written together, a moment after the last one", async () => {
  const { manifest, clock, written, load, entry } = openManifest();
  load();
  for (const name of ["a", "b", "c"]) {
    await manifest.recordCacheEntry(entry(name));
    await clock.pass(100);
  }
  // The records came at 0, 100 and 200 ms and it is now 300. A delay counted from the first would
  // have written at 250; counted from the last, it ends at 450.
  expect(written).toEqual([]);
  await clock.pass(150);
  expect(written.map((document) => Object.keys(document))).toEqual([["a", "b", "c"]]);
});

test("what an account has heard does not come back with a late reading of the store", async () => {
  const { entry } = openManifest();
  const { manifest, clock, written, load } = openManifest(JSON.stringify({ old: entry("old") }));
  const waiting = manifest.findCacheKeyByLookup("en::old");
  // The clearing has to finish while the store has not answered yet; the old document that arrives
  // afterwards must be ignored, even by the lookup that was already waiting.
  await manifest.clearManifest();
  load();
  expect(await waiting).toBeUndefined();
  expect(await manifest.getCacheEntry("old")).toBeUndefined();
  await clock.pass(250);
  expect(written).toEqual([{}]);
});

// Covers a document without content, broken JSON, an entry that is null and a list in place of an
// object; after each of them a new entry can be recorded and found.
test.each(["null", "no JSON", '{"a":null}', "[3]"])(
  "a stored document that reads %s counts as none",
  async (stored) => {
    const { manifest, load, entry } = openManifest(stored);
    load();
    await manifest.recordCacheEntry(entry("a"));
    expect(await manifest.findCacheKeyByLookup("en::a")).toBe("a");
  },
);
