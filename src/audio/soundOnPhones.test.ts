import { createSoundPlayer } from "@/platform/sound/soundPlayer";
import { ManagedFilePlayerCore } from "./managedFilePlayer";
import { scriptedAuthority } from "./scriptedSounds";

const told: string[] = [];

jest.mock("./session", () => ({}));
jest.mock("expo-audio", () => ({
  /** A player of the phone: once it is released, every touch fails. */
  createAudioPlayer() {
    let isReleased = false;
    const player: Record<string, unknown> = {
      isLoaded: true,
      addListener: () => ({ remove() {} }),
      seekTo: async (...where: number[]) => told.push(`seek ${where}`),
      release() {
        told.push("release");
        isReleased = true;
      },
    };
    for (const name of ["play", "pause", "remove"]) player[name] = () => told.push(name);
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
  sound.dispose();
  expect(told).toEqual(["seek 0.9,0,0", "play", "pause", "remove", "release"]);
  expect([sound.isLoaded, sound.hasFailed, sound.currentTime, sound.pause()]).toEqual([
    false,
    true,
    0,
    false,
  ]);
});
