import { createSoundPlayer } from "@/platform/sound/soundPlayer";
import type { SoundPlayer, SoundPlayerOptions, SoundSource, SoundStatus } from "@/platform/types";
import {
  type AuthorityTest,
  type IsLeaseOwner,
  isCaptureCueAuthorityCurrent,
  isPlaybackAuthorityCurrent,
  isSamePlaybackAuthority,
  type PlaybackAuthority,
} from "./playbackAuthority";
import { isAudioOwner } from "./session";

export type { PlaybackAuthority, SoundStatus };

type StatusListener = (status: SoundStatus) => void;

/** Some players say that they rest just before they say that they are through. */
const END_S = 0.2;

/** From one start to the end of the sound, or to the next start. */
interface Run {
  authority: PlaybackAuthority;
  isAuthorityCurrent: AuthorityTest;
  onStatus: StatusListener | undefined;
  subscription?: { remove(): void };
  isHeard?: boolean;
  isPaused?: boolean;
}

/**
 * One sound that starts only while its caller has the right to play. Losing that right does not silence it: the
 * holder of the session stops its players.
 */
export class ManagedFilePlayerCore {
  private run: Run | null = null;
  private disposed = false;

  constructor(
    private readonly player: SoundPlayer,
    private readonly isLeaseOwner: IsLeaseOwner,
  ) {}

  get isDisposed(): boolean {
    return this.disposed;
  }

  get isLoaded(): boolean {
    return !this.disposed && this.player.isLoaded;
  }

  /** Nothing will be heard of it any more. */
  get hasFailed(): boolean {
    return this.disposed || this.player.hasFailed;
  }

  /** In seconds, as is `duration`. */
  get currentTime(): number {
    return this.disposed ? 0 : this.player.currentTime;
  }

  get duration(): number {
    return this.disposed ? 0 : this.player.duration;
  }

  async seekTo(seconds: number): Promise<void> {
    if (this.disposed) throw new Error("managed file player is disposed");
    await this.player.seekTo(seconds);
  }

  /** Starts or resumes. Without the right to play the player is disposed of, and the answer is false. */
  play(authority: PlaybackAuthority, onStatus?: StatusListener): boolean {
    return this.start(authority, isPlaybackAuthorityCurrent, onStatus);
  }

  playCaptureCue(authority: PlaybackAuthority, onStatus?: StatusListener): boolean {
    return this.start(authority, isCaptureCueAuthorityCurrent, onStatus);
  }

  /** The next `play` with the same right goes on from here. */
  pause(): boolean {
    if (!this.run || !this.isCurrent(this.run)) return false;
    this.player.pause();
    this.run.isPaused = true;
    return true;
  }

  async stop(): Promise<boolean> {
    if (!this.isCurrent(this.run)) return false;
    this.endRun();
    // Both at once, so that they come before whatever the caller does next.
    const steps = [async () => this.player.pause(), async () => this.player.seekTo(0)];
    const outcomes = await Promise.allSettled(steps.map((step) => step()));
    for (const outcome of outcomes) if (outcome.status === "rejected") throw outcome.reason;
    return true;
  }

  setMuted(muted: boolean): void {
    if (!this.disposed) attempt(() => Object.assign(this.player, { muted }));
  }

  dispose(): void {
    if (this.disposed) return;
    this.disposed = true;
    this.endRun();
    attempt(() => this.player.pause());
    attempt(() => this.player.remove());
  }

  private start(
    authority: PlaybackAuthority,
    isAuthorityCurrent: AuthorityTest,
    onStatus: StatusListener | undefined,
  ): boolean {
    if (this.disposed || !isAuthorityCurrent(authority, this.isLeaseOwner)) return this.refuse();
    const previous = this.run;
    const isResumed = previous && isSamePlaybackAuthority(previous.authority, authority);
    this.endRun();
    const run: Run = {
      authority,
      isAuthorityCurrent,
      onStatus: onStatus ?? (isResumed ? previous.onStatus : undefined),
    };
    this.run = run;
    const subscription = this.player.addListener("playbackStatusUpdate", (status) =>
      this.receive(run, status),
    );
    if (this.run === run) run.subscription = subscription;
    else subscription.remove();
    if (!this.isCurrent(run)) return this.refuse();
    try {
      this.player.play();
    } catch (error) {
      this.dispose();
      throw error;
    }
    return this.isCurrent(run) || this.refuse();
  }

  private receive(run: Run, status: SoundStatus) {
    if (!this.isCurrent(run)) {
      if (this.run === run) this.endRun();
      return;
    }
    run.isHeard ||= status.playing;
    const isInterrupted = run.isHeard && !run.isPaused && isAtRest(status);
    if (isInterrupted) this.pause();
    try {
      run.onStatus?.(isInterrupted ? { ...status, playbackState: "interrupted" } : status);
    } finally {
      if (status.didJustFinish && this.run === run) this.endRun();
    }
  }

  private isCurrent(run: Run | null): boolean {
    return (
      !this.disposed &&
      run !== null &&
      this.run === run &&
      run.isAuthorityCurrent(run.authority, this.isLeaseOwner)
    );
  }

  private endRun() {
    this.run?.subscription?.remove();
    this.run = null;
  }

  private refuse(): false {
    this.dispose();
    return false;
  }
}

const isAtRest = ({ isLoaded, playing, isBuffering, didJustFinish, currentTime, duration }: SoundStatus) =>
  isLoaded && !playing && !isBuffering && !didJustFinish && currentTime < duration - END_S;

function attempt(step: () => void) {
  try {
    step();
  } catch {
    // The device has let go of it already.
  }
}

/** `uri` may be an address or the path of one of the app's files. */
export const createManagedFilePlayer = (
  source: SoundSource,
  options?: SoundPlayerOptions,
): ManagedFilePlayerCore => new ManagedFilePlayerCore(createSoundPlayer(source, options), isAudioOwner);
