import { RealtimeDeadline } from "./connectionDeadline";
import { RealtimeConnectionMachine } from "./connectionMachine";

const create = () => new RealtimeConnectionMachine({ maxRetries: 2, retryDelayMs: 600 });

test("a call is connected step by step, and survives two failures in its whole life", () => {
  const machine = create();
  expect(machine.start()).toEqual([{ type: "connect", generation: 1, delayMs: 0 }]);
  expect(machine.ready(1)).toBe(false);
  expect([machine.beginAttempt(1), machine.opened(1), machine.ready(1)]).toEqual([true, true, true]);
  expect(machine.fail(1, "closed")).toEqual([{ type: "connect", generation: 2, delayMs: 600 }]);
  expect(machine.getSnapshot()).toEqual({
    phase: "retrying",
    generation: 2,
    retryCount: 1,
    failureReason: "closed",
  });
  expect([machine.fail(1, "late"), machine.opened(1), machine.opened(2)]).toEqual([[], false, false]);

  expect([machine.beginAttempt(2), machine.opened(2), machine.ready(2)]).toEqual([true, true, true]);
  expect(machine.getSnapshot().failureReason).toBe("");
  expect(machine.fail(2, "closed")).toEqual([{ type: "connect", generation: 3, delayMs: 1200 }]);
  expect(machine.fail(3, "no network")).toEqual([{ type: "failed", generation: 3, reason: "no network" }]);
  expect([machine.beginAttempt(3), machine.fail(3, "late")]).toEqual([false, []]);

  expect(machine.start()).toEqual([{ type: "connect", generation: 4, delayMs: 0 }]);
  expect(machine.fail(4, "closed")).toEqual([{ type: "connect", generation: 5, delayMs: 600 }]);
  machine.stop();
  expect([machine.isCurrent(5), machine.isCurrent(6), machine.getSnapshot().phase]).toEqual([
    false,
    false,
    "idle",
  ]);
});

test("a deadline runs once, from its timer or from a poll, and only the newest", () => {
  const deadline = new RealtimeDeadline();
  const runs: string[] = [];
  const first = deadline.arm(0, 100, () => runs.push("first"));
  const second = deadline.arm(50, 100, () => runs.push("second"));
  first();
  deadline.poll(149);
  expect(runs).toEqual([]);
  deadline.poll(150);
  second();
  expect(runs).toEqual(["second"]);

  const third = deadline.arm(200, 100, () => runs.push("third"));
  deadline.cancel();
  third();
  deadline.poll(300);
  expect(runs).toEqual(["second"]);
});
