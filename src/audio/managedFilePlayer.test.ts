/*
 * Checks when `ManagedFilePlayerCore` may sound, what it passes on to its listener, and in what
 * state each ending leaves it. `openPlayer` joins the player to a scripted sound and a scripted
 * right to play. `sound.told` lists what the player asked of the device, `sound.tell` sends a
 * status back, and changing `state` takes the right away after the authority was handed out.
 */
import type { SoundStatus } from "@/platform/types";
import { ManagedFilePlayerCore } from "./managedFilePlayer";
import { scriptedAuthority, scriptedSound } from "./scriptedSounds";

function openPlayer(...authorityOf: Parameters<typeof scriptedAuthority>) {
  const sound = scriptedSound();
  const right = scriptedAuthority(...authorityOf);
  return { sound, ...right, player: new ManagedFilePlayerCore(sound, right.isLeaseOwner) };
}

test.each([
  ["the session went to someone else", "playback", "tts", { ownerId: 2 }, "play"],
  ["something newer began", "playback", "tts", { generation: 2 }, "play"],
  ["the microphone is held", "processed-capture", "wordsnap", {}, "play"],
  ["a cue is not the game's", "processed-capture", "express", {}, "playCaptureCue"],
] as const)("nothing sounds when %s", (_name, profile, actor, change, start) => {
  const { sound, authority, state, player } = openPlayer(profile, actor);
  // The last two rows change nothing here: their profile and actor alone are enough for a refusal.
  Object.assign(state, change);
  expect(player[start](authority)).toBe(false);
  // The refusal disposes of the player, which pauses and removes the sound; no "play" comes before
  // that.
  expect(sound.told).toEqual(["pause", "remove"]);
  expect([player.isDisposed, player.isLoaded, player.duration]).toEqual([true, false, 0]);
});

test("the game's cue sounds while the game holds the microphone", () => {
  const { sound, authority, player } = openPlayer("processed-capture", "wordsnap");
  expect(player.playCaptureCue(authority)).toBe(true);
  expect(sound.told).toEqual(["play"]);
});

test("a resumed sound keeps its listener; after the end it tells nothing until the next start", () => {
  const { sound, authority, player } = openPlayer();
  const heard: number[] = [];
  player.play(authority, ({ currentTime }) => heard.push(currentTime));
  expect(player.pause()).toBe(true);
  // Same lease and generation and no listener given, so the new run takes over the earlier one.
  player.play(authority);
  sound.tell({ currentTime: 1 });
  expect(() => {
    player.play(authority, () => {
      throw new Error("screen is gone");
    });
    // The listener throws, yet the run ends in a `finally`. So the status at 2 reaches nobody, and
    // `pause` finds no run to pause.
    sound.tell({ didJustFinish: true });
  }).toThrow();
  sound.tell({ currentTime: 2 });
  expect(player.pause()).toBe(false);
  player.play(authority, ({ currentTime }) => heard.push(currentTime));
  sound.tell({ currentTime: 3, didJustFinish: true });
  sound.tell({ currentTime: 4 });
  expect(heard).toEqual([1, 3]);
});

test("only what the system has paused is told as interrupted", () => {
  const { sound, authority, player } = openPlayer();
  const heard: string[] = [];
  const rest = { playing: false, currentTime: 1 };
  const told = (...statuses: Partial<SoundStatus>[]) => {
    for (const status of statuses) sound.tell(status);
    return heard.splice(0);
  };
  const play = () => player.play(authority, ({ playbackState }) => heard.push(playbackState));
  play();
  // The first rest comes before anything was heard and the buffering one is only a wait, so
  // neither counts. The fifth status is a real interruption; the player then pauses itself, which
  // keeps the sixth from being told as another.
  const all = told(rest, {}, { ...rest, isBuffering: true }, {}, rest, rest);
  expect(all).toEqual(["", "", "", "", "interrupted", ""]);
  expect(sound.told).toEqual(["play", "pause"]);
  play();
  sound.tell({});
  player.pause();
  expect(told(rest)).toEqual(["", ""]);
  play();
  // A rest at 2.95 lies within `END_S`, 0.2 seconds, of the end, so it is taken for the finish.
  expect(told({}, { ...rest, currentTime: 2.95 }, { ...rest, didJustFinish: true })).toEqual(["", "", ""]);
});

test("a sound whose holder lost the session tells nothing more and can neither pause nor stop", async () => {
  const { sound, authority, state, player } = openPlayer();
  const onStatus = jest.fn();
  player.play(authority, onStatus);
  state.ownerId = 2;
  // This status finds the right gone and ends the run without calling the listener. The device
  // gets no pause either, since the sound now belongs to another holder's session.
  sound.tell({});
  expect([player.pause(), await player.stop()]).toEqual([false, false]);
  expect(onStatus).not.toHaveBeenCalled();
  expect(sound.told).toEqual(["play"]);
});

test("a stop goes back to the beginning whatever fails on the way, and tells the first failure", async () => {
  const { sound, authority, player } = openPlayer();
  player.play(authority);
  await player.stop();
  expect(sound.told).toEqual(["play", "pause", "seek 0"]);
  player.play(authority);
  // `stop` wraps both steps in async functions, so this throw becomes a rejection and the seek
  // still runs. The run is over but the player is not disposed of, and can play again.
  sound.pause = () => {
    throw new Error("no pause");
  };
  await expect(player.stop()).rejects.toThrow("no pause");
  expect(sound.told.at(-1)).toBe("seek 0");
  expect(player.play(authority)).toBe(true);
});

test("a device that cannot play says so, and the player is gone", async () => {
  const { sound, authority, player } = openPlayer();
  sound.play = () => {
    throw new Error("no output");
  };
  // `start` disposes of the player before it throws the error on.
  expect(() => player.play(authority)).toThrow("no output");
  expect(player.isDisposed).toBe(true);
  await expect(player.seekTo(1)).rejects.toThrow("managed file player is disposed");
});
