/*
 * Runs the managed file player and the phone's sound player on a fake expo-audio. The fake writes
 * each command into one list, which the tests compare as an exact sequence, and keeps status
 * listeners in a set, so a test can speak for the system. List and set are shared by the whole
 * file, so the second test empties both before it makes its player.
 */
import { createSoundPlayer } from "@/platform/sound/soundPlayer";
import { ManagedFilePlayerCore } from "./managedFilePlayer";
import { scriptedAuthority } from "./scriptedSounds";

const told: string[] = [];
const mockListeners = new Set<(status: object) => void>();

jest.mock("./session", () => ({}));
jest.mock("expo-audio", () => ({
  /** A player of the phone: once it is released, every touch fails. */
  createAudioPlayer() {
    let isReleased = false;
    const player: Record<string, unknown> = {
      isLoaded: true,
      addListener(_event: string, listener: (status: object) => void) {
        mockListeners.add(listener);
        return { remove: () => mockListeners.delete(listener) };
      },
      seekTo: async (...where: number[]) => told.push(`seek ${where}`),
      release() {
        told.push("release");
        isReleased = true;
      },
    };
    for (const name of ["play", "pause", "remove"]) player[name] = () => told.push(name);
    // The proxy checks the flag at each read, so even a look at isLoaded after the release throws.
    return new Proxy(player, {
      get(_player, name: string) {
        if (isReleased) throw new Error(`${name} of a released player`);
        return player[name];
      },
    });
  },
}));

test("a sound begins right where it is sent, and gives its player back to the phone", async () => {
  const { authority, isLeaseOwner } = scriptedAuthority();
  const sound = new ManagedFilePlayerCore(createSoundPlayer(1), isLeaseOwner);
  await sound.seekTo(0.9);
  sound.play(authority);
  sound.dispose();
  // The second call must leave no trace in the list.
  sound.dispose();
  expect(told).toEqual(["seek 0.9,0,0", "play", "pause", "remove", "release"]);
  expect([sound.isLoaded, sound.hasFailed, sound.currentTime, sound.pause()]).toEqual([
    false,
    true,
    0,
    false,
  ]);
});

test("after an interruption the sound waits for the learner, whatever the system means to do", () => {
  told.length = 0;
  mockListeners.clear();
  const { authority, isLeaseOwner } = scriptedAuthority();
  const sound = new ManagedFilePlayerCore(createSoundPlayer(1), isLeaseOwner);
  const heard: string[] = [];
  const tell = (playing: boolean) => {
    const status = { isLoaded: true, playing, currentTime: 1, duration: 3, playbackState: "ready" };
    // Walks a copy, so a listener that comes or goes meanwhile does not change who hears this
    // status.
    for (const listener of [...mockListeners]) listener(status);
  };
  sound.play(authority, ({ playing, playbackState }) => heard.push(playing ? "playing" : playbackState));
  for (const playing of [true, false, true, false]) tell(playing);
  // Four statuses give three reports, with "playing" among them once: that the system resumes is
  // not passed on as playing.
  expect(heard).toEqual(["playing", "interrupted", "ready"]);
  expect(told).toEqual(["play", "pause", "pause"]);
});
