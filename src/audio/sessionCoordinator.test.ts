/*
 * Tests the coordinator with a scripted clock and a fake device, writing the steps of device and
 * holders into one list so that their order can be compared. The number after a device step is its
 * transition epoch, which shows which change caused it. `taken` and `events` empty their lists on
 * reading, so an expectation covers what happened since the last look.
 */
import { scriptedClock } from "@/platform/scriptedClock";
import type { AudioLeaseLifecycle, AudioSessionProfile } from "./audioLease";
import { AudioSessionCoordinator, type AudioSessionLogRecord } from "./sessionCoordinator";

/** Everything that happens to the device and to the holders, in order. */
function openSession() {
  const steps: string[] = [];
  const log: AudioSessionLogRecord[] = [];
  const clock = scriptedClock();
  // Keyed by step name: a profile, "quiet" or "idle". The entry is looked up at each call, so a
  // test can break a step and mend it later.
  const failing: Record<string, Error | undefined> = {};
  const device = (step: string) => async (epoch: number) => {
    // Throws before noting the step, so a failed step does not show up in `steps`.
    if (failing[step]) throw failing[step];
    steps.push(`${step} ${epoch}`);
  };
  const adapter = {
    async applyProfile(profile: AudioSessionProfile, epoch: number) {
      await device(profile)(epoch);
      return { transitionEpoch: epoch, sessionSampleRate: 48_000 };
    },
    quiesce: device("quiet"),
    idle: device("idle"),
  };
  // No starting epoch or time limits are given: epochs count from 1, the device rests after 200 ms
  // and a stop may take 1500 ms.
  const session = new AudioSessionCoordinator({ adapter, clock, log: (record) => log.push(record) });
  const holder = (actor: string, change: Partial<AudioLeaseLifecycle> = {}): AudioLeaseLifecycle => ({
    actor,
    // Filtering drops an absent detail, which gives "word lost: preempted" without a trailing
    // space.
    onPreempt: (reason, detail) => steps.push([actor, "lost:", reason, detail].filter(Boolean).join(" ")),
    quiesce: async () => {
      steps.push(`${actor} stops`);
    },
    ...change,
  });
  const taken = () => steps.splice(0);
  const events = () => log.splice(0).map(({ event, reason }) => (reason ? `${event}: ${reason}` : event));
  return { session, adapter, clock, holder, taken, events, failing, log };
}

test("a request takes the session from its equals and from those below, and leaves those above alone", async () => {
  const { session, holder, taken, log } = openSession();
  const word = await session.acquire("playback", holder("word"));
  taken();
  const recorder = await session.acquire("capture", holder("recorder"));
  // The old holder hears of its loss first, then stops, then the device goes quiet, and only then
  // is the new profile applied. Both device steps share epoch 2.
  expect(taken()).toEqual(["word lost: preempted", "word stops", "quiet 2", "capture 2"]);
  expect(recorder).toMatchObject({ id: 2, profile: "capture", actor: "recorder", transitionEpoch: 2 });
  expect([session.isOwner(word), session.isOwner(recorder), session.isOwner(null)]).toEqual([
    false,
    true,
    false,
  ]);

  // A rejected request uses up neither an epoch nor a lease id: the log still shows epoch 2, and
  // the call below gets id 3.
  expect(await session.acquire("practice-playback", holder("reading"))).toBeNull();
  expect(taken()).toEqual([]);
  expect(log.at(-1)).toMatchObject({
    event: "acquire_rejected",
    actor: "reading",
    transitionEpoch: 2,
    result: "busy",
  });

  const call = await session.acquire("call-duplex", holder("call"));
  expect(taken()[0]).toBe("recorder lost: preempted");
  expect(call?.id).toBe(3);
});

test("requests made at once are granted one after the other, and the last one keeps the session", async () => {
  const { session, holder, taken } = openSession();
  const [first, second] = await Promise.all([
    session.acquire("playback", holder("first")),
    session.acquire("playback", holder("second")),
  ]);
  // The first request is granted in full before the second begins. Its lease is therefore real,
  // but already lost when both promises have resolved.
  expect(taken()).toEqual(["playback 1", "first lost: preempted", "first stops", "quiet 2", "playback 2"]);
  expect([session.isOwner(first), session.isOwner(second)]).toEqual([false, true]);
  // Releasing a lost lease must not touch the device, or it would silence the present holder.
  await session.release(first);
  expect(session.isOwner(second)).toBe(true);
  expect(taken()).toEqual([]);
});

test("the device rests only once nobody has wanted it for 200 ms", async () => {
  const { session, clock, holder, taken, events } = openSession();
  await session.release(await session.acquire("playback", holder("word")));
  await clock.pass(199);
  // Comes 1 ms before the grace period ends and must cancel the timer, so the long wait that
  // follows brings no idle step.
  const next = await session.acquire("playback", holder("next"));
  await clock.pass(1000);
  expect(taken().join()).not.toContain("idle");
  expect(events()).toContain("idle_cancelled: acquire");
  await session.release(next);
  taken();
  await clock.pass(199);
  expect(taken()).toEqual([]);
  await clock.pass(1);
  // Two acquires and two releases used epochs 1 to 4; resting is a change of its own and gets 5.
  expect(taken()).toEqual(["idle 5"]);
});

test("leaving the app silences everyone but a call", async () => {
  const { session, holder, taken, events } = openSession();
  await session.acquire("playback", holder("word"));
  taken();
  await session.suspend();
  // Suspending does not wait for the grace period; quiet and idle follow at once under one epoch.
  expect(taken()).toEqual(["word lost: background", "word stops", "quiet 2", "idle 2"]);

  const call = await session.acquire("call-duplex", holder("call"));
  taken();
  events();
  await session.suspend();
  expect(taken()).toEqual([]);
  expect(events()).toEqual(["background_call_retained: background"]);
  expect(session.isOwner(call)).toBe(true);
});

test("the device can withdraw what it granted, but not what it granted someone else before", async () => {
  const { session, holder, taken, events } = openSession();
  await session.acquire("playback", holder("word"));
  const reading = await session.acquire("playback", holder("reading"));
  taken();
  events();
  // Epoch 1 belonged to "word", which "reading" has displaced since, so the late withdrawal leaves
  // neither a step nor a log record.
  await session.invalidate(1, "route lost");
  expect([taken(), events()]).toEqual([[], []]);
  await session.invalidate(2, "route lost");
  expect(taken()).toEqual([
    "reading lost: profile-invalidated route lost",
    "reading stops",
    "quiet 3",
    "idle 3",
  ]);
  expect(session.isOwner(reading)).toBe(false);
});

test("a holder that never stops is waited for only so long, and one that fails to hear of it is passed over", async () => {
  const { session, clock, holder, events } = openSession();
  // Fails in both ways: the callback throws, which is logged and passed over, and the stop never
  // ends, which runs into the time limit.
  const endless = holder("endless", {
    onPreempt() {
      throw new Error("screen is gone");
    },
    quiesce: () => new Promise(() => {}),
  });
  await session.acquire("playback", endless);
  const refused = session.acquire("playback", holder("next"));
  // Handles the rejection early, because it happens while the clock is moved and before the
  // expectation below is attached.
  refused.catch(() => {});
  const afterwards = session.acquire("playback", holder("afterwards"));
  await clock.pass(1500);
  await expect(refused).rejects.toThrow("audio quiesce timed out");
  // This request was already waiting when the one before it failed. The recovery in between
  // brought the device to rest, so it is granted normally.
  expect(session.isOwner(await afterwards)).toBe(true);
  expect(events()).toEqual(
    expect.arrayContaining([
      "preempt_callback_failed",
      "quiesce_failed: preempted",
      "idle_applied: quiesce_failed",
    ]),
  );
});

test.each([
  [
    "of an older change",
    { transitionEpoch: 7, sessionSampleRate: 48_000 },
    "audio profile activation epoch mismatch",
  ],
  [
    "without a rate",
    { transitionEpoch: 1, sessionSampleRate: 0 },
    "audio profile activation sample rate invalid",
  ],
])("an answer of the device %s is no lease", async (_name, answer, message) => {
  const { session, adapter, holder, taken } = openSession();
  // Works after construction because the coordinator keeps this same adapter object and looks the
  // method up at each call.
  adapter.applyProfile = async () => answer;
  await expect(session.acquire("playback", holder("word"))).rejects.toThrow(message);
  // The profile was tried under epoch 1, and the replaced method notes nothing; the recovery runs
  // under epoch 2.
  expect(taken()).toEqual(["quiet 2", "idle 2"]);
});

test("after a failure the device is first brought to rest; until that works nobody gets it", async () => {
  const { session, holder, taken, failing } = openSession();
  failing.capture = new Error("no microphone");
  failing.idle = new Error("still busy");
  // The failure to rest stays out of this rejection: the caller gets the error of its own request.
  // The next caller meets "still busy", since recovery is repeated before its request is
  // considered.
  await expect(session.acquire("capture", holder("recorder"))).rejects.toThrow("no microphone");
  await expect(session.acquire("playback", holder("word"))).rejects.toThrow("still busy");
  failing.idle = undefined;
  taken();
  const word = await session.acquire("playback", holder("word"));
  // Epoch 1 was the failed capture, 2 and 3 were recoveries that could not finish. The third
  // recovery succeeds as 4, and the profile follows as 5.
  expect(taken()).toEqual(["quiet 4", "idle 4", "playback 5"]);
  expect(session.isOwner(word)).toBe(true);
});

test("a release tells its caller when the holder could not stop, and the session is free all the same", async () => {
  const { session, holder, taken } = openSession();
  const stuck = holder("stuck", { quiesce: () => Promise.reject(new Error("stuck")) });
  const lease = await session.acquire("playback", stuck);
  taken();
  const release = session.release(lease);
  await expect(release).rejects.toThrow("stuck");
  // The device is made quiet under the release's epoch 2 although the holder failed; the recovery
  // then repeats it under 3 and goes idle without a grace period.
  expect(taken()).toEqual(["quiet 2", "quiet 3", "idle 3"]);
  expect(await session.acquire("playback", holder("next"))).not.toBeNull();
});
