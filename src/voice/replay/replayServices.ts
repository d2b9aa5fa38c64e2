import type { AudioAccess, AudioLease, AudioSessionProfile } from "@/audio/audioLease";
import type { ManagedFilePlayerCore } from "@/audio/managedFilePlayer";
import type { Clock } from "@/platform/clock";
import type {
  AutomaticErrorContext,
  AutomaticErrorReport,
} from "@/services/diagnostics/automaticErrorReporting";
import type { NativeStreamSink } from "@/voice/nativeStreamSink";

type SinkHandlers = ConstructorParameters<typeof NativeStreamSink>;

/** All that the replay of a round touches outside itself. */
export interface ReplayServices extends AudioAccess {
  /** None on a device that cannot play streams. */
  createSink(...handlers: SinkHandlers): NativeStreamSink | undefined;
  createPlayer(uri: string): Pick<ManagedFilePlayerCore, "play" | "pause" | "dispose">;
  isAudioOwner(lease: AudioLease): boolean;
  markAudioPlaybackStarted(lease: AudioLease): Promise<void>;
  fetch(url: string): Promise<Pick<Response, "ok" | "status" | "headers" | "arrayBuffer">>;
  clock: Clock;
  log(event: string, data?: Record<string, unknown>): void;
  captureErrorContext(): AutomaticErrorContext;
  reportError(report: AutomaticErrorReport): void;
}

/** What a screen gives; the latest ones count. */
export interface ReplayOptions {
  audioProfile?: AudioSessionProfile;
  /** It can be heard; comes again after the sound was away. */
  onPlaybackStart?(): void;
  onPlaybackEnd?(): void;
  /** stopped, or somebody else needed the sound */
  onPlaybackCancelled?(): void;
  onPlaybackError?(error: Error): void;
  /** The headphones or the like have gone; it goes on when there is something to play on. */
  onPlaybackWaiting?(): void;
  /** The duration is 0 while it is not known. */
  onPlaybackPositionUpdate?(positionMs: number, durationMs: number): void;
  onPlaybackChunkFinish?(durationMs: number): void;
}
