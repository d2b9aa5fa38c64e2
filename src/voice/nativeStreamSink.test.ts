import type { AudioLease } from "@/audio/audioLease";
import { scriptedClock, settled } from "@/platform/scriptedClock";
import type { PcmStreamPlayer, PlaybackStateEvent } from "@/platform/sound/pcmAudio";
import { NativeStreamSink } from "./nativeStreamSink";

const playback: AudioLease = { id: 1, profile: "playback", actor: "test", transitionEpoch: 100 };
const call: AudioLease = { id: 1, profile: "call-duplex", actor: "test", transitionEpoch: 100 };

function setUp() {
  const news: string[] = [];
  const frames: number[] = [];
  const clock = scriptedClock();
  const script = { owner: 1, position: async () => 0 };
  let listener = (_event: PlaybackStateEvent) => {};
  const player = {
    addListener(_name: string, callback: typeof listener) {
      listener = callback;
      return { remove() {} };
    },
    reset: async () => {},
    appendFrame: async (sequence: number) => {
      frames.push(sequence);
    },
    markStreamEnded: async () => {},
    stop: async () => {},
    getPositionMs: () => script.position(),
    getPlaybackRms: async () => 0.5,
  } as unknown as PcmStreamPlayer;
  const sink = new NativeStreamSink(
    () => news.push("drained"),
    undefined,
    {
      onFailed: (reason) => news.push(`failed: ${reason}`),
      onCancelled: () => news.push("cancelled"),
    },
    { player, isAudioOwner: ({ id }) => id === script.owner, clock },
  );
  const tell = (state: PlaybackStateEvent["state"], changes: Partial<PlaybackStateEvent> = {}) =>
    listener({
      state,
      positionMs: 40,
      bufferedMs: 0,
      transitionEpoch: 100,
      streamGeneration: sink.currentGeneration(),
      engineGeneration: 5,
      ...changes,
    });
  const push = (sequence = 1) => sink.pushFrame(sequence, 0, new Uint8Array(2));
  return { sink, news, frames, clock, script, tell, push };
}

test("a reply has drained when all of it was played after its end, and tells so once", async () => {
  const { sink, news, tell, push } = setUp();
  push();
  await sink.activate(playback);
  tell("rebuffering");
  expect(sink.isPlaying()).toBe(false);
  tell("playing");
  tell("rebuffering");
  expect(sink.isPlaying()).toBe(true);
  tell("idle");
  expect(news).toEqual([]);
  sink.endStream();
  tell("idle");
  tell("idle");
  expect(news).toEqual(["drained"]);
  expect(sink.getPlayedMs()).toBe(40);
});

test("a reply whose sound never began has failed; one without any sound is over a moment after its end", async () => {
  const { sink, news, clock, tell, push } = setUp();
  await sink.activate(playback);
  push();
  sink.endStream();
  tell("idle");
  expect(news).toEqual(["failed: native_failure"]);

  sink.resetForTurn();
  sink.pushFrame(1, 0, new Uint8Array());
  sink.endStream();
  expect(news).toEqual(["failed: native_failure"]);
  await clock.pass(20_000);
  expect(news).toEqual(["failed: native_failure", "drained"]);

  sink.resetForTurn();
  sink.endStream();
  sink.resetForTurn();
  sink.endStream();
  sink.interruptStop();
  await clock.pass(20_000);
  expect(news).toEqual(["failed: native_failure", "drained", "cancelled"]);
});

test("only events of this lease, this turn and this engine count", async () => {
  const { sink, tell, push } = setUp();
  push();
  await sink.activate(playback);
  tell("playing", { transitionEpoch: 99 });
  tell("playing", { streamGeneration: sink.currentGeneration() - 1 });
  expect(sink.isPlaying()).toBe(false);
  tell("playing");
  tell("stopped", { engineGeneration: 4 });
  expect(sink.isPlaying()).toBe(true);
  sink.setRouteAvailable(false);
  expect(sink.isPlaying()).toBe(false);
});

test("an interrupted reply is cancelled, and the next one of a call sounds under the same lease", async () => {
  const { sink, news, frames, tell, push } = setUp();
  push(1);
  await sink.activate(call);
  tell("playing");
  sink.interruptStop();
  push(2);
  expect(news).toEqual(["cancelled"]);
  sink.resetForTurn();
  push(3);
  await settled();
  expect(frames).toEqual([1, 3]);
  tell("playing", { engineGeneration: 1 });
  expect(sink.isPlaying()).toBe(true);
});

test("what the player answers for an earlier turn is dropped", async () => {
  const { sink, clock, script, tell, push } = setUp();
  push();
  await sink.activate(call);
  tell("playing");
  script.position = async () => 140;
  await clock.pass(100);
  expect([sink.getPlayedMs(), sink.getPlaybackRms()]).toEqual([140, 0.5]);

  let answer = (_position: number) => {};
  script.position = () =>
    new Promise((resolve) => {
      answer = resolve;
    });
  const refreshed = sink.refreshPlaybackProgress();
  sink.resetForTurn();
  answer(900);
  await refreshed;
  expect([sink.getPlayedMs(), sink.getPlaybackRms()]).toEqual([0, 0]);

  // The player knows nothing of the next turn before its first sound.
  script.position = async () => 900;
  await sink.refreshPlaybackProgress();
  expect(sink.getPlayedMs()).toBe(0);
  push();
  tell("playing");
  await sink.refreshPlaybackProgress();
  expect(sink.getPlayedMs()).toBe(900);
});

test("a chunk that cannot be read, and a lease that does not come in time, fail the reply", async () => {
  const { sink, news, clock, push } = setUp();
  sink.pushBase64(1, "pcm", "?");
  expect(news).toEqual(["failed: native_failure"]);
  sink.resetForTurn();
  push();
  await clock.pass(10_000);
  expect(news).toEqual(["failed: native_failure", "failed: wait_timeout"]);
});

test("nobody is told anything after the sink has gone", async () => {
  const { sink, news, tell, push } = setUp();
  push();
  await sink.activate(playback);
  tell("playing");
  sink.dispose();
  await settled();
  expect(news).toEqual([]);
});
