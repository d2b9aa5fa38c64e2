/*
 * Plays samples through a real session coordinator and real player cores, with scripted sounds and
 * a scripted clock beneath them. openScreen builds one preview player for each test and records
 * its last state, the sounds it created, the fetched keys and the reported failures. A test
 * presses play, lets a sound tell its status or time pass, then checks the state together with
 * what is heard.
 */
import { ManagedFilePlayerCore } from "@/audio/managedFilePlayer";
import { type ScriptedSound, scriptedSound } from "@/audio/scriptedSounds";
import { AudioSessionCoordinator } from "@/audio/sessionCoordinator";
import type { CustomPersona, VoicePersona } from "@/features/tutors/personasApi";
import { scriptedClock, settled } from "@/platform/scriptedClock";
import { stopActivePersonaPreview } from "./activePreview";
import { createPreviewPlayer, type PreviewServices, QUIET } from "./previewPlayer";

const kai = { key: "kai" } as VoicePersona;
const jasmine = { key: "jasmine" } as VoicePersona;
/**
 * Having an id makes this a custom tutor, so its address comes from fetchCustomUrl and no
 * preloaded sound is looked for.
 */
const own = { id: "custom-1", key: "custom-1" } as CustomPersona;
const english = { lang: "en" };

function openScreen(change: Partial<PreviewServices<ManagedFilePlayerCore>> = {}) {
  const clock = scriptedClock();
  // The adapter does nothing, but who holds the session is decided by the coordinator itself.
  const session = new AudioSessionCoordinator({
    adapter: { applyProfile: async () => null, quiesce: async () => {}, idle: async () => {} },
    clock,
  });
  // In order of creation, so an index tells which player is meant, including one that was only
  // preloaded.
  const sounds: (ScriptedSound & { uri: string })[] = [];
  const reports: string[] = [];
  const fetched: string[] = [];
  const seen = { state: QUIET };
  const services: PreviewServices<ManagedFilePlayerCore> = {
    acquire: (lifecycle) => session.acquire("playback", lifecycle),
    release: (lease) => session.release(lease),
    isOwner: (lease) => session.isOwner(lease),
    async fetchPresetUrl(key) {
      fetched.push(key);
      return `/${key}`;
    },
    fetchCustomUrl: async ({ id }) => `/${id}`,
    createPlayer(uri) {
      const sound = Object.assign(scriptedSound(), { uri });
      sounds.push(sound);
      return new ManagedFilePlayerCore(sound, (lease) => session.isOwner(lease));
    },
    untilLoaded: async (player) => player.isLoaded,
    watchFailures: () => (error) => reports.push((error as Error).message),
    clock,
    ...change,
  };
  const preview = createPreviewPlayer(services, (state) => {
    seen.state = state;
  });
  // Judged by the commands a sound was given: it counts from "play" until "remove", even before it
  // has told that it is playing.
  const isSounding = ({ told }: ScriptedSound) => told.includes("play") && !told.includes("remove");
  const heard = () => sounds.filter(isSounding).map(({ uri }) => uri);
  const takeSession = (profile: "playback" | "capture") =>
    session.acquire(profile, { actor: "other", onPreempt() {}, quiesce: async () => {} });
  return { clock, session, sounds, reports, fetched, seen, preview, heard, takeSession };
}

test("a tutor is heard to the end, a second press stops, and another tutor takes over", async () => {
  const { preview, seen, sounds, heard } = openScreen();
  await preview.play(kai, english);
  // Being told to play is not enough; the phase stays "loading" until the sound itself tells that
  // it is playing.
  expect(seen.state).toEqual({ phase: "loading", error: null, previewingKey: "kai" });
  sounds[0]?.tell({ playing: true });
  expect(seen.state.phase).toBe("playing");
  await preview.play(own, english);
  expect(heard()).toEqual(["/custom-1"]);
  await preview.play(own, english);
  expect([seen.state, heard()]).toEqual([QUIET, []]);
  await preview.play(kai, english);
  // The third sound: kai, then the custom tutor, then kai once more.
  sounds[2]?.tell({ didJustFinish: true });
  expect([seen.state, heard()]).toEqual([QUIET, []]);
});

test("of several presses only the newest is heard, however late the others are answered", async () => {
  const answers: Record<string, (url: string) => void> = {};
  const { preview, seen, heard, reports } = openScreen({
    fetchPresetUrl: (key) =>
      new Promise((resolve) => {
        answers[key] = resolve;
      }),
  });
  const presses = [preview.play(kai, english)];
  // Lets the press get as far as its fetch, so that its answer can be held back.
  await settled();
  presses.push(preview.play(jasmine, english));
  await settled();
  // The newer press is answered first; kai's answer then comes to a turn that is over and must
  // create no sound.
  answers.jasmine?.("/jasmine");
  answers.kai?.("/kai");
  await Promise.all(presses);
  expect(heard()).toEqual(["/jasmine"]);
  expect(seen.state.previewingKey).toBe("jasmine");
  // Reaches the stop that the newest press registered, and ends the sample without an error or a
  // report.
  stopActivePersonaPreview();
  expect([seen.state, heard(), reports]).toEqual([QUIET, [], []]);
});

// The causes differ, but the learner sees one error; the message goes to the report. The blank
// address is trimmed to "" and so counts as missing.
test.each<[string, Partial<PreviewServices<ManagedFilePlayerCore>>]>([
  ["persona preview audio url missing", { fetchPresetUrl: async () => "  " }],
  ["no answer", { fetchPresetUrl: () => Promise.reject(new Error("no answer")) }],
  ["no device", { acquire: () => Promise.reject(new Error("no device")) }],
  [
    "persona preview play rejected",
    { createPlayer: () => new ManagedFilePlayerCore(scriptedSound(), () => false) },
  ],
])("a sample that cannot start says so: %s", async (message, change) => {
  const { preview, seen, reports, clock } = openScreen(change);
  await preview.play(kai, english);
  // Goes past the 15 seconds of the start limit, to show that a failure cancels it: no second
  // report comes, and the error does not turn into a timeout.
  await clock.pass(20_000);
  expect([seen.state, reports]).toEqual([{ ...QUIET, error: "preview_failed" }, [message]]);
});

test("a sample that breaks off has failed, one that never starts is given up", async () => {
  const { preview, seen, sounds, reports, clock, heard } = openScreen();
  await preview.play(kai, english);
  sounds[0]?.tell({ playing: true });
  // Longer than the start limit, which no longer counts once the sample plays.
  await clock.pass(20_000);
  expect(seen.state.phase).toBe("playing");
  sounds[0]?.tell({ playbackState: "failed" });
  expect(seen.state.error).toBe("preview_failed");
  await preview.play(kai, english);
  await clock.pass(15_000);
  expect([seen.state, heard()]).toEqual([{ ...QUIET, error: "preview_timeout" }, []]);
  // One for the break-off and one for the timeout.
  expect(reports).toHaveLength(2);
});

test("whoever takes the sound ends a sample in silence, and a recording does not let it begin", async () => {
  const { preview, seen, heard, reports, takeSession, session } = openScreen();
  await preview.play(kai, english);
  // The sample loses the session to the recording, which ends it like a normal stop, with no
  // error.
  const other = await takeSession("capture");
  expect([seen.state, heard()]).toEqual([QUIET, []]);
  // Ending the sample must not take the session from its new holder.
  expect(session.isOwner(other)).toBe(true);
  await preview.play(kai, english);
  // A busy session is shown to the learner but is not reported as a failure.
  expect([seen.state, reports]).toEqual([{ ...QUIET, error: "audio_busy" }, []]);
});

test("a sample that was loaded ahead is used for its own tutor only", async () => {
  const { preview, sounds, heard, fetched } = openScreen();
  await preview.preload(kai.key, english);
  await preview.play(jasmine, english);
  expect(heard()).toEqual(["/jasmine"]);
  // Spaces are trimmed and an empty commLang equals a missing one, so both forms give the key made
  // of "kai", "en" and "". The waiting sound is used, with no third sound and no further fetch.
  await preview.play(kai, { lang: " en ", commLang: "" });
  expect(heard()).toEqual(["/kai"]);
  expect([sounds.length, fetched]).toEqual([2, ["kai", "jasmine"]]);
  await preview.preload(jasmine.key, english);
  // Must remove both the sample that plays and the one that was only loaded ahead.
  preview.leave();
  expect(sounds.every(({ told }) => told.includes("remove"))).toBe(true);
});
