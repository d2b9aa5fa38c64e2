/*
 * Runs the audio session module over a fake device and checks which commands reach it and what a
 * holder hears. The module picks up its device and builds its coordinator while loading, so each
 * `openDevice` loads it afresh. The tests acquire leases and then read `told`, or call a captured
 * listener to play the device's part.
 */
import { settled } from "@/platform/scriptedClock";
import type { PcmPlayerEvents } from "@/platform/sound/pcmAudio";
import { INTERRUPTED } from "@/platform/sound/pcmAudioTypes";
import type { AudioLeaseLifecycle } from "./audioLease";

type Invalidation = PcmPlayerEvents["onAudioProfileInvalidated"];

/** The session over a device that the test plays. */
function openDevice(change: object = {}) {
  const told: string[] = [];
  const listeners: Record<string, (event: Invalidation) => void> = {};
  // Notes the string arguments only. The transition epoch is a number that starts from the current
  // time, so leaving it out keeps the expected texts fixed.
  const tell =
    (name: string) =>
    async (...args: unknown[]) => {
      told.push([name, ...args.filter((value) => typeof value === "string")].join(" "));
    };
  const device = {
    addListener(name: string, listener: (event: Invalidation) => void) {
      listeners[name] = listener;
      return { remove: () => delete listeners[name] };
    },
    setSessionProfile: tell("profile"),
    quiesceSession: tell("quiet"),
    setSessionIdle: tell("idle"),
    startBackgroundCall: tell("call begins:"),
    stopBackgroundCall: tell("call ends"),
    ...change,
  };
  // The order matters: the registry is emptied, the mock is registered, and only then is the
  // module required. `doMock` is not hoisted, so its factory can use the `device` built above.
  jest.resetModules();
  jest.doMock("@/platform/sound/pcmAudio", () => ({ nativePcmStreamPlayer: device }));
  const session: typeof import("./session") = require("./session");
  const holder: AudioLeaseLifecycle = { actor: "test", onPreempt: jest.fn(), quiesce: async () => {} };
  return { session, told, listeners, holder };
}

test("a call goes on in the background under its name, and not at all when the device refuses it", async () => {
  const { session, told, holder } = openDevice();
  expect(session.isAudioOwner(await session.acquireAudio("call-duplex", holder))).toBe(true);
  expect(told).toEqual(["call begins: Selvano Voice Call End call", "profile call-duplex"]);

  const refusing = openDevice({ setSessionProfile: () => Promise.reject(new Error("in another call")) });
  await expect(refusing.session.acquireAudio("call-duplex", holder)).rejects.toThrow("in another call");
  // Looks at the first two entries only, because the recovery after the failure adds its own quiet
  // and idle commands.
  expect(refusing.told.slice(0, 2)).toEqual(["call begins: Selvano Voice Call End call", "call ends"]);
});

test.each([
  ["playback", "setSessionIdle", "audio session native contract unavailable; rebuild the development client"],
  ["call-duplex", "startBackgroundCall", "background call native contract unavailable; rebuild the app"],
] as const)("%s is refused without %s", async (profile, missing, message) => {
  // An explicit undefined overrides the method in the device. Playback is refused even though it
  // would not go idle yet, since the three session methods are checked together.
  const { session, holder } = openDevice({ [missing]: undefined });
  await expect(session.acquireAudio(profile, holder)).rejects.toThrow(message);
});

test.each([
  ["playback", "route lost", "profile-invalidated"],
  ["playback", INTERRUPTED, "preempted"],
  ["capture", INTERRUPTED, "preempted"],
  ["call-duplex", INTERRUPTED, "profile-invalidated"],
] as const)("what the device withdraws is lost to its holder: %s, %s", async (profile, reason, told) => {
  const { session, listeners, holder } = openDevice();
  const lease = await session.acquireAudio(profile, holder);
  const transitionEpoch = lease?.transitionEpoch ?? 0;
  // The event has to carry the epoch of the current lease, or the coordinator ignores it.
  listeners.onAudioProfileInvalidated?.({ transitionEpoch, reason });
  // The listener starts its work without returning a promise, so the test lets pending work
  // settle.
  await settled();
  expect(holder.onPreempt).toHaveBeenCalledWith(told, reason);
  expect(session.isAudioOwner(lease)).toBe(false);
});
