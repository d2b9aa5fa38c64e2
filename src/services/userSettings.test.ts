/*
 * Tests the settings cache on its two levels: what this run holds in memory and what the device
 * store keeps. Most tests save through the imported module and compare the loaded settings, the
 * stored JSON and what listeners hear. `startWith` instead loads a fresh copy of the module over a
 * prepared text, as a new start of the app would. Both copies share one store and one mocked
 * reporter, and the cache is cleared before each test.
 */
import { keyValueStore } from "@/platform/storage/keyValueStore";
import { reportAutomaticError } from "./diagnostics/automaticErrorReporting";
import {
  clearCachedUserSettings,
  loadCachedUserSettings,
  normalizeCachedPublicLearningSettings,
  saveCachedUserSettings,
  subscribeCachedUserSettings,
  type UserSettings,
} from "./userSettings";

jest.mock("./diagnostics/automaticErrorReporting", () => ({ reportAutomaticError: jest.fn(async () => {}) }));

const KEY = "corvane-user-settings";
const stored = async () => JSON.parse((await keyValueStore.getItem(KEY)) ?? "null");

beforeEach(clearCachedUserSettings);

/** What a start of the app finds where this text is stored. */
async function startWith(text: string, mark = 0) {
  // Stored before the module is loaded, so that the fresh copy finds it on its first read.
  await keyValueStore.setItem(KEY, text);
  let settings: Promise<UserSettings | null> | undefined;
  jest.isolateModules(() => {
    // The isolated copy gets the outer store and reporter; with its own, the tests could not see
    // what it wrote or reported.
    jest.doMock("@/platform/storage/keyValueStore", () => ({ keyValueStore }));
    jest.doMock("./diagnostics/automaticErrorReporting", () => ({ reportAutomaticError }));
    const module = require("./userSettings");
    // `mark` stands for the session that is signed in now, and the restore counts as finished at
    // once.
    module.bindSettingsSession({ mark: () => mark, untilRestored: async () => {} });
    settings = module.loadCachedUserSettings();
  });
  return settings;
}

test("overlapping saves keep both changes, and the later one wins where they meet", async () => {
  await Promise.all([
    saveCachedUserSettings({ theme: "dark", uiLocale: "en" }),
    saveCachedUserSettings({ uiLocale: "zh-CN", reviewAutoPlay: false }),
  ]);
  // Each save merges into the one before: `theme` survives from the first, and "zh-CN" replaces
  // "en".
  expect(await stored()).toEqual({ theme: "dark", uiLocale: "zh-CN", reviewAutoPlay: false });
});

test("a save that was under way does not bring back what a clear removed", async () => {
  const seen: UserSettings[] = [];
  const stop = subscribeCachedUserSettings((settings) => seen.push(settings));
  await Promise.all([saveCachedUserSettings({ theme: "dark" }), clearCachedUserSettings()]);
  stop();
  expect(await loadCachedUserSettings()).toBeNull();
  // Listeners hear the save first and then the clear, as an empty record.
  expect(seen).toEqual([{ theme: "dark" }, {}]);
});

test("a change holds in this run where the device cannot keep it", async () => {
  // Only the next write fails; later ones reach the store again.
  jest.spyOn(keyValueStore, "setItem").mockRejectedValueOnce(new Error("full"));
  const listener = jest.fn();
  const stop = subscribeCachedUserSettings(listener);
  await saveCachedUserSettings({ theme: "dark" });
  stop();
  // A listener gets the new settings and then the previous ones, here none.
  expect(listener).toHaveBeenCalledWith({ theme: "dark" }, {});
  expect(await loadCachedUserSettings()).toEqual({ theme: "dark" });
});

test("the learning space that the server answered counts in this run, whatever its language", async () => {
  const answer = { learningLanguage: "fr", resolvedLearningSpaceId: 3 };
  await saveCachedUserSettings(answer);
  expect(await loadCachedUserSettings()).toEqual(answer);
  // Memory keeps "fr" and space 3, while the device copy gets "en" and loses the space id.
  expect(await stored()).toEqual({ learningLanguage: "en" });
});

test("a field named without a value is removed", async () => {
  await saveCachedUserSettings({ theme: "dark", uiLocale: "en" });
  // The key is present with the value undefined, which removes the field; a key that is not named
  // leaves its field alone.
  await saveCachedUserSettings({ uiLocale: undefined });
  expect(await stored()).toEqual({ theme: "dark" });
});

test("a listener that fails does not stop the next one", async () => {
  const second = jest.fn();
  const stops = [
    subscribeCachedUserSettings(() => {
      throw new Error("broken reader");
    }),
    subscribeCachedUserSettings(second),
  ];
  // The save itself must also resolve, although the first listener throws.
  await saveCachedUserSettings({ theme: "light" });
  for (const stop of stops) stop();
  expect(second).toHaveBeenCalledWith({ theme: "light" }, {});
});

const spaces = {
  currentLearningSpaceId: 1,
  activeLearningSpaceId: 2,
  resolvedLearningSpaceId: 3,
  defaultLearningSpaceId: 4,
};

// For "ja" all four space ids go and the language becomes "en". In the second case the language is
// English but the space is " KO ", so only the space goes and `theme` stays. "en-GB" is shortened
// to "en", whereas "EN" counts as English and is left as written. Without a language the ids are
// kept.
test.each<[string, UserSettings, UserSettings]>([
  ["another language", { learningLanguage: "ja", ...spaces }, { learningLanguage: "en" }],
  [
    "a space of another language",
    { learningLanguage: "en", theme: "dark", currentLearningSpace: { id: 1, learningLanguage: " KO " } },
    { learningLanguage: "en", theme: "dark" },
  ],
  ["a regional tag", { learningLanguage: "en-GB" }, { learningLanguage: "en" }],
  ["capitals", { learningLanguage: "EN", ...spaces }, { learningLanguage: "EN", ...spaces }],
  ["no language", spaces, spaces],
])("the device copy keeps English spaces alone: %s", (_name, settings, expected) => {
  expect(normalizeCachedPublicLearningSettings(settings)).toEqual(expected);
});

test("a stored record of another language is rewritten when it is loaded", async () => {
  const record = { learningLanguage: "ja", resolvedLearningSpaceId: 3 };
  expect(await startWith(JSON.stringify(record))).toEqual({ learningLanguage: "en" });
  // The load corrects the store as well, not only the value it returns.
  expect(await stored()).toEqual({ learningLanguage: "en" });
});

test("a text that is no record is reported once and replaced by the next save", async () => {
  // The unreadable text gives no settings instead of a rejected load.
  expect(await startWith("{broken")).toBeNull();
  expect(reportAutomaticError).toHaveBeenCalledTimes(1);
  expect(reportAutomaticError).toHaveBeenCalledWith(
    expect.objectContaining({ errorCode: "LOCAL_STORE_REHYDRATE_FAILED", operation: "settings_cache_load" }),
  );
  await saveCachedUserSettings({ theme: "dark" });
  expect(await stored()).toEqual({ theme: "dark" });
});

// The record was stored under session 7. Marks 7 and 0 may read it, mark 8 gets nothing, and
// `session` itself is not among the settings that are returned.
test.each([
  ["the session that stored them", 7, { theme: "dark" }],
  ["the sign-in screen", 0, { theme: "dark" }],
  ["another account's page", 8, null],
])("stored settings are read by %s", async (_name, mark, expected) => {
  expect(await startWith(JSON.stringify({ theme: "dark", session: 7 }), mark)).toEqual(expected);
});
