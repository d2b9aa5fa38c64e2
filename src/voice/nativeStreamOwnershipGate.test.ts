import type { AudioLease } from "@/audio/audioLease";
import { scriptedClock, settled } from "@/platform/scriptedClock";
import { NativeStreamOwnershipGate, type OwnershipGateOptions } from "./nativeStreamOwnershipGate";

const lease = (id: number, profile: AudioLease["profile"] = "playback"): AudioLease => ({
  id,
  profile,
  actor: "test",
  transitionEpoch: id * 100,
});

function setUp(options: Partial<OwnershipGateOptions> = {}) {
  const calls: string[] = [];
  const aborted: string[] = [];
  const clock = scriptedClock();
  const script = { owner: 1, failing: "", hold: undefined as Promise<void> | undefined };
  const call = async (name: string, epoch: number, generation: number) => {
    calls.push(`${name} ${epoch}/${generation}`);
    await script.hold;
    if (name === script.failing) throw new Error("player failed");
  };
  let generation = 0;
  const gate = new NativeStreamOwnershipGate({
    native: {
      reset: (epoch, turn) => call("reset", epoch, turn),
      appendFrame: ({ sequence }, epoch, turn) => call(`frame ${sequence}`, epoch, turn),
      markStreamEnded: (epoch, turn) => call("end", epoch, turn),
      stop: (epoch, turn) => call("stop", epoch, turn),
    },
    isLeaseCurrent: ({ id }) => id === script.owner,
    onTurnAborted: (reason, turn) => aborted.push(`${reason} ${turn}`),
    allocateStreamGeneration: () => ++generation,
    clock,
    ...options,
  });
  gate.startTurn();
  const push = (...sequences: number[]) => sequences.map((one) => gate.pushFrame(one, 0, new Uint8Array(2)));
  return { gate, calls, aborted, clock, script, push };
}

test("what came before the lease is played in the order of its numbers, what comes later as it comes", async () => {
  const { gate, calls, push } = setUp();
  push(3, 1, 2, 1);
  const activated = gate.activate(lease(1));
  push(9, 8);
  gate.endStream();
  expect(await activated).toBe(true);
  await settled();
  expect(calls).toEqual([
    "reset 100/1",
    ...["frame 1", "frame 2", "frame 3", "frame 9", "frame 8", "end"].map((name) => `${name} 100/1`),
  ]);
});

test("an end that came before the lease follows the held frames", async () => {
  const { gate, calls, push } = setUp();
  gate.endStream();
  push(1);
  await gate.activate(lease(1));
  expect(calls).toEqual(["reset 100/1", "frame 1 100/1", "end 100/1"]);
});

test("a new turn waits for the player to stop the old one, whose waiting frames are left out", async () => {
  const { gate, calls, aborted, script, push } = setUp();
  await gate.activate(lease(1, "call-duplex"));
  let goOn = () => {};
  script.hold = new Promise((resolve) => {
    goOn = resolve;
  });
  push(1, 2, 3);
  await settled();
  gate.startTurn();
  push(4);
  goOn();
  await settled();
  expect(calls).toEqual(["reset 100/1", "frame 1 100/1", "stop 100/1", "reset 100/2", "frame 4 100/2"]);
  expect(aborted).toEqual(["turn_changed 1"]);
});

test("the lease of a reply is for one turn only", async () => {
  const { gate, calls, push } = setUp();
  await gate.activate(lease(1));
  gate.startTurn();
  push(1);
  await settled();
  expect(gate.isActive()).toBe(false);
  expect(calls).toEqual(["reset 100/1", "stop 100/1"]);
});

test("nothing more reaches the player once somebody else has the device", async () => {
  const { gate, calls, aborted, script, push } = setUp();
  await gate.activate(lease(1));
  push(1);
  script.owner = 2;
  expect(push(2, 3)).toEqual([false, false]);
  await gate.quiesce();
  expect(calls).toEqual(["reset 100/1"]);
  expect(aborted).toEqual(["lease_invalidated 1"]);
});

test("a turn that goes on under another lease is opened again under it", async () => {
  const { gate, calls, script, push } = setUp();
  await gate.activate(lease(1));
  script.owner = 2;
  await gate.activate(lease(2));
  push(1);
  await settled();
  expect(calls).toEqual(["reset 100/1", "reset 200/1", "frame 1 200/1"]);
});

test("a player that fails ends the turn, and is not asked again", async () => {
  const { gate, calls, aborted, script, push } = setUp();
  await gate.activate(lease(1));
  script.failing = "frame 1";
  push(1, 2);
  await settled();
  expect(calls).toEqual(["reset 100/1", "frame 1 100/1"]);
  expect(aborted).toEqual(["native_failure 1"]);
  expect(push(3)).toEqual([false]);

  gate.startTurn();
  script.failing = "reset";
  push(1);
  await expect(gate.activate(lease(1))).rejects.toThrow("player failed");
  expect(aborted).toEqual(["native_failure 1", "native_failure 2"]);
});

test("a turn that has played out takes late frames without a word", async () => {
  const { gate, aborted, push } = setUp();
  await gate.activate(lease(1));
  gate.markDrained();
  expect(push(1)).toEqual([false]);
  expect(gate.endStream()).toBe(false);
  gate.startTurn();
  expect(aborted).toEqual([]);
});

test("only so much is held while no lease comes", async () => {
  const full = setUp({ maxFrames: 2, maxBytes: 5 });
  expect(full.push(1, 2, 2, 3)).toEqual([true, true, true, false]);
  expect(full.aborted).toEqual(["frame_limit 1"]);

  const large = setUp({ maxBytes: 5 });
  large.gate.pushFrame(1, 0, new Uint8Array(5));
  large.gate.pushFrame(1, 0, new Uint8Array(3));
  expect(large.push(2, 3)).toEqual([true, false]);
  expect(large.aborted).toEqual(["byte_limit 1"]);

  const waiting = setUp();
  waiting.gate.endStream();
  await waiting.clock.pass(1499);
  expect(waiting.aborted).toEqual([]);
  await waiting.clock.pass(1);
  expect(waiting.aborted).toEqual(["wait_timeout 1"]);
  expect(await waiting.gate.activate(lease(1))).toBe(false);
  expect(waiting.aborted).toEqual(["wait_timeout 1"]);
});

test("a lease for the microphone cannot play, and news of an earlier turn changes nothing", async () => {
  const { gate, aborted } = setUp();
  expect(await gate.activate(lease(1, "capture"))).toBe(false);
  expect(aborted).toEqual(["activation_failed 1"]);
  gate.startTurn();
  gate.activationFailed(1);
  await gate.quiesce(1);
  expect(await gate.activate(lease(1), 1)).toBe(false);
  expect(await gate.activate(lease(1))).toBe(true);
  expect(aborted).toEqual(["activation_failed 1"]);
});

test("a lease that is taken away while the tutor speaks silences her first", async () => {
  const { gate, calls, aborted, push } = setUp();
  push(1);
  await gate.activate(lease(1));
  gate.detachLease(lease(1));
  push(2);
  await settled();
  expect(calls).toEqual(["reset 100/1", "frame 1 100/1", "stop 100/1"]);
  expect(aborted).toEqual(["lease_invalidated 1"]);
});
