/*
 * Runs the celebration service on a scripted clock and a store in memory, so that time, failed
 * reads and changes of account are under the test's control. start builds a fresh service and
 * hands back the objects it reads from. Tests change these midway to switch settings or sign out,
 * and look into stored for what was written.
 */
import { scriptedClock, settled } from "@/platform/scriptedClock";
import { createCelebrationService } from "./createCelebrationService";
import { type CelebrationSettings, resolveSettings } from "./settings";

const SEEN = "selvano.celebration.seen.v1";
const BUDGET = "selvano.celebration.budget.v1";
/**
 * Shaped like a JWT with just its middle part filled; the uid in it shows up as the prefix of the
 * stored keys.
 */
const tokenOf = (uid: string) => `.${btoa(JSON.stringify({ public_uid: uid }))}.`;

function start(stored: Record<string, string> = {}) {
  const settings: CelebrationSettings = {
    mode: "fx",
    level: "S",
    style: "B",
    reduceMotion: false,
    haptics: true,
  };
  const session = { token: tokenOf("mei") as string | null };
  const clock = scriptedClock();
  const haptic = jest.fn();
  const store = {
    getItem: jest.fn(async (key: string) => stored[key] ?? null),
    // Writes into the object that start was given, so a test can read the saved text from it.
    setItem: async (key: string, text: string) => void Object.assign(stored, { [key]: text }),
    removeItem: async (key: string) => void delete stored[key],
  };
  const service = createCelebrationService({
    // Settings and token are passed as functions, so that what a test changes later still reaches
    // the service.
    settings: () => settings,
    haptic,
    clock,
    store,
    token: () => session.token,
    decodeBase64: atob,
    isDebug: false,
  });
  return { service, settings, session, clock, haptic, store, stored };
}

test("a celebration is claimed once, by each account, for as long as its key lives", async () => {
  const { service, session, clock, stored } = start();
  // Both claims are made before either is awaited, so this also covers two callers racing for one
  // key.
  expect(
    await Promise.all([service.claimOnce("lesson:1", 1000), service.claimOnce("lesson:1", 1000)]),
  ).toEqual([true, false]);
  await service.claimOnce("plan:1", Number.POSITIVE_INFINITY);
  // Without an account the same key is free again, because claims are kept apart by account.
  session.token = null;
  expect(await service.claimOnce("lesson:1", 1000)).toBe(true);
  session.token = tokenOf("mei");
  // Exactly the 1000 ms of the first claim pass, which is enough for its key to end, while the
  // endless plan:1 lives on.
  await clock.pass(1000);
  expect(await service.hasClaimed("plan:1")).toBe(true);
  expect(await service.claimOnce("lesson:1", 1000)).toBe(true);
  // Lets pending writes finish before stored is read. lesson:1 then comes after plan:1, since it
  // was claimed anew.
  await settled();
  // What has ended is not kept.
  expect(Object.keys(JSON.parse(stored[SEEN] ?? ""))).toEqual(["mei:plan:1", "mei:lesson:1"]);
});

test("a read that fails or comes late costs nobody their records", async () => {
  // An end of 0 means that a claim never ends, so ren's stays, while mei's old one with an end of
  // 5 is dropped on the next write.
  const { service, store, stored } = start({
    [SEEN]: JSON.stringify({ "ren:plan:1": 0, "mei:old": 5 }),
    [BUDGET]: JSON.stringify({ ren: { lastBigAt: 5, heavyDay: null }, odd: 7 }),
  });
  // The next read fails, yet the records of ren must survive the writes that follow; otherwise one
  // failed read would wipe another account's claims.
  store.getItem.mockRejectedValueOnce(new Error("busy"));
  expect(service.claimCelebrationWeight("heavy")).toBe("heavy");
  expect(await service.claimOnce("plan:2")).toBe(true);
  await settled();
  expect(JSON.parse(stored[SEEN] ?? "")).toEqual({ "ren:plan:1": 0, "mei:plan:2": 0 });
  // The entry odd is no record of an account and is left out.
  expect(Object.keys(JSON.parse(stored[BUDGET] ?? ""))).toEqual(["ren", "mei"]);
});

test("less motion makes every celebration small and costs nothing", () => {
  const { service, settings } = start();
  settings.reduceMotion = true;
  expect(service.claimCelebrationWeight("heavy")).toBe("micro");
  expect(service.claimCelebrationWeight("heavy", { preview: true })).toBe("heavy");
  settings.reduceMotion = false;
  // Still heavy after the reduced claim and the preview, so neither has used up anything.
  expect(service.claimCelebrationWeight("heavy")).toBe("heavy");
});

test("bursts reach their listeners scaled, and not at all when celebrations are off", () => {
  const { service, settings } = start();
  const listener = jest.fn();
  const stop = service.subscribeCelebrationBursts(listener);
  settings.mode = "off";
  expect(service.emitCelebration({ tier: "T2" })).toBe(false);
  settings.mode = "fx";
  expect(service.emitCelebration({ tier: "T2", mult: 2 })).toBe(true);
  // The refused burst took no number, as this one has id 1. Listeners get the tier and mult that
  // were asked for beside the levelled ones, here T1 and 2.6.
  expect(listener.mock.calls).toEqual([
    [{ id: 1, tier: "T2", leveledTier: "T1", leveledMult: 2.6, mult: 2, style: "B" }],
  ]);
  stop();
  // True although nobody listens any more: the result does not tell whether a burst was seen.
  expect(service.emitCelebration({ tier: "T2" })).toBe(true);
  expect(listener).toHaveBeenCalledTimes(1);
});

test("haptics follow the tier, and keep quiet during a call", async () => {
  const { service, settings, haptic, clock } = start();
  service.celebrationHaptic("T3", settings, { inCall: true });
  service.celebrationHaptic("T2");
  service.celebrationHaptic("T3");
  service.celebrationHaptic("T2", { ...settings, level: "L" });
  // The call with inCall gives nothing and the other three give four haptics, so time has to move
  // on before they are counted, or a delayed one would be missed.
  await clock.pass(260);
  expect(haptic.mock.calls.flat()).toEqual(["threshold", "success", "success", "success"]);
});

test("an older lesson board that leaves does not take the newer one's place", async () => {
  const { service } = start();
  const board = { x: 1, y: 2, width: 3, height: 4 };
  const leave = service.registerCelebrationBoard(async () => null);
  service.registerCelebrationBoard(async () => board);
  // Leaving late must clear only its own registration, as a new board may register before the old
  // one has gone.
  leave();
  expect(await service.measureCelebrationBoard()).toEqual(board);
  // A measurement that fails counts as no board, so callers get null and need not catch anything.
  service.registerCelebrationBoard(() => Promise.reject(new Error("gone")));
  expect(await service.measureCelebrationBoard()).toBeNull();
});

test("the server's switch counts in a build for learners, a developer's flags in a debug build", () => {
  const flags = {
    celebrationMode: "ui",
    celebrationLevel: "L",
    celebrationStyle: "A",
    celebrationForceReduceMotion: true,
    celebrationHaptics: false,
  } as const;
  // Just the last argument differs between the first two calls: with true the flags decide, with
  // false they are ignored and the third argument, true, turns celebrations off.
  expect(resolveSettings(flags, false, true, true)).toMatchObject({ mode: "ui", reduceMotion: true });
  expect(resolveSettings(flags, false, true, false)).toMatchObject({ mode: "off", reduceMotion: false });
  expect(resolveSettings(flags, false, false, false)).toMatchObject({
    mode: "fx",
    level: "S",
    haptics: true,
  });
});
