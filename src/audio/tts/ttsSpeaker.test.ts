import { ManagedFilePlayerCore } from "@/audio/managedFilePlayer";
import { type ScriptedSound, scriptedSound } from "@/audio/scriptedSounds";
import { AudioSessionCoordinator } from "@/audio/sessionCoordinator";
import { scriptedClock, settled } from "@/platform/scriptedClock";
import { createTtsSpeaker, SILENT, type TtsServices } from "./ttsSpeaker";

const remote = (text: string) => `https://cdn.test/${text}`;
const local = (text: string) => `cache/tts/${text}.mp3`;

/** A promise that the test settles. */
function held<T>() {
  let settle = { resolve: (_value: T) => {}, reject: (_error: Error) => {} };
  const promise = new Promise<T>((resolve, reject) => {
    settle = { resolve, reject };
  });
  return { promise, ...settle };
}

/** A screen's voice over the real session, with sounds, files and a server moved by hand. */
function openScreen(change: Partial<TtsServices> = {}) {
  const clock = scriptedClock();
  let isIdle = true;
  const session = new AudioSessionCoordinator({
    adapter: {
      async applyProfile() {
        isIdle = false;
        return null;
      },
      async quiesce() {},
      async idle() {
        isIdle = true;
      },
    },
    clock,
  });
  const sounds: Record<string, ScriptedSound> = {};
  const notYetLoaded = new Set<string>();
  const files = new Set<string>();
  const log: string[] = [];
  const services: TtsServices = {
    acquire: (lifecycle) => session.acquire("playback", lifecycle),
    release: (lease) => session.release(lease),
    isOwner: (lease) => session.isOwner(lease),
    resolveLanguage: async (language) => language ?? "en",
    findLocalFile: async (text) => (files.has(text) ? local(text) : null),
    fetchLocalFile: () => new Promise(() => {}),
    discardLocalFile: async (text) => {
      files.delete(text);
    },
    resolveIdentity: async (text) => ({
      url: remote(text),
      cacheKey: text,
      contentType: "",
      visibility: "",
      requestId: "",
    }),
    createPlayer(uri) {
      sounds[uri] = scriptedSound({ isLoaded: !notYetLoaded.has(uri) });
      return new ManagedFilePlayerCore(sounds[uri], (lease) => session.isOwner(lease));
    },
    async speakWithDevice(text) {
      log.push(`device says ${text}`);
      return true;
    },
    stopDevice: async () => log.push("device stops") > 0,
    record: (event, data) => log.push(`${event} ${(data as { transport?: string }).transport ?? ""}`.trim()),
    watchFailures: () => (errorCode) => log.push(errorCode),
    clock,
    ...change,
  };
  const seen = { state: SILENT };
  const speaker = createTtsSpeaker(services, "word", (state) => {
    seen.state = state;
  });
  const isDeviceIdle = () => isIdle;
  const leave = speaker.mount();
  const acquireElsewhere = (profile: "playback" | "capture") =>
    session.acquire(profile, { actor: "other", onPreempt() {}, quiesce: async () => {} });
  const playing = (text: string) => ({ ...SILENT, isPlaying: true, activeText: text });
  return {
    clock,
    session,
    isDeviceIdle,
    sounds,
    notYetLoaded,
    files,
    log,
    speaker,
    leave,
    seen,
    playing,
    acquireElsewhere,
  };
}

test("a text on the device plays from there, and its caller hears of the end once it is silent", async () => {
  const { files, sounds, log, speaker, seen, playing, clock, isDeviceIdle } = openScreen();
  files.add("hello");
  const onEnded = jest.fn(() => expect(seen.state).toEqual(SILENT));
  await speaker.speak("hello", "en", { onEnded });
  expect(seen.state).toEqual(playing("hello"));
  expect(log).toEqual(["player_ready local", "playback_started"]);
  sounds[local("hello")]?.tell({ didJustFinish: true });
  sounds[local("hello")]?.tell({ didJustFinish: true });
  expect(onEnded).toHaveBeenCalledTimes(1);
  await clock.pass(200);
  expect(isDeviceIdle()).toBe(true);
});

test("of several presses only the newest is heard, however late the others are answered", async () => {
  const answers = { first: held<string>(), second: held<string>() };
  const { sounds, speaker, seen, playing, files } = openScreen({
    async resolveIdentity(text) {
      const url = await answers[text as "first" | "second"].promise;
      return { url, cacheKey: "", contentType: "", visibility: "", requestId: "" };
    },
  });
  files.add("third");
  const states = ["first", "second"].map((text) => speaker.speak(text));
  await settled();
  expect(seen.state).toEqual({ ...SILENT, isLoading: true, activeText: "second" });
  await speaker.speak("third");
  answers.second.reject(new Error("too late"));
  answers.first.resolve(remote("first"));
  await Promise.all(states);
  expect(Object.keys(sounds)).toEqual([local("third")]);
  expect(seen.state).toEqual(playing("third"));
  await speaker.speak("  ");
  expect(seen.state).toEqual(playing("third"));
});

test("while a sound is still loading over the network, the downloaded file takes its place", async () => {
  const download = held<string>();
  const { notYetLoaded, clock, sounds, log, speaker, seen, playing } = openScreen({
    fetchLocalFile: () => download.promise,
  });
  notYetLoaded.add(remote("hello"));
  void speaker.speak("hello");
  await clock.pass(1000);
  expect(seen.state.isLoading).toBe(true);
  download.resolve(local("hello"));
  await clock.pass(50);
  expect(sounds[remote("hello")]?.told).toEqual(["pause", "remove"]);
  expect(sounds[local("hello")]?.told).toEqual(["play"]);
  expect(seen.state).toEqual(playing("hello"));
  expect(log).toEqual(["playback_identity", "player_ready remote", "player_ready local", "playback_started"]);
});

test("whoever takes the session ends the speech at once, and the same press speaks again later", async () => {
  const { files, sounds, speaker, seen, playing, session, acquireElsewhere } = openScreen();
  files.add("hello");
  const onEnded = jest.fn();
  await speaker.speak("hello", "en", { onEnded });
  const recorder = await acquireElsewhere("capture");
  expect(seen.state).toEqual(SILENT);
  expect(sounds[local("hello")]?.told).toEqual(["play", "pause", "remove"]);

  await speaker.speak("hello", "en", { onEnded });
  expect(seen.state).toEqual(SILENT);
  expect(session.isOwner(recorder)).toBe(true);

  await session.release(recorder);
  await speaker.speak("hello", "en", { onEnded });
  expect(seen.state).toEqual(playing("hello"));
  expect(onEnded).not.toHaveBeenCalled();
});

test("without the server the device's own voice speaks", async () => {
  const speech = held<boolean>();
  const offline = () => Promise.reject(new Error("offline"));
  const { log, speaker, seen, playing } = openScreen({
    resolveIdentity: offline,
    fetchLocalFile: offline,
    speakWithDevice: () => speech.promise,
  });
  jest.spyOn(console, "warn").mockImplementation(() => {});
  const onEnded = jest.fn();
  const spoken = speaker.speak("hello", "en", { onEnded });
  await settled();
  expect(seen.state).toEqual(playing("hello"));
  speech.resolve(false);
  await spoken;
  expect(seen.state).toEqual(SILENT);
  expect(onEnded).toHaveBeenCalledTimes(1);
  expect(log).toEqual(["device_fallback"]);
});

test("a press during the device's speech stops that speech before anything else sounds", async () => {
  const stopped = held<boolean>();
  const { files, sounds, speaker } = openScreen({
    resolveIdentity: () => Promise.reject(new Error("offline")),
    fetchLocalFile: () => Promise.reject(new Error("offline")),
    speakWithDevice: () => new Promise(() => {}),
    stopDevice: () => stopped.promise,
  });
  jest.spyOn(console, "warn").mockImplementation(() => {});
  void speaker.speak("hello");
  await settled();
  files.add("next");
  void speaker.speak("next");
  await settled();
  expect(sounds).toEqual({});
  stopped.resolve(true);
  await settled();
  expect(sounds[local("next")]?.told).toEqual(["play"]);
});

test("a file that does not load is thrown away, and the device speaks instead", async () => {
  const { files, notYetLoaded, clock, log, speaker } = openScreen();
  jest.spyOn(console, "warn").mockImplementation(() => {});
  files.add("hello");
  notYetLoaded.add(local("hello"));
  void speaker.speak("hello");
  await clock.pass(8100);
  expect(files.has("hello")).toBe(false);
  expect(log).toEqual([
    "player_ready local",
    "TTS_PLAYER_LOAD_FAILED",
    "device_fallback",
    "device says hello",
  ]);
});

test("a sound that cannot be had at all does not keep its listener waiting", async () => {
  const download = held<string>();
  const { notYetLoaded, sounds, clock, log, speaker } = openScreen({
    fetchLocalFile: () => download.promise,
  });
  jest.spyOn(console, "warn").mockImplementation(() => {});
  notYetLoaded.add(remote("hello"));
  void speaker.speak("hello");
  await settled();
  Object.assign(sounds[remote("hello")] ?? {}, { hasFailed: true });
  await clock.pass(100);
  expect(log).toEqual(["playback_identity"]);
  download.reject(new Error("offline"));
  await clock.pass(50);
  expect(log.at(-1)).toBe("device says hello");
});

test("the indicator stops a moment before the sound; a pause and its end show at once", async () => {
  const { files, sounds, clock, speaker, seen, playing } = openScreen();
  files.add("hello");
  const onEnded = jest.fn();
  await speaker.speak("hello", "en", { onEnded });
  const sound = sounds[local("hello")];
  sound?.tell({ currentTime: 1, duration: 3 });
  speaker.pause();
  expect(seen.state).toEqual({ ...playing("hello"), isPlaying: false, isPaused: true });
  await clock.pass(5000);
  speaker.resume();
  expect(seen.state).toEqual(playing("hello"));
  sound?.tell({ currentTime: 1, duration: 3 });
  await clock.pass(1399);
  expect(seen.state).toEqual(playing("hello"));
  await clock.pass(1);
  sound?.tell({ currentTime: 2.5, duration: 3 });
  expect(seen.state).toEqual({ ...playing("hello"), isPlaying: false });
  expect(onEnded).not.toHaveBeenCalled();
  sound?.tell({ didJustFinish: true });
  expect(onEnded).toHaveBeenCalled();
});

test("a sound that breaks off is over, so that nobody waits for its end", async () => {
  const { sounds, speaker, seen } = openScreen();
  const onEnded = jest.fn();
  await speaker.speak("hello", "en", { onEnded });
  sounds[remote("hello")]?.tell({ isLoaded: false, playing: false, playbackState: "failed" });
  expect(seen.state).toEqual(SILENT);
  expect(onEnded).toHaveBeenCalledTimes(1);
});

test("a text made ready in one language is not spoken for another", async () => {
  const { sounds, log, speaker } = openScreen({
    fetchLocalFile: async (text, language) => `${local(text)}?${language}`,
  });
  speaker.preload("chat", "fr");
  await settled();
  await speaker.speak("chat", "en");
  expect(sounds[`${local("chat")}?fr`]?.told).toEqual([]);
  expect(sounds[remote("chat")]?.told).toEqual(["play"]);
  log.length = 0;
  await speaker.speak("chat", "fr");
  expect(sounds[`${local("chat")}?fr`]?.told).toEqual(["play"]);
  expect(log).toEqual(["player_ready preloaded"]);
});

test("of several texts that are made ready the newest stays, however late the others come", async () => {
  const answers = { first: held<string>(), second: held<string>() };
  const { sounds, speaker } = openScreen({
    fetchLocalFile: (text) => answers[text as "first" | "second"].promise,
  });
  speaker.preload("first");
  await settled();
  speaker.preload("second");
  await settled();
  answers.second.resolve(local("second"));
  await settled();
  answers.first.resolve(local("first"));
  await settled();
  expect(Object.keys(sounds)).toEqual([local("second")]);
  await speaker.speak("second");
  expect(sounds[local("second")]?.told).toEqual(["play"]);
});

test("nothing sounds or changes once the screen has gone", async () => {
  const { files, sounds, speaker, leave, seen, playing, clock, isDeviceIdle } = openScreen({
    fetchLocalFile: async (text) => local(text),
  });
  files.add("hello");
  speaker.preload("next");
  await speaker.speak("hello");
  leave();
  await speaker.speak("late");
  expect(Object.values(sounds).map(({ told }) => told.at(-1))).toEqual(["remove", "remove"]);
  expect(seen.state).toEqual(playing("hello"));
  await clock.pass(200);
  expect(isDeviceIdle()).toBe(true);
});
