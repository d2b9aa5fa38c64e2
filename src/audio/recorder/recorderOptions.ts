import type { AudioAccess, AudioLease } from "@/audio/audioLease";
import type { Clock } from "@/platform/clock";

export const MAX_RECORDING_MS = 90_000;

/** Takes 16-bit little-endian mono samples, their loudness in sample units and their rate. */
export type PcmChunkConsumer = (pcm: Uint8Array, rms: number, sampleRate: number) => void;

export interface VoiceRecorderOptions {
  /** The first consumer; `setOnPcmChunk` replaces it. */
  onPcmChunk?: PcmChunkConsumer;
  /** Nothing can be heard, and the recorder has given up. Whoever started it stops it. */
  onCaptureFailed?: (reason: string) => void;
  /** The recording goes on until it is stopped. */
  onMaxDurationReached?: () => void;
  maxDurationMs?: number;
  enableWaveform?: boolean;
  /** Without it `micVolume` stays 0; the published level follows the voice all the same. */
  enableVolumeMeter?: boolean;
  /** How often `recordingDurationMs` changes; 0 for never. */
  durationTickMs?: number;
}

/** Goes into every entry of the log that tells of the recording. */
export interface RecorderStartOptions {
  clientTurnId?: string;
  mode?: string;
  /** On the clock of `performance.now`. */
  pttPressedAtMonotonicMs?: number;
  [field: string]: unknown;
}

export interface RecorderState {
  isRecording: boolean;
  /** from 0 to 1 */
  micVolume: number;
  recordingDurationMs: number;
}

export const NOT_RECORDING: RecorderState = { isRecording: false, micVolume: 0, recordingDurationMs: 0 };

/** What a machine that records a take needs of the device. */
export interface RecordingServices extends AudioAccess {
  clock: Clock;
  ensureGranted(): Promise<boolean>;
  recorder: {
    start(lease: AudioLease, options: RecorderStartOptions): Promise<unknown>;
    stop(): Promise<void>;
    setOnPcmChunk(consumer: PcmChunkConsumer | null): void;
  };
}
