/*
 * Gathers into one interface what a conversation needs from its surroundings: connections, sound,
 * time, logging and error reports. `voiceSessionServices` fills it with the platform's own, and a
 * part such as the tutor's voice takes just the few members it uses. It holds types alone, so
 * nothing runs here.
 */
import type { AudioAccess, AudioLease } from "@/audio/audioLease";
import type { Clock } from "@/platform/clock";
import type {
  AutomaticErrorContext,
  AutomaticErrorReport,
} from "@/services/diagnostics/automaticErrorReporting";
import type { createAudioSink, NativeStreamSink } from "@/voice/nativeStreamSink";
import type { RtviEnvelope } from "@/voice/protocol";
import type {
  MessageTransport,
  MessageTransportOptions,
  SocketTransport,
  SocketTransportOptions,
  StreamingFetch,
} from "@/voice/transport";

/**
 * A mapped type carries public members only, so an object with the same members fits, whatever
 * class it comes from.
 */
export type StreamSink = Pick<NativeStreamSink, keyof NativeStreamSink>;

type Facts = Record<string, unknown>;

/** All that a conversation touches outside itself. */
export interface VoiceSessionServices extends AudioAccess {
  createSocket(options: SocketTransportOptions): SocketTransport;
  createMessageTransport(options: MessageTransportOptions): MessageTransport;
  fetch: StreamingFetch;
  /** none on a device that cannot play streams */
  createSink(...options: Parameters<typeof createAudioSink>): StreamSink | undefined;
  isAudioOwner(lease: AudioLease): boolean;
  clock: Clock;
  log(event: string, data?: Facts): void;
  recordEnvelope(envelope: RtviEnvelope): void;
  recordError(category: string, event: string, error: unknown, data?: Facts): void;
  captureErrorContext(): AutomaticErrorContext;
  reportError(report: AutomaticErrorReport): void;
}
