import type { AudioSessionProfile, ProfileActivation } from "@/platform/sound/pcmAudio";

export type { AudioSessionProfile };

/** The right to use the device's sound, until it is given back or taken away. Holders never change it. */
export interface AudioLease {
  id: number;
  profile: AudioSessionProfile;
  actor: string;
  /** Goes with every call to the audio module; its events bring it back. */
  transitionEpoch: number;
  activation?: ProfileActivation;
}

export type PreemptReason = "preempted" | "background" | "profile-invalidated";

/** What a holder hands in with its request. */
export interface AudioLeaseLifecycle {
  /** names the holder in the log */
  actor: string;
  /** The lease is gone: runs at once, before `quiesce`. */
  onPreempt(reason: PreemptReason, detail?: string): void;
  /** Stops everything that the holder does with the device. Also runs on release. */
  quiesce(): Promise<void>;
  onRouteAvailabilityChanged?(available: boolean): void;
}

/** The way to the device's sound, for machines that take their services as arguments. */
export interface AudioAccess {
  /** null: a holder of a higher number has it */
  acquireAudio(profile: AudioSessionProfile, lifecycle: AudioLeaseLifecycle): Promise<AudioLease | null>;
  releaseAudio(lease: AudioLease): Promise<void>;
}

/** A holder gives way to a request of the same or a higher number. */
export const PRIORITY: Record<AudioSessionProfile, number> = {
  playback: 1,
  "practice-playback": 1,
  capture: 2,
  "processed-capture": 2,
  "call-duplex": 2,
};

export const isPlaybackProfile = (profile: AudioSessionProfile): boolean => PRIORITY[profile] === 1;
