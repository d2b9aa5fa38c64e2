/*
 * Runs the article player with the real session coordinator, lease and reading session, while the
 * clock, the server's answers and the sounds are scripted. Each test opens a player, presses, lets
 * the pending promises settle, and compares the last state it was given with the commands that the
 * newest sound was told.
 */
import { ManagedFilePlayerCore } from "@/audio/managedFilePlayer";
import { type ScriptedSound, scriptedSound } from "@/audio/scriptedSounds";
import type { AudioLease } from "@/audio/session";
import { AudioSessionCoordinator } from "@/audio/sessionCoordinator";
import { sentenceRanges } from "@/features/articles/reading/sentences";
import { scriptedClock, settled } from "@/platform/scriptedClock";
import { utf8Length } from "@/services/utf8";
import { createArticlePlayer } from "./articlePlayer";
import { type ReadingState, SILENT } from "./player";

/**
 * All characters are single bytes, so bytes and characters agree. “It was dark. ” takes 13 of
 * them, and the second sentence begins at byte 13.
 */
const CONTENT = "It was dark. Nobody spoke.";

/** An article on a screen, over the real session, with the server and the sounds moved by hand. */
function open({ plans = [CONTENT] as (string | Error)[], isLoaded = true } = {}) {
  const clock = scriptedClock();
  const adapter = { applyProfile: async () => null, quiesce: async () => {}, idle: async () => {} };
  const session = new AudioSessionCoordinator({ adapter, clock });
  const sounds: ScriptedSound[] = [];
  const reports: string[] = [];
  let state: ReadingState = SILENT;
  // The latest answer of the session, kept so that holdsSession can ask whether that lease still
  // owns it.
  let granted: AudioLease | null = null;
  const chunk = { index: 0, byteStart: 0, byteEnd: utf8Length(CONTENT) };
  const player = createArticlePlayer(
    CONTENT,
    {
      clock,
      async acquire(lifecycle) {
        granted = await session.acquire("playback", lifecycle);
        return granted;
      },
      release: (lease) => session.release(lease),
      isOwner: (lease) => session.isOwner(lease),
      async getPlan() {
        // Each request uses up one entry of plans. When none is left the right text is served, so
        // two bad entries mean two failures and then a success.
        const content = plans.shift();
        if (content instanceof Error) throw content;
        return {
          content: content ?? CONTENT,
          plan: { version: 1, sentences: sentenceRanges(CONTENT), chunks: [chunk] },
        };
      },
      // The second mark puts byte 13 at 1000 ms. Starting at sentence 1 therefore shows up in the
      // tests as “seek 1”, in seconds.
      getChunk: async () => ({
        url: "speech",
        chunk,
        marks: [
          { t: 0, b: 0 },
          { t: 1000, b: 13 },
        ],
      }),
      createSound() {
        const sound = scriptedSound({ isLoaded });
        sounds.push(sound);
        return new ManagedFilePlayerCore(sound, (lease) => session.isOwner(lease));
      },
      watchFailures: () => (error) => reports.push(error.message),
    },
    () => {},
    (next) => {
      state = next;
    },
  );
  const other = { actor: "other", onPreempt() {}, quiesce: async () => {} };
  return {
    player,
    clock,
    reports,
    holdsSession: () => session.isOwner(granted),
    state: () => state,
    // There is none until a sound has been created, whatever the cast says; a test that may look
    // too early has to allow for undefined.
    sound: () => sounds.at(-1) as ScriptedSound,
    /** Somebody else is heard for a moment. */
    async interrupt() {
      // Acquiring takes the session from the player, and the release right after leaves it free
      // for the next press.
      await session.release(await session.acquire("playback", other));
      await settled();
    },
    call: () => session.acquire("call-duplex", other),
    // Without a number this is the play button, with one it is the choice of that sentence.
    async press(sentence?: number) {
      if (sentence === undefined) player.toggle();
      else player.playFrom(sentence);
      await settled();
    },
  };
}

const playing = (currentSentence: number) => ({ ...SILENT, currentSentence, isPlaying: true });

test("a press before the plan is there is not lost", async () => {
  const { player, state, sound } = open();
  // Nothing is awaited after opening, so the plan is still on its way at this press.
  player.playFrom(1);
  expect(state()).toEqual({ ...SILENT, isLoading: true });
  await settled();
  expect([sound().told, state()]).toEqual([["seek 1", "play"], playing(1)]);
});

test.each([
  ["another text", "It was dark.", "article changed; reload the article"],
  ["a failed request", new Error("offline"), "offline"],
])(
  "%s instead of the plan: an error for those who listen, and the next press tries again",
  async (_, plan, message) => {
    // The first bad answer meets the request made on opening, the second the one made by the
    // press.
    const { reports, state, press, player } = open({ plans: [plan, plan] });
    await settled();
    // Nobody has pressed yet, so the failure is reported but not shown.
    expect(state()).toEqual(SILENT);
    expect(reports).toEqual([message]);
    await press();
    expect(state()).toEqual({ ...SILENT, error: new Error(message), errorPhase: "plan" });
    player.clearError();
    // Clearing the error does not fetch anything; it takes this third request to get the right
    // plan.
    await press();
    expect(state()).toEqual(playing(0));
  },
);

test("another sentence that is chosen while the sound loads is the one that is read", async () => {
  const { press, clock, sound, state } = open({ isLoaded: false });
  await settled();
  await press(0);
  await clock.pass(100);
  // Comes while the sound is still not loaded. The commands below hold no “seek 0”, so the first
  // choice never reached the sound.
  await press(1);
  expect(state()).toEqual({ ...SILENT, currentSentence: 1, isLoading: true });
  sound().isLoaded = true;
  await clock.pass(50);
  expect([sound().told, state()]).toEqual([["seek 1", "play"], playing(1)]);
});

test("keeps the right to be heard during a pause, and gives it back at the end", async () => {
  const { holdsSession, press, sound, state } = open();
  await press(0);
  await press();
  expect(holdsSession()).toBe(true);
  await press();
  // Going on after the pause is a plain “play” with no second seek, so the place is kept.
  expect([sound().told, holdsSession()]).toEqual([["seek 0", "play", "pause", "play"], true]);
  sound().tell({ currentTime: 3, playing: false, didJustFinish: true });
  await settled();
  expect([state(), holdsSession()]).toEqual([SILENT, false]);
});

test("gives way to a word that is spoken, and starts again at the first sentence", async () => {
  const { press, interrupt, sound, state } = open();
  await press(1);
  await interrupt();
  // Losing the session removes the sound and resets the state to no sentence, which is why the
  // next press begins at 0 and not at 1.
  expect([sound().told.at(-1), state()]).toEqual(["remove", SILENT]);
  await press();
  expect([sound().told, state()]).toEqual([["seek 0", "play"], playing(0)]);
});

test("cannot be heard during a call", async () => {
  const { press, call, state } = open();
  // The call takes the session first, and the player gets no lease. The chosen sentence stays in
  // the state beside the error.
  await call();
  await press(1);
  const error = new Error("reading audio ownership lost");
  expect(state()).toEqual({ ...SILENT, currentSentence: 1, error, errorPhase: "chunk_playback" });
});

test("a pause before the right to be heard has come: nothing is heard, and no error is shown", async () => {
  const { player, press, sound, state } = open();
  await settled();
  player.playFrom(0);
  // Lets just one round of promises pass, so that the next press falls while the start is still
  // being prepared.
  await Promise.resolve();
  await press();
  expect(state()).toEqual({ ...SILENT, currentSentence: 0, isPaused: true });
  expect(sound()?.told ?? []).not.toContain("play");
  await press();
  expect(state()).toEqual(playing(0));
});
