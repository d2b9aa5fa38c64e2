import { keyValueStore } from "@/platform/storage/keyValueStore";

const KEY = "selvano.devFlags";

/** The store as it is after a start of the app. */
async function startWith(stored: string | undefined) {
  if (stored === undefined) await keyValueStore.removeItem(KEY);
  else await keyValueStore.setItem(KEY, stored);
  let store!: typeof import("./devFlags").useDevFlagsStore;
  jest.isolateModules(() => {
    jest.doMock("@/platform/storage/keyValueStore", () => ({ keyValueStore }));
    store = require("./devFlags").useDevFlagsStore;
  });
  return store;
}

const settle = () => new Promise((resolve) => setTimeout(resolve));
const read = async () => JSON.parse((await keyValueStore.getItem(KEY)) ?? "null");

const defaults = {
  immersiveLightAppearance: false,
  celebrationMode: "fx",
  celebrationLevel: "S",
  celebrationStyle: "B",
  celebrationForceReduceMotion: false,
  celebrationHaptics: true,
};

test.each([
  ["nothing", undefined, {}],
  ["no JSON", "{", {}],
  ["another version", JSON.stringify({ state: { celebrationMode: "ui" }, version: 1 }), {}],
  [
    "invalid values",
    JSON.stringify({
      state: {
        immersiveLightAppearance: "true",
        celebrationMode: "all",
        celebrationLevel: "m",
        celebrationStyle: "A",
        celebrationHaptics: "false",
        setCelebrationMode: "x",
      },
      version: 0,
    }),
    { celebrationStyle: "A" },
  ],
])("with %s stored, whatever is not valid has its default", async (_name, stored, restored) => {
  jest.spyOn(console, "error").mockImplementation(() => {});
  const store = await startWith(stored);
  await settle();
  expect(store.getState()).toMatchObject({ ...defaults, ...restored });
  expect(store.getState().setCelebrationMode).toBeInstanceOf(Function);

  store.getState().setCelebrationLevel("L");
  await settle();
  expect(await read()).toEqual({ state: { ...defaults, ...restored, celebrationLevel: "L" }, version: 0 });
});

test("a flag that changes before the stored ones are read leaves them as they are", async () => {
  const stored = { ...defaults, celebrationMode: "ui", celebrationHaptics: false };
  const store = await startWith(JSON.stringify({ state: stored, version: 0 }));
  store.getState().setCelebrationLevel("L");
  await settle();
  expect(store.getState()).toMatchObject(stored);
  expect((await read()).state).toEqual(stored);
});
