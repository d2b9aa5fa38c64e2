/*
 * Checks how stored preferences are read, which are refused when saving, and how levels compare.
 * The reading tests write raw text under the real storage key, which is learned by watching a
 * valid save.
 */
import { keyValueStore } from "@/platform/storage/keyValueStore";
import { compareDifficulty, type ExpressPreferences } from "./generationOptions";
import { loadPreferences, savePreferences } from "./preferences";

/**
 * Caught from the first setItem call, so the tests need not repeat the key's name. This relies on
 * savePreferences calling setItem before it returns.
 */
let key = "";
beforeEach(async () => {
  const setItem = jest.spyOn(keyValueStore, "setItem");
  savePreferences({ cefrLevel: "b1", lengthKey: "auto", register: "neutral" });
  key = setItem.mock.calls[0]?.[0] ?? "";
  // Without this the save made here would count as a call in the tests that expect none.
  setItem.mockClear();
});

// Upper case is accepted for level and register but not for length: "B2" becomes "b2", while
// "Long" makes the whole entry undefined.
test.each([
  ['{"cefrLevel":"B2","lengthKey":"long","register":"FORMAL"}', ["b2", "long", "formal"]],
  ['{"cefrLevel":"c1"}', ["c1", "auto", "neutral"]],
  ['{"cefrLevel":"b1","lengthKey":"short","register":"loud"}', ["b1", "short", "neutral"]],
  ['{"cefrLevel":"b1","lengthKey":"Long"}', undefined],
  ['{"cefrLevel":"b3"}', undefined],
  ["null", undefined],
  ["{", undefined],
])("%s is read as %j", async (stored, expected) => {
  await keyValueStore.setItem(key, stored);
  const found = await loadPreferences();
  expect(found && [found.cefrLevel, found.lengthKey, found.register]).toEqual(expected);
});

// The wrong field is spread last and so overrides a valid one; "B1" is refused here although
// reading would accept it.
test.each([{ cefrLevel: "B1" }, { lengthKey: "auto " }])("%j is not stored", async (wrong) => {
  const setItem = jest.spyOn(keyValueStore, "setItem");
  savePreferences({ cefrLevel: "b1", lengthKey: "auto", register: "casual", ...wrong } as ExpressPreferences);
  expect(setItem).not.toHaveBeenCalled();
});

test.each([
  ["A2", "b1", -1],
  ["c1", "b2", 1],
  ["x", "b1", 0],
])("%s beside %s: %s", (one, other, order) => expect(compareDifficulty(one, other)).toBe(order));
