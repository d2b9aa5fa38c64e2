import type { AudioLeaseLifecycle } from "@/audio/audioLease";
import { scriptedSound } from "@/audio/scriptedSounds";
import { scriptedClock, settled } from "@/platform/scriptedClock";
import { createWordSnapSounds } from "./sounds";

function openSounds() {
  const clock = scriptedClock();
  const played: string[] = [];
  const released: number[] = [];
  const device = { owner: 1, grants: true, plays: true };
  let sound = scriptedSound();
  let lifecycle: AudioLeaseLifecycle | undefined;
  let endSpeech = () => {};
  const sounds = createWordSnapSounds({
    clock,
    createPlayer(cue) {
      const own = scriptedSound();
      sound = own;
      const play: ReturnType<Parameters<typeof createWordSnapSounds>[0]["createPlayer"]>["play"] = (
        _authority,
        onStatus,
      ) => {
        if (!device.plays) return false;
        if (onStatus) own.addListener("playbackStatusUpdate", onStatus);
        played.push(cue);
        return true;
      };
      return { play, playCaptureCue: play, dispose: () => played.push(`${cue} ends`) };
    },
    async acquire(asked) {
      if (!device.grants) return null;
      lifecycle = asked;
      device.owner = 2;
      return { id: 2, profile: "playback", actor: asked.actor, transitionEpoch: 2 };
    },
    release: async ({ id }) => void released.push(id),
    isOwner: ({ id }) => id === device.owner,
    haptic: (tone) => played.push(tone),
    speak: (text, language, { onEnded }) => {
      played.push(`${text} ${language}`);
      endSpeech = onEnded;
    },
    stopSpeaking: () => endSpeech(),
  });
  const lease = { id: 1, profile: "processed-capture", actor: "wordsnap", transitionEpoch: 1 } as const;
  return {
    ...sounds,
    clock,
    played,
    released,
    device,
    lease,
    tell: (status: Parameters<typeof sound.tell>[0]) => sound.tell(status),
    endSpeech: () => endSpeech(),
    losesDevice: () => lifecycle?.onPreempt("preempted"),
  };
}

type Sounds = ReturnType<typeof openSounds>;

/** After each of these the learner can be heard again. */
const ends: [string, (sounds: Sounds) => unknown][] = [
  ["when it is over", ({ tell }) => tell({ didJustFinish: true })],
  ["when it breaks off", ({ tell }) => tell({ isLoaded: false, playbackState: "failed" })],
  ["when it never tells of its end", ({ clock }) => clock.pass(1500)],
  ["when the question is over", ({ stopCaptureCue, lease }) => stopCaptureCue(lease)],
];

test.each(ends)("a countdown cue keeps the learner unheard, and no longer: %s", async (_name, end) => {
  const sounds = openSounds();
  sounds.playCountdown(3, sounds.lease);
  expect(sounds.canSendAudio()).toBe(false);
  await sounds.stopCaptureCue({ ...sounds.lease, id: 9 });
  expect(sounds.canSendAudio()).toBe(false);
  await end(sounds);
  expect(sounds.canSendAudio()).toBe(true);
  expect(sounds.played).toEqual(["countdown-3", "countdown-3 ends"]);
  expect(sounds.released).toEqual([]);
});

test("a cue without the right to play is silent", () => {
  const sounds = openSounds();
  sounds.playCountdown(3, { ...sounds.lease, actor: "practice" });
  sounds.playCountdown(3, { ...sounds.lease, id: 9 });
  expect(sounds.played).toEqual([]);
  sounds.device.plays = false;
  sounds.playCountdown(3, sounds.lease);
  expect(sounds.canSendAudio()).toBe(true);
});

test("whoever waits for the feedback always goes on, and the device is given back", async () => {
  const cases: [(sounds: Sounds) => unknown, number[]][] = [
    [({ tell }) => tell({ didJustFinish: true }), [2]],
    [({ stop }) => stop(), [2]],
    [({ losesDevice }) => losesDevice(), []],
    [({ playFeedback }) => void playFeedback("correct"), [2]],
  ];
  for (const [end, released] of cases) {
    const sounds = openSounds();
    const over = sounds.playFeedback("no_answer");
    await settled();
    expect(sounds.played).toEqual(["failure", "wrong"]);
    end(sounds);
    await over;
    expect(sounds.released).toEqual(released);
  }
  const busy = openSounds();
  busy.device.grants = false;
  await busy.playFeedback("correct");
  expect(busy.played).toEqual(["success"]);
});

test("the microphone does not hear the answer that is spoken", () => {
  const sounds = openSounds();
  const onDone = jest.fn();
  sounds.speakAnswer("sheep", undefined, onDone);
  expect(sounds.played).toEqual(["sheep en-US"]);
  expect(sounds.canSendAudio()).toBe(false);
  sounds.endSpeech();
  expect(onDone).toHaveBeenCalledTimes(1);
  expect(sounds.canSendAudio()).toBe(true);
});
