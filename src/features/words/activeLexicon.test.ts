import { settled } from "@/platform/scriptedClock";
import { keyValueStore } from "@/platform/storage/keyValueStore";
import { reportAutomaticError } from "@/services/diagnostics/automaticErrorReporting";
import { saveCachedUserSettings } from "@/services/userSettings";

jest.mock("@/services/diagnostics/automaticErrorReporting", () => ({
  captureAutomaticErrorContext: () => ({}),
  reportAutomaticError: jest.fn(async () => {}),
}));

const KEY = "corvane-active-lexicon";
const exam = {
  lexiconId: 7,
  lexiconCode: "exam",
  lexiconName: "Exam",
  color: "#123456",
  lexiconOwnerType: "system",
  usesLexiconWordList: true,
  isPlatformLexicon: true,
  learningSpaceId: 5,
};
const myWords = {
  lexiconId: null,
  lexiconCode: "my-default",
  lexiconName: "",
  color: "#12B373",
  lexiconOwnerType: "",
  usesLexiconWordList: false,
  isPlatformLexicon: false,
};
const stored = async () => JSON.parse((await keyValueStore.getItem(KEY)) ?? "null");

/** The app starts with what the last run has left on the device. */
async function start(left?: object | string, spaceId?: number) {
  await keyValueStore.removeItem(KEY);
  if (left) await keyValueStore.setItem(KEY, typeof left === "string" ? left : JSON.stringify(left));
  await saveCachedUserSettings({ resolvedLearningSpaceId: spaceId });
  let store: typeof import("./activeLexicon")["useActiveLexiconStore"] | undefined;
  jest.isolateModules(() => {
    store = require("./activeLexicon").useActiveLexiconStore;
  });
  if (!store) throw new Error("The store is not there.");
  return store;
}

beforeEach(() => jest.clearAllMocks());

test.each([
  ["of the same space stays", 5, exam],
  ["stays when no space is known", undefined, exam],
  ["of another space gives way to the learner's own words", 9, { ...myWords, learningSpaceId: 9 }],
])("a choice %s", async (_, spaceId, expected) => {
  const store = await start({ state: exam, version: 3 }, spaceId);
  expect(store.getState().lexiconHydrated).toBe(false);
  await settled();
  expect(store.getState()).toMatchObject({ ...expected, lexiconHydrated: true });
  expect(await stored()).toEqual({ state: expected, version: 3 });
});

test("who chooses before the last choice has been read keeps the new one", async () => {
  const store = await start({ state: exam, version: 3 }, 9);
  store.getState().setActiveLexicon({ lexiconCode: "travel", lexiconId: 8, learningSpaceId: 9 });
  await settled();
  expect(store.getState()).toMatchObject({
    lexiconCode: "travel",
    learningSpaceId: 9,
    lexiconHydrated: true,
  });
});

test.each([
  [
    { lexiconCode: "exam", isSystemLexicon: true, lexiconId: "7" },
    { lexiconId: null, usesLexiconWordList: true },
  ],
  [
    { lexiconCode: "exam", isPlatformLexicon: true },
    { isPlatformLexicon: false, usesLexiconWordList: true },
  ],
  [
    { lexiconCode: " exam ", lexiconOwnerType: "SYSTEM", color: " " },
    { isPlatformLexicon: true, color: "#12B373" },
  ],
  [null, myWords],
])("an older choice %j is understood", async (state, expected) => {
  const store = await start({ state, version: 1 });
  await settled();
  expect(store.getState()).toMatchObject(expected);
  expect(await stored()).toMatchObject({ version: 3 });
});

test("a choice that cannot be read is reported once and forgotten", async () => {
  const store = await start("{", 5);
  await settled();
  expect(store.getState()).toMatchObject({ ...myWords, lexiconHydrated: true });
  expect(jest.mocked(reportAutomaticError).mock.calls).toEqual([
    [
      expect.objectContaining({
        errorCode: "LOCAL_STORE_REHYDRATE_FAILED",
        operation: "active_lexicon_rehydrate",
      }),
    ],
  ]);
});

test("what is not given follows from the kind of wordbook", async () => {
  const { getState } = await start();
  getState().setActiveLexicon({ lexiconCode: "mine", lexiconOwnerType: "user", usesLexiconWordList: false });
  expect(getState()).toMatchObject({
    usesLexiconWordList: false,
    isPlatformLexicon: false,
    color: "#12B373",
  });
  getState().setActiveLexicon({ color: " ", learningSpaceId: 5 });
  getState().setActiveLexicon({ lexiconCode: "exam" });
  expect(getState().learningSpaceId).toBe(5);
  getState().setActiveLexicon({ learningSpaceId: null });
  expect(getState()).toMatchObject({ ...myWords, learningSpaceId: null });
});
