/*
 * Drives the audition player with scripted sounds, a scripted clock and a session coordinator
 * whose adapter does nothing, so that loading, time-outs and a lost sound can be played through
 * without a device. The stage records what the player tells its screen. A test presses, lets time
 * pass and compares the state, the sounds heard and the failures reported. The last test needs no
 * stage and checks the avatar's commands alone.
 */
import { ManagedFilePlayerCore } from "@/audio/managedFilePlayer";
import { type ScriptedSound, scriptedSound } from "@/audio/scriptedSounds";
import { AudioSessionCoordinator } from "@/audio/sessionCoordinator";
import { scriptedClock, settled } from "@/platform/scriptedClock";
import { type AuditionServices, createAuditionPlayer, openingState } from "./auditionPlayer";
import { auditionAvatarMessages } from "./avatarMessages";
import type { ShowcaseClip } from "./clips";

/**
 * Between 600 and 700 ms nobody speaks, and the last word ends at 1000 ms, long before the clip
 * does at 3000.
 */
const CLIP: ShowcaseClip = {
  text: "Hi there!",
  ms: 3000,
  words: [
    { text: "Hi", t: 400, d: 200 },
    { text: "there!", t: 700, d: 300 },
  ],
};

/**
 * Whatever is given in `change` replaces the service of the same name, as it is spread last.
 */
function openStage(change: Partial<AuditionServices> = {}) {
  const clock = scriptedClock();
  const session = new AudioSessionCoordinator({
    adapter: { applyProfile: async () => null, quiesce: async () => {}, idle: async () => {} },
    clock,
  });
  const sounds: Record<string, ScriptedSound> = {};
  // Names put in here before a play get a sound that is not loaded yet; a sound that exists
  // already is not changed by it.
  const late = new Set<string>();
  const reports: string[] = [];
  const seen = { state: openingState("kai", "idle"), progress: 0 };
  const player = createAuditionPlayer(
    {
      acquire: (lifecycle) => session.acquire("playback", lifecycle),
      release: (lease) => session.release(lease),
      isOwner: (lease) => session.isOwner(lease),
      loadManifest: async () => ({ clips: { "kai/greet": CLIP, "kai/wow": CLIP, "savage/greet": CLIP } }),
      createPlayer(tutor, line) {
        const name = `${tutor}/${line}`;
        sounds[name] = scriptedSound({ isLoaded: !late.has(name) });
        return new ManagedFilePlayerCore(sounds[name], (lease) => session.isOwner(lease));
      },
      watchFailures: () => (reason) => reports.push(reason),
      clock,
      ...change,
    },
    seen.state,
    (state) => {
      seen.state = state;
    },
    (progress) => {
      seen.progress = progress;
    },
  );
  // A sound counts as heard when its last "play" came after its last "pause" and it was not
  // removed. Without any "play" both indexes are -1, and it does not count.
  const heard = () =>
    Object.keys(sounds).filter((name) => {
      const told = sounds[name]?.told ?? [];
      return !told.includes("remove") && told.lastIndexOf("play") > told.lastIndexOf("pause");
    });
  // Another actor asks for the sound, which is how the player loses its own right or is refused
  // one.
  const takeSession = (profile: "playback" | "capture") =>
    session.acquire(profile, { actor: "other", onPreempt() {}, quiesce: async () => {} });
  return { clock, session, sounds, late, reports, seen, player, heard, takeSession };
}

test("a line is followed word by word, paused, resumed and heard to its end", async () => {
  const { player, sounds, seen, clock, heard } = openStage();
  await player.play("kai", "greet");
  const sound = sounds["kai/greet"] as ScriptedSound;
  sound.tell({ playing: true });
  Object.assign(sound, { currentTime: 0.75 });
  await clock.pass(50);
  // At 0.75 s the position is 750 ms: past the second word's start at 700, so index 1, and 750 of
  // 3000 is 0.25.
  expect([seen.state.phase, seen.state.wordIndex, seen.progress]).toEqual(["playing", 1, 0.25]);
  expect(player.getPlaybackLevel()).toBeGreaterThanOrEqual(0.5);
  player.pause();
  expect([seen.state.phase, heard(), player.getPlaybackLevel()]).toEqual(["paused", [], 0]);
  player.resume();
  sound.tell({ playing: true });
  // Only one name among the sounds shows that resuming went on with the same line and loaded no
  // other.
  expect([seen.state.phase, heard(), Object.keys(sounds)]).toEqual(["playing", ["kai/greet"], ["kai/greet"]]);
  sound.tell({ didJustFinish: true, currentTime: 3 });
  expect([seen.state.phase, seen.state.wordIndex, seen.progress]).toEqual(["ended", 1, 1]);
});

test("the newer press is the one that is heard, however late the other's file comes", async () => {
  const { player, sounds, late, heard, seen, clock, reports } = openStage();
  late.add("kai/greet");
  const first = player.play("kai", "greet");
  await settled();
  await player.play("savage", "greet");
  Object.assign(sounds["kai/greet"] ?? {}, { isLoaded: true });
  // Longer than the 10 seconds for which the first play waits, so its end is seen too: it neither
  // sounds nor reports a time-out, since its turn has passed.
  await clock.pass(11_000);
  await first;
  expect([heard(), seen.state.tutor, reports]).toEqual([["savage/greet"], "savage", []]);
});

test("a sound that is taken away while it loads stays paused, and begins anew when it is resumed", async () => {
  const { player, late, heard, seen, clock, reports, takeSession } = openStage();
  late.add("kai/greet");
  const play = player.play("kai", "greet");
  await settled();
  await takeSession("playback");
  await clock.pass(11_000);
  await play;
  expect([seen.state.phase, reports]).toEqual(["paused", []]);
  late.clear();
  // The loss came before the first play had anything to resume, so this starts the line again, now
  // with a sound that is loaded at once.
  player.resume();
  await settled();
  expect(heard()).toEqual(["kai/greet"]);
});

test("a right that is lost as soon as it was given pauses", async () => {
  // The session never gave out this lease, so the player gets a right that isOwner does not
  // confirm.
  const lease = { id: 1, profile: "playback", actor: "", transitionEpoch: 1 } as const;
  const { player, seen, reports } = openStage({ acquire: async () => lease });
  await player.play("kai", "greet");
  expect([seen.state.phase, reports]).toEqual(["paused", []]);
});

test("what cannot be heard says so, and a failure is reported once", async () => {
  const { player, late, sounds, seen, clock, reports, takeSession } = openStage();
  // The manifest has no such line, which gives the first of the three reasons.
  await player.play("kai", "twister");
  late.add("kai/greet");
  const play = player.play("kai", "greet");
  await clock.pass(10_100);
  await play;
  await player.play("kai", "wow");
  sounds["kai/wow"]?.tell({ playbackState: "failed" });
  expect([seen.state.phase, reports]).toEqual(["error", ["clip_missing", "ready_timeout", "native_error"]]);
  await takeSession("capture");
  await player.play("kai", "wow");
  // With the sound taken for a capture the play ends in "error", but the count stays at 3: a
  // refusal is not reported.
  expect([seen.state.phase, reports.length]).toEqual(["error", 3]);
});

test("a muted player mutes every clip, and lets go of everything with its screen", async () => {
  const { player, sounds, session, heard, seen } = openStage();
  const leave = player.mount();
  await settled();
  expect(seen.state.clip).toBe(CLIP);
  // No sound exists at this moment; the player has to remember the wish and apply it to the next
  // one.
  player.setMuted(true);
  await player.play("kai", "greet");
  expect(sounds["kai/greet"]?.muted).toBe(true);
  leave();
  expect(heard()).toEqual([]);
  // A lease can be had again after the screen has gone.
  expect(
    await session.acquire("playback", { actor: "", onPreempt() {}, quiesce: async () => {} }),
  ).not.toBeNull();
});

test("the living tutor is told every word of a clip, and which is the last", () => {
  const commands = auditionAvatarMessages(CLIP, "kai/greet/1");
  expect(commands.map(({ t }) => t)).toEqual(["reset", "lipSync", "performance", "word", "word"]);
  expect(commands.filter((command) => "sentenceEnd" in command)).toEqual([commands.at(-1)]);
});
