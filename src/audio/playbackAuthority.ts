import { type AudioLease, isPlaybackProfile } from "./audioLease";

/** The right to make one sound: it ends with the lease, or when its holder begins something newer. */
export interface PlaybackAuthority {
  lease: AudioLease;
  generation: number;
  isGenerationCurrent(generation: number): boolean;
}

export type IsLeaseOwner = (lease: AudioLease) => boolean;
export type AuthorityTest = (authority: PlaybackAuthority, isLeaseOwner: IsLeaseOwner) => boolean;

const isHeld: AuthorityTest = ({ lease, generation, isGenerationCurrent }, isLeaseOwner) =>
  isLeaseOwner(lease) && isGenerationCurrent(generation);

export const isPlaybackAuthorityCurrent: AuthorityTest = (authority, isLeaseOwner) =>
  isPlaybackProfile(authority.lease.profile) && isHeld(authority, isLeaseOwner);

/** Short cues may sound while the picture game holds the microphone. */
export const isCaptureCueAuthorityCurrent: AuthorityTest = (authority, isLeaseOwner) =>
  authority.lease.profile === "processed-capture" &&
  authority.lease.actor === "wordsnap" &&
  isHeld(authority, isLeaseOwner);

export const isSamePlaybackAuthority = (a: PlaybackAuthority, b: PlaybackAuthority): boolean =>
  a.lease.id === b.lease.id && a.generation === b.generation;
