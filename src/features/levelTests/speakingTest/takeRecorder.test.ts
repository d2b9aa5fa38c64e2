/*
 * Drives createTakeRecorder with a scripted clock, a fake device and a fake audio lease.
 * openRecorder returns the levers: speak feeds chunks and lets time pass, preempt takes the lease
 * away, and seen, reports and isHeld show what came of it. The tests cover the minimum length,
 * leaving early, losing the microphone and failures.
 */
import type { AudioLeaseLifecycle } from "@/audio/audioLease";
import type { PcmChunkConsumer } from "@/audio/recorder/recorderOptions";
import { scriptedClock, settled } from "@/platform/scriptedClock";
import { createTakeRecorder, NO_TAKE } from "./takeRecorder";

function openRecorder() {
  const clock = scriptedClock();
  // Tests change isAllowed and isBusy between presses; the fakes read them anew whenever they are
  // asked.
  const device = { isOn: false, starts: 0, isAllowed: async () => true, isBusy: false };
  const reports: string[] = [];
  const seen = { state: NO_TAKE };
  let consumer: PcmChunkConsumer | null = null;
  // Set while the lease is held; its onPreempt is what preempt() calls.
  let holder: AudioLeaseLifecycle | undefined;
  const recorder = createTakeRecorder(
    {
      clock,
      ensureGranted: () => device.isAllowed(),
      recorder: {
        async start() {
          device.isOn = true;
          device.starts += 1;
        },
        async stop() {
          device.isOn = false;
        },
        setOnPcmChunk: (next) => {
          consumer = next;
        },
      },
      async acquireAudio(profile, lifecycle) {
        // Null stands for a device in use, which the recorder turns into an expected failure.
        if (device.isBusy) return null;
        holder = lifecycle;
        return { id: 1, profile, actor: lifecycle.actor, transitionEpoch: 1 };
      },
      async releaseAudio() {
        holder = undefined;
      },
      captureContext: () => ({}),
      report: (state, _error, isExpected) => reports.push(`${state}${isExpected ? ", expected" : ""}`),
      silence() {},
    },
    20,
    (state) => {
      seen.state = state;
    },
  );
  recorder.open();
  return {
    clock,
    device,
    reports,
    seen,
    recorder,
    isHeld: () => holder !== undefined,
    async speak(ms: number, ...bytes: number[]) {
      for (const byte of bytes) consumer?.(Uint8Array.of(byte), 0, 16_000);
      await clock.pass(ms);
    },
    preempt() {
      holder?.onPreempt("background");
      holder = undefined;
    },
  };
}

// The minimum is 20 seconds and itself counts as enough: 19,900 ms is 100 short, 20,000 ms is
// kept. The bytes 1 and 2 come as two chunks and must be merged in order.
test.each([
  [19_900, null, "too_short"],
  [20_000, { pcm: Uint8Array.of(1, 2), durationMs: 20_000 }, null],
])("an answer of %i ms becomes %j", async (ms, take, problem) => {
  const { recorder, speak, seen, device, isHeld } = openRecorder();
  // A double press may start the device only once.
  await Promise.all([recorder.record(), recorder.record()]);
  expect(device.starts).toBe(1);
  await speak(ms, 1, 2);
  await recorder.stop();
  expect(seen.state).toMatchObject({ phase: "idle", take, problem });
  expect([device.isOn, isHeld()]).toEqual([false, false]);
});

test("whoever leaves while the device asks for the microphone leaves it closed", async () => {
  const { recorder, device, isHeld } = openRecorder();
  let allow = (_isAllowed: boolean) => {};
  device.isAllowed = () =>
    new Promise((resolve) => {
      allow = resolve;
    });
  const press = recorder.record();
  await settled();
  // close() comes while the permission is still being asked for, so the later yes must lead to no
  // lease and no start.
  recorder.close();
  allow(true);
  await press;
  expect([device.starts, isHeld()]).toEqual([0, false]);
});

test("a microphone that is taken away drops the answer in silence", async () => {
  const { recorder, speak, preempt, seen, reports, device } = openRecorder();
  await recorder.record();
  await speak(30_000, 1);
  preempt();
  // The device is stopped in the background, so isOn is read only after this.
  await settled();
  expect(seen.state).toEqual(NO_TAKE);
  expect([device.isOn, reports]).toEqual([false, []]);
});

test("what fails is told and reported, a busy device as something expected", async () => {
  const { recorder, device, speak, seen, reports } = openRecorder();
  device.isBusy = true;
  await recorder.record();
  expect(seen.state).toMatchObject({ phase: "idle", problem: "failed" });
  device.isBusy = false;
  await recorder.record();
  await speak(30_000, 1);
  // The failure is shown within this call, so nothing is awaited before the check.
  recorder.onCaptureFailed("silent");
  expect(seen.state).toMatchObject({ phase: "idle", take: null, problem: "failed" });
  device.isAllowed = async () => false;
  await recorder.record();
  expect(seen.state).toMatchObject({ problem: null, needsPermission: true });
  // The refused permission adds no report; it is shown as needsPermission.
  expect(reports).toEqual(["start, expected", "capture"]);
});
