import { RealtimeIdleClock } from "./idleClock";
import { RealtimePlaybackActivity } from "./playbackActivity";
import { resolveRealtimeIdleActivity, resolveRealtimeVoiceVisualState } from "./visualState";

const S = 1000;
const quiet = { expired: false };
const counting = (countdown: number) => ({ countdown, expired: false });
const over = { expired: true };

test("a call in which nobody speaks counts down and ends", () => {
  const clock = new RealtimeIdleClock(5);
  const poll = (now: number) => clock.poll(now, true, false, false);
  expect(poll(100 * S)).toEqual(quiet);
  clock.updateTimeout(-1);
  clock.markActivity(0);
  expect([poll(9_001), poll(10 * S), poll(11 * S)]).toEqual([counting(1), over, quiet]);

  clock.markActivity(0, 90);
  expect([59 * S, 60 * S, 60_001, 89_001].map(poll)).toEqual([
    quiet,
    counting(30),
    counting(30),
    counting(1),
  ]);
  expect(clock.poll(89_002, false, false, false)).toEqual(quiet);
  expect(poll(90 * S)).toEqual(quiet);
});

test("the time begins anew when the learner or the tutor has finished", () => {
  const clock = new RealtimeIdleClock(90);
  clock.markActivity(0);
  expect(clock.poll(50 * S, true, true, false)).toEqual(quiet);
  clock.markActivity(100 * S);
  expect(clock.poll(200 * S, true, false, false)).toEqual(quiet);
  expect([289 * S, 290 * S].map((now) => clock.poll(now, true, false, false))).toEqual([counting(1), over]);
});

test("a call that hangs ends, one in which something happens does not", () => {
  const busyFor = (minutes: number, note: (clock: RealtimeIdleClock, now: number) => boolean) => {
    const clock = new RealtimeIdleClock(90);
    clock.markActivity(0);
    for (let now = 60 * S; now <= minutes * 60 * S; now += 60 * S) {
      if (clock.poll(now, true, true, note(clock, now)).expired) return now / S;
    }
    return "goes on";
  };
  expect(busyFor(20, () => false)).toBe(360);
  expect(busyFor(20, () => true)).toBe("goes on");
  expect(
    busyFor(20, (clock, now) => {
      clock.markProgress(now);
      return false;
    }),
  ).toBe("goes on");
});

test("speech counts as heard while it moves on", () => {
  const activity = new RealtimePlaybackActivity();
  const steps: [turnId: string, playing: boolean, position: number, now: number, isActive: boolean][] = [
    ["1", true, 0, 0, true],
    ["1", true, 0, 14_999, true],
    ["1", true, 0, 15_000, false],
    ["1", true, -1, 15_100, false],
    ["1", true, 20, 15_200, true],
    ["2", true, 20, 40_000, true],
    ["2", false, 20, 40_100, false],
    ["", true, 40, 40_200, false],
  ];
  expect(
    steps.map(([turnId, playing, position, now]) => activity.observe(turnId, playing, position, now)),
  ).toEqual(steps.map((step) => step[4]));
});

test("a call shows the first of all that goes on", () => {
  const all = {
    isConnecting: true,
    isTtsPlaying: true,
    isUserStreaming: true,
    isProcessing: true,
    micVolume: 2,
    hearingMicThreshold: 1,
    hasTranscript: true,
    hasUserText: true,
    inCall: true,
    isRecording: true,
  };
  const off = [
    {},
    { isConnecting: false },
    { isTtsPlaying: false },
    { isUserStreaming: false },
    { isProcessing: false },
    { micVolume: 1 },
    { hasTranscript: false },
    { hasUserText: false },
    { isRecording: false },
  ];
  const states = off.map((_, index) =>
    resolveRealtimeVoiceVisualState(Object.assign({}, all, ...off.slice(0, index + 1))),
  );
  expect(states).toEqual([
    "connecting",
    "speaking",
    "hearing",
    "thinking",
    "hearing",
    "hearing",
    "hearing",
    "waiting",
    "idle",
  ]);
});

test("speech that is recognised, also one that waits, shows that the learner is there", () => {
  expect(resolveRealtimeIdleActivity(" ", "So", "")).toEqual({
    userStreaming: true,
    shouldResetIdleTimer: true,
  });
  expect(resolveRealtimeIdleActivity("", "", "Hi")).toEqual({
    userStreaming: false,
    shouldResetIdleTimer: true,
  });
  expect(resolveRealtimeIdleActivity("", " ", "")).toEqual({
    userStreaming: false,
    shouldResetIdleTimer: false,
  });
});
