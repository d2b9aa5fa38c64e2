/*
 * Drives the player of a single text through playing, pausing, interruptions and failures, and
 * compares the state it reports with the commands its sound received. Each test calls open, which
 * joins the player to a real session coordinator and leaves the clock, the server's answers and
 * the sounds to the test. The player starts its work without returning a promise, so play and
 * toggle wait for settled before anything is compared.
 */
import { ManagedFilePlayerCore } from "@/audio/managedFilePlayer";
import { type ScriptedSound, scriptedSound } from "@/audio/scriptedSounds";
import { AudioSessionCoordinator } from "@/audio/sessionCoordinator";
import type { ReadingAudioAsset } from "@/features/articles/reading/api";
import { splitIntoSentences } from "@/features/articles/reading/sentences";
import { scriptedClock, settled } from "@/platform/scriptedClock";
import { type ReadingState, SILENT } from "./player";
import { createTextPlayer } from "./textPlayer";

const TEXT = "Hello world. How are you? Fine.";
/**
 * The bytes are where the sentences begin: "Hello world. " takes 13 bytes and "How are you? "
 * another 13, so sentence 1 starts at 0.9 s and sentence 2 at 2 s.
 */
const MARKS = [
  { t: 0, b: 0 },
  { t: 900, b: 13 },
  { t: 2000, b: 26 },
];

/** A text on a screen, over the real session, with the server and the sounds moved by hand. */
function open({ marks = MARKS, isLoaded = true, answers = [] as Promise<void>[] } = {}) {
  const clock = scriptedClock();
  const adapter = { applyProfile: async () => null, quiesce: async () => {}, idle: async () => {} };
  const session = new AudioSessionCoordinator({ adapter, clock });
  const sounds: ScriptedSound[] = [];
  let requests = 0;
  let state: ReadingState = SILENT;
  const player = createTextPlayer(
    { text: TEXT, sentences: splitIntoSentences(TEXT) },
    {
      clock,
      acquire: (lifecycle) => session.acquire("playback", lifecycle),
      release: (lease) => session.release(lease),
      isOwner: (lease) => session.isOwner(lease),
      async resolveAudio(): Promise<ReadingAudioAsset> {
        requests += 1;
        // Holds the answer back until the next promise of the test resolves; with an empty list
        // there is nothing to wait for.
        await answers.shift();
        return { url: "speech", marks };
      },
      createSound() {
        const sound = scriptedSound({ isLoaded });
        sounds.push(sound);
        return new ManagedFilePlayerCore(sound, (lease) => session.isOwner(lease));
      },
    },
    (next) => {
      state = next;
    },
  );
  return {
    player,
    clock,
    state: () => state,
    requests: () => requests,
    // The newest sound, since the player makes another one after a reset; undefined as long as
    // none was made.
    sound: () => sounds.at(-1) as ScriptedSound,
    /** Somebody else wants to be heard. */
    interrupt: (profile: "playback" | "call-duplex") =>
      session.acquire(profile, { actor: "other", onPreempt() {}, quiesce: async () => {} }),
    async play(sentence: number) {
      player.playFrom(sentence);
      await settled();
    },
    async toggle() {
      player.toggle();
      await settled();
    },
  };
}

const playing = (currentSentence: number) => ({ ...SILENT, currentSentence, isPlaying: true });

test("reads from a sentence to the end; the second time without asking the server", async () => {
  const { player, play, toggle, sound, state, requests } = open();
  await play(1);
  expect([sound().told, state()]).toEqual([["seek 0.9", "play"], playing(1)]);
  for (const currentTime of [1, 1.5, 1.98]) sound().tell({ currentTime });
  // 1.98 s lies before the mark at 2000 ms, yet sentence 2 is lit already.
  expect(state()).toEqual(playing(2));
  sound().tell({ currentTime: 3, playing: false, didJustFinish: true });
  await settled();
  expect([sound().told.at(-1), state()]).toEqual(["remove", SILENT]);
  // The first status at 1 s only sets the starting point; the steps from there to 3 s add up to
  // 2000 ms.
  expect(player.getListenStats()).toEqual({ listenedMs: 2000, durationMs: 3000 });
  await toggle();
  // After the end no sentence is lit, so the press starts at sentence 0, with a new sound but the
  // answer that was kept.
  expect([requests(), sound().told, state()]).toEqual([1, ["seek 0", "play"], playing(0)]);
});

test("pause and go on", async () => {
  const { play, toggle, sound, state } = open();
  await play(0);
  await toggle();
  expect(state()).toEqual({ ...SILENT, currentSentence: 0, isPaused: true });
  await toggle();
  // The target is cleared once the sound plays, so going on needs no second seek.
  expect([sound().told, state()]).toEqual([["seek 0", "play", "pause", "play"], playing(0)]);
});

test("a sound that is not loaded for a moment after it was moved is heard all the same", async () => {
  const { play, toggle, clock, sound, state } = open({ isLoaded: false });
  await play(0);
  const moved = sound();
  // Replaces the scripted seek, which is why no seek appears in what the sound was told.
  moved.seekTo = async () => {
    moved.isLoaded = false;
  };
  moved.isLoaded = true;
  await clock.pass(50);
  expect([moved.told, state()]).toEqual([["play"], playing(0)]);
  await toggle();
  await toggle();
  // Going on, unlike moving to a sentence, waits until the sound is loaded again.
  expect(state()).toEqual({ ...SILENT, currentSentence: 0, isLoading: true });
  moved.isLoaded = true;
  await clock.pass(50);
  expect([moved.told, state()]).toEqual([["play", "pause", "play"], playing(0)]);
});

test("headphones that are pulled out count as a pause", async () => {
  const { play, toggle, sound, state } = open();
  await play(1);
  sound().tell({ currentTime: 1 });
  sound().tell({ currentTime: 1, playing: false });
  expect(state()).toEqual({ ...SILENT, currentSentence: 1, isPaused: true });
  await toggle();
  expect(state()).toEqual(playing(1));
});

test("a pause just after another sentence was chosen: it goes on there", async () => {
  const { player, play, toggle, sound, state } = open();
  await play(0);
  player.playFrom(2);
  // The start for sentence 2 still waits for its lease here, so this press cancels it before it
  // seeks, and the sentence stays the target for the next press.
  await toggle();
  expect(state()).toEqual({ ...SILENT, currentSentence: 2, isPaused: true });
  expect(sound().told.at(-1)).toBe("pause");
  await toggle();
  expect([sound().told.slice(-2), state()]).toEqual([["seek 2", "play"], playing(2)]);
});

test("gives way to a word that is spoken, and comes back with a press", async () => {
  const { play, toggle, sound, state, interrupt, requests } = open();
  await play(1);
  await interrupt("playback");
  expect([sound().told.at(-1), state()]).toEqual(["remove", SILENT]);
  await toggle();
  // Losing the session clears the lit sentence, so reading begins at 0 again, but the server's
  // answer is kept.
  expect([requests(), state()]).toEqual([1, playing(0)]);
});

test("stays silent during a call, without an error", async () => {
  const { play, state, interrupt } = open();
  await interrupt("call-duplex");
  await play(1);
  expect(state()).toEqual(SILENT);
});

test("without marks only the first sentence can be started, and stays lit", async () => {
  const { play, sound, state } = open({ marks: [] });
  await play(0);
  sound().tell({ currentTime: 2.5 });
  expect(state()).toEqual(playing(0));
  await play(1);
  const error = new Error("reading sentence timeline is unavailable");
  expect(state()).toEqual({ ...SILENT, error, errorPhase: "play-from" });
});

test("a sound that does not load in time is an error, after which the server is asked again", async () => {
  const { play, clock, state, requests } = open({ isLoaded: false });
  await play(0);
  await clock.pass(8100);
  expect(state().error?.message).toBe("reading audio is not loaded");
  await play(0);
  // The failure dropped the kept answer, hence the second request.
  expect([requests(), state()]).toEqual([2, { ...SILENT, currentSentence: 0, isLoading: true }]);
});

test("another sentence that is chosen while the sound loads is the one that is read", async () => {
  const { play, clock, sound, state } = open({ isLoaded: false });
  await play(1);
  await clock.pass(100);
  await play(2);
  expect(state()).toEqual({ ...SILENT, currentSentence: 2, isLoading: true });
  sound().isLoaded = true;
  await clock.pass(50);
  // Both starts share one sound. The older one finds its generation overtaken when its wait ends,
  // so there is no seek to sentence 1.
  expect([sound().told, state()]).toEqual([["seek 2", "play"], playing(2)]);
});

test("an answer that comes after the text was stopped is not heard", async () => {
  const arrives = { now: () => {} };
  const answers = [
    new Promise<void>((resolve) => {
      arrives.now = resolve;
    }),
  ];
  const { player, play, sound, state } = open({ answers });
  await play(0);
  player.stop();
  arrives.now();
  await settled();
  // The answer belonged to an older resource generation, so no sound was ever made from it.
  expect([sound(), state()]).toEqual([undefined, SILENT]);
  await play(2);
  expect([sound().told, state()]).toEqual([["seek 2", "play"], playing(2)]);
});
