/*
 * Builds a fake sound that notes the commands it gets, and a playback authority that a test
 * revokes by changing `state`. Nothing moves by itself: listeners hear a status when `tell` is
 * called, and `play` or `seekTo` leave fields such as `currentTime` as they were.
 */
import type { SoundPlayer, SoundStatus } from "@/platform/types";
import type { AudioLease, AudioSessionProfile } from "./audioLease";
import type { PlaybackAuthority } from "./playbackAuthority";

// For tests: sounds and rights to play them, moved by hand.

export interface ScriptedSound extends SoundPlayer {
  isLoaded: boolean;
  hasFailed: boolean;
  /** everything the device was told, in order */
  told: string[];
  tell(status: Partial<SoundStatus>): void;
}

/**
 * `change` is laid over the finished sound, so a replaced `play` no longer writes to `told` by
 * itself.
 */
export function scriptedSound(change: Partial<SoundPlayer> = {}): ScriptedSound {
  const listeners = new Set<(status: SoundStatus) => void>();
  const told: string[] = [];
  const sound: ScriptedSound = {
    told,
    isLoaded: true,
    hasFailed: false,
    currentTime: 0,
    duration: 3,
    muted: false,
    play: () => told.push("play"),
    pause: () => told.push("pause"),
    seekTo: async (seconds) => {
      told.push(`seek ${seconds}`);
    },
    remove: () => told.push("remove"),
    addListener(_event, listener) {
      listeners.add(listener);
      return { remove: () => listeners.delete(listener) };
    },
    tell(status) {
      const full = {
        isLoaded: true,
        playing: true,
        isBuffering: false,
        didJustFinish: false,
        playbackState: "",
      };
      // Goes over a copy, so a listener may remove itself while being called. The given status
      // comes last and wins: `tell({ didJustFinish: true })` still reports `playing: true` at 0 of
      // 3.
      for (const listener of [...listeners]) listener({ ...full, currentTime: 0, duration: 3, ...status });
    },
  };
  return Object.assign(sound, change);
}

export function scriptedAuthority(profile: AudioSessionProfile = "playback", actor = "tts") {
  const lease: AudioLease = { id: 1, profile, actor, transitionEpoch: 1 };
  const state = { ownerId: 1, generation: 1 };
  const authority: PlaybackAuthority = {
    lease,
    generation: 1,
    isGenerationCurrent: (generation) => generation === state.generation,
  };
  // Setting `state.ownerId` to 2 takes the lease away, and setting `state.generation` to 2 makes
  // generation 1 stale; the authority object itself stays the same.
  return { authority, state, isLeaseOwner: ({ id }: AudioLease) => id === state.ownerId };
}
