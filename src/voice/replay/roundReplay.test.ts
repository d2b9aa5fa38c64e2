import { ManagedFilePlayerCore } from "@/audio/managedFilePlayer";
import { scriptedSound } from "@/audio/scriptedSounds";
import { scriptedClock, settled } from "@/platform/scriptedClock";
import { encodeBase64 } from "@/platform/storage/base64";
import { NativeStreamSink } from "@/voice/nativeStreamSink";
import { scriptedServices } from "@/voice/session/scriptedSession";
import { createRoundReplay } from "./roundReplay";

const SECOND = 48_000;
const clip = (seconds = 1) => encodeBase64(new Uint8Array(seconds * SECOND));

function setUp() {
  const clock = scriptedClock();
  const { services, audio, player, heard } = scriptedServices(clock);
  const news: string[] = [];
  const sounds = new Map<string, ReturnType<typeof scriptedSound>>();
  const server: { answer(url: string): Promise<{ status: number; seconds: number; type?: string }> } = {
    answer: async () => ({ status: 200, seconds: 1 }),
  };
  const replay = createRoundReplay(
    {
      ...services,
      createSink: (onDrained, onState, options) =>
        new NativeStreamSink(onDrained, onState, options, {
          player,
          isAudioOwner: services.isAudioOwner,
          clock,
        }),
      createPlayer(uri) {
        const sound = scriptedSound();
        sounds.set(uri, sound);
        return new ManagedFilePlayerCore(sound, services.isAudioOwner);
      },
      markAudioPlaybackStarted: async () => {},
      async fetch(url) {
        const { status, seconds, type = "audio/pcm" } = await server.answer(url);
        const arrayBuffer = async () => new ArrayBuffer(seconds * SECOND);
        return { ok: status === 200, status, headers: new Headers({ "content-type": type }), arrayBuffer };
      },
      reportError: ({ errorCode }) => news.push(errorCode),
    },
    () => ({
      onPlaybackStart: () => news.push("started"),
      onPlaybackEnd: () => news.push("ended"),
      onPlaybackCancelled: () => news.push("cancelled"),
      onPlaybackError: ({ message }) => news.push(message),
      onPlaybackChunkFinish: (ms) => news.push(`${ms} ms`),
    }),
    () => {},
  );
  const leave = replay.mount();
  const takeSound = (profile: "capture" | "playback") =>
    audio.acquire(profile, { actor: "somebody", onPreempt() {}, quiesce: async () => {} });
  return { clock, audio, replay, news, heard, sounds, server, leave, takeSound };
}

test("a clip is heard right after a stop, however long it is", async () => {
  const { replay, news, clock } = setUp();
  await replay.stop();
  for (const seconds of [1, 30]) {
    replay.playChunk(1, clip(seconds));
    replay.markStreamEnded();
    await settled();
    expect(replay.isPlaybackDrained()).toBe(false);
    await clock.pass(seconds * 1000);
    expect(replay.isPlaybackDrained()).toBe(true);
    await replay.stop();
  }
  expect(news).toEqual(["started", "1000 ms", "ended", "started", "30000 ms", "ended"]);
});

test("of two replies only the later one is heard, and nothing is said of the earlier", async () => {
  const { replay, news, clock, sounds, server } = setUp();
  const asked: string[] = [];
  server.answer = async (url) => {
    asked.push(url);
    return { status: 200, seconds: 1 };
  };
  await Promise.all([replay.playUrl("/first.pcm"), replay.playUrl("/second.pcm")]);
  expect(asked).toEqual(["/second.pcm"]);
  await settled();
  void replay.playUrl("/third.MP3?size=2");
  await settled();
  const third = sounds.get("/third.MP3?size=2");
  third?.tell({ currentTime: 1 });
  third?.tell({ currentTime: 3, playing: false, didJustFinish: true });
  await clock.pass(60_000);
  expect(news).toEqual(["started", "started", "ended"]);
  expect(replay.getPlayedMs()).toBe(3000);
});

test("frames that were kept are heard again; where one is broken the server's copy takes their place", async () => {
  const { replay, news, heard, clock, server } = setUp();
  const frames = [1, 2].map((seq) => ({ seq, codec: "pcm" as const, data: clip() }));
  await replay.playFrames(frames, "/copy.pcm");
  await clock.pass(2000);
  expect(heard).toEqual([1, 2]);
  server.answer = async () => ({ status: 404, seconds: 1 });
  const broken = [...frames, { seq: 3, codec: "pcm" as const, data: "" }];
  await replay.playFrames(broken, "/copy.pcm");
  await replay.playFrames(broken);
  expect(news).toEqual([
    ...["started", "2000 ms", "ended"],
    ...["VOICE_PLAYBACK_FAILED", "audio fetch failed: 404"],
    ...["VOICE_PLAYBACK_FAILED", "empty cached audio"],
  ]);
});

test("a reply that does not begin, and one that finds the sound taken, have failed", async () => {
  const { replay, news, clock, server, takeSound } = setUp();
  server.answer = () => new Promise(() => {});
  void replay.playUrl("/slow.pcm");
  await clock.pass(14_999);
  expect(news).toEqual([]);
  await clock.pass(1);
  server.answer = async () => ({ status: 200, seconds: 0 });
  await replay.playUrl("/empty.pcm");
  server.answer = async () => ({ status: 200, seconds: 1, type: "text/html" });
  await replay.playUrl("/behind-a-log-in.pcm");
  await takeSound("capture");
  await replay.playUrl("/any.mp3");
  expect(news.filter((line) => line !== "VOICE_PLAYBACK_FAILED")).toEqual([
    "audio playback start timed out",
    "empty audio response",
    "a page came, no audio",
    "audio device busy",
  ]);
});

test("whoever needs the sound gets it; what was heard is cancelled, and the next reply takes it again", async () => {
  const { replay, news, clock, audio, takeSound } = setUp();
  await replay.playUrl("/reply.pcm");
  await settled();
  const other = await takeSound("playback");
  await audio.release(other);
  await replay.playUrl("/reply.pcm");
  await clock.pass(1000);
  expect(news).toEqual(["started", "cancelled", "started", "1000 ms", "ended"]);
});

test("a stop is told where something sounded, and leaving a screen never is", async () => {
  const { replay, news, leave, takeSound } = setUp();
  await replay.stop();
  await replay.playUrl("/reply.pcm");
  await replay.stop({ notifyPlaybackEnd: false });
  await replay.playUrl("/reply.pcm");
  await replay.stop();
  expect(news).toEqual(["started", "started", "cancelled"]);
  await replay.playUrl("/reply.pcm");
  leave();
  await settled();
  expect(news.slice(3)).toEqual(["started"]);
  expect(await takeSound("playback")).not.toBeNull();
});
