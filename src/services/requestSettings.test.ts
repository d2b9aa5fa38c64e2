/*
 * Tests the cache with loads that end by hand, so that reads, `set` and the end of a load can be
 * put in a chosen order. `ends[0]` finishes the first load, `ends[1]` the second.
 */
import { createRequestSettingsCache } from "./requestSettings";

/** Loads that end when the test says so. */
function manualLoads() {
  const ends: ((value: string | null) => void)[] = [];
  const load = jest.fn(() => new Promise<string | null>((resolve) => ends.push(resolve)));
  return { load, ends };
}

test("concurrent reads share one load, and one that found nothing is not repeated", async () => {
  const { load, ends } = manualLoads();
  const cache = createRequestSettingsCache(load);
  const reads = [cache.read(), cache.read(), cache.read()];
  ends[0]?.(null);
  expect(await Promise.all(reads)).toEqual([null, null, null]);
  // A load that found null still counts as loaded, unlike `set(null)`, which asks for a new load.
  await cache.read();
  expect(load).toHaveBeenCalledTimes(1);
});

test("a value set during a load wins over what the load finds", async () => {
  const { load, ends } = manualLoads();
  const cache = createRequestSettingsCache(load);
  const reads = [cache.read(), cache.read()];
  cache.set("new");
  ends[0]?.("old");
  expect(await Promise.all(reads)).toEqual(["new", "new"]);
  expect(cache.snapshot()).toBe("new");
});

test("a clear during a load makes the next read load again, and the overtaken load leaves that one alone", async () => {
  const { load, ends } = manualLoads();
  const cache = createRequestSettingsCache(load);
  const overtaken = cache.read();
  cache.set(null);
  const next = cache.read();
  ends[0]?.("old account");
  // The overtaken read answers with the value held now, not with the old account's.
  expect(await overtaken).toBeNull();
  // Joins the second load only if the end of the first did not clear it; otherwise a third would
  // start.
  const joined = cache.read();
  ends[1]?.("new account");
  expect(await Promise.all([next, joined])).toEqual(["new account", "new account"]);
  expect(load).toHaveBeenCalledTimes(2);
});
