/*
 * Checks the remembered number against an in-memory store whose signed-in account can change
 * between calls. The cases cover parsing, the owner check, the order of simultaneous replacements
 * and a read that fails.
 */
import { createSeenNumber } from "./seenNumber";

/**
 * The account getter reads the variable afresh at each call, so signIn takes effect on a `seen`
 * that already exists.
 */
function device(stored: Record<string, string> = {}) {
  const kept = new Map(Object.entries(stored));
  let account = "mei";
  const store = {
    getItem: jest.fn(async (key: string) => kept.get(key) ?? null),
    setItem: jest.fn(async (key: string, text: string) => void kept.set(key, text)),
    removeItem: async (key: string) => void kept.delete(key),
  };
  const seen = createSeenNumber(store, "level", () => account);
  const signIn = (name: string) => {
    account = name;
  };
  return { seen, store, kept, signIn };
}

test.each([
  [{}, undefined],
  [{ level: "4" }, 4],
  [{ level: "many" }, undefined],
  [{ level: "4", level_account: "mei" }, 4],
  [{ level: "4", level_account: "tom" }, undefined],
])("of %j, mei has seen %s", async (stored, expected) => {
  expect(await device(stored as Record<string, string>).seen.read()).toBe(expected);
});

// Both replacements start before either has finished; the second must read 5, not the stored 4.
test("levels that rise at once are seen one after the other, and the last stays", async () => {
  const { seen, kept } = device({ level: "4" });
  const steps: unknown[] = [];
  await Promise.all([5, 6].map((level) => seen.replace(level, (before) => steps.push([before, level]))));
  expect(steps).toEqual([
    [4, 5],
    [5, 6],
  ]);
  expect(kept.get("level")).toBe("6");
});

test("what one account saw is new to the next", async () => {
  const { seen, signIn } = device();
  await seen.write(12);
  signIn("tom");
  expect(await seen.read()).toBeUndefined();
});

// The rejected read ends the replacement before its write, so the stored 4 survives and the caller
// gets the error.
test("a store that cannot be read is not written over", async () => {
  const { seen, store, kept } = device({ level: "4" });
  store.getItem.mockRejectedValueOnce(new Error("locked"));
  await expect(seen.replace(9, () => {})).rejects.toThrow("locked");
  expect(kept.get("level")).toBe("4");
});
