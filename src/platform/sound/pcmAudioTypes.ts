import type { Bytes } from "@/platform/types";

// What the app's audio module offers. Epoch: the number of the session's last change, given by whoever hands out
// the session. Generation: the caller's own number for one stream or one recording. Events carry both back, so
// that late ones can be told from current ones.

/** Why a session is taken away though nothing is broken: another app wants the sound, or headphones were pulled out. */
export const INTERRUPTED = "interrupted by the system";
/** The learner has ended the call without the app being in sight. */
export const HUNG_UP = "hung up in the notice";

/** What the device's one audio session is set up for. */
export type AudioSessionProfile =
  "playback" | "practice-playback" | "capture" | "processed-capture" | "call-duplex";

export interface ProfileActivation {
  transitionEpoch: number;
  sessionSampleRate: number;
}

/** Parts of the start that take time, in ms, as far as the device tells them. */
export interface MicStartTimings {
  nativeClockDomain: string;
  nativeQueueWaitMs: number;
  nativeEngineAcquireMs: number;
  nativeGraphPrepareMs: number;
  nativeInputNodeMs: number;
  nativeInputFormatMs: number;
  nativeTapInstallMs: number;
  nativePrepareMs: number;
  nativeStartMs: number;
  nativeCaptureRouteValidationMs: number;
  nativeRequestToResolvedMs: number;
}

export interface MicStart extends Partial<MicStartTimings> {
  /** 16000 or 48000 */
  sampleRate: number;
  engineGeneration: number;
}

export interface FirstMicFrameTimings {
  nativeClockDomain: string;
  nativeSampleHostTimeValid: boolean;
  nativeFirstFrameHostTime: number;
  nativeFirstFrameObservedHostTime: number;
  nativeFrameDurationMs: number;
  nativeStartToFirstFrameObservedMs: number;
  nativeFirstSampleToCallbackMs: number;
  nativeFirstCallbackToEmitMs: number;
}

/** 16-bit little-endian mono PCM from the microphone; the first one of a recording also tells its timings. */
export interface MicDataEvent extends Partial<FirstMicFrameTimings> {
  base64: string;
  bytes: number;
  sampleRate: number;
  transitionEpoch: number;
  recorderGeneration: number;
  engineGeneration: number;
}

export type PlaybackState = "playing" | "rebuffering" | "idle" | "stopped";

/** "idle" comes once everything has been played after the end was marked, and never before "playing". */
export interface PlaybackStateEvent {
  state: PlaybackState;
  positionMs: number;
  /** queued and not yet played */
  bufferedMs: number;
  transitionEpoch: number;
  streamGeneration: number;
  /** never falls */
  engineGeneration: number;
}

export interface PcmPlayerEvents {
  onPlaybackState: PlaybackStateEvent;
  onMicData: MicDataEvent;
  /** The device took the session away. The reason begins with "AUDIO_PLAYBACK_FAILED" when no sound can be played. */
  onAudioProfileInvalidated: { transitionEpoch: number; reason: string };
  onDiagnosticEvent: { event: string; data: Record<string, unknown> };
}

export interface PcmPlayerSubscription {
  remove(): void;
}

/** Prepares an encoder for 20 ms frames; true when it is ready. */
type OpusInit = (sampleRate: number, frameSamples: number, bitRate: number) => Promise<boolean>;
/** Takes any amount of PCM and gives the packets that are complete, in order: none, one or several. */
type OpusEncode = (pcm: Uint8Array) => Promise<Uint8Array[]>;

/** What may be missing depends on the device, so callers ask for it. */
export interface PcmStreamPlayer {
  addListener<Name extends keyof PcmPlayerEvents>(
    name: Name,
    callback: (event: PcmPlayerEvents[Name]) => void,
  ): PcmPlayerSubscription;

  setSessionProfile(profile: AudioSessionProfile, transitionEpoch: number): Promise<ProfileActivation>;
  /** Stops every stream and the microphone. */
  quiesceSession(transitionEpoch: number): Promise<void>;
  /** Lets go of the device. */
  setSessionIdle(transitionEpoch: number): Promise<void>;
  /** Keeps a call going in the background, under a notice, until the session is quiesced, idle or changed. */
  startBackgroundCall?(transitionEpoch: number, title: string, text: string, hangUp: string): Promise<void>;
  stopBackgroundCall?(transitionEpoch: number): Promise<void>;

  /** Prepares an empty stream; the one before it ends. */
  reset(transitionEpoch: number, streamGeneration: number): Promise<void>;
  /** Queues a frame: PCM (16-bit little-endian mono at 24000 Hz) or an Opus packet. */
  appendFrame(
    sequence: number,
    codec: number,
    data: Uint8Array,
    transitionEpoch: number,
    streamGeneration: number,
  ): Promise<void>;
  /** No more frames come: plays what is queued, then tells "idle". */
  markStreamEnded(transitionEpoch: number, streamGeneration: number): Promise<void>;
  stop(transitionEpoch: number, streamGeneration: number): Promise<void>;
  /** Milliseconds played of the current stream. */
  getPositionMs?(): Promise<number>;
  /** Output level from 0 to 1. */
  getPlaybackRms?(): Promise<number>;

  startMicCaptureWithMode?(
    sampleRate: number,
    mode: "duplex",
    transitionEpoch: number,
    recorderGeneration: number,
  ): Promise<MicStart>;
  stopMicCapture?(transitionEpoch: number, recorderGeneration: number): Promise<void>;

  /** For speech recognition and recordings. */
  opusEncoderInit?: OpusInit;
  opusEncode?: OpusEncode;
  opusEncoderReset?(): Promise<void>;
  opusEncoderDestroy?(): Promise<void>;
  /** For the microphone of a call. */
  realtimeOpusEncoderInit?: OpusInit;
  realtimeOpusEncode?: OpusEncode;
  realtimeOpusEncoderReset?(): Promise<void>;
  realtimeOpusEncoderDestroy?(): Promise<void>;

  /** What a problem report should know of the device's sound; can be written as JSON. */
  getDiagnosticInfo?(): Promise<Record<string, unknown>>;
}

// Between the module and the device's microphone.

export interface MicrophoneOptions {
  sampleRate: number;
  /** how many samples come at a time */
  chunkSamples: number;
  /** 16-bit little-endian mono samples */
  onChunk: (pcm: Bytes) => void;
  /** The device took the microphone away. */
  onLost: (reason: string) => void;
}

export interface Microphone {
  close(): Promise<void>;
  facts(): Record<string, unknown>;
}
