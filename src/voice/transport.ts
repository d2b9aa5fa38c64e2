import type { AudioFrame, MessageData, RtviEnvelope } from "./protocol";

// What carries a conversation. The session client makes a transport, owns it, and is all that listens to it.

export interface SocketTransportOptions {
  /** with its query */
  url: string;
  /** none or 0: no heartbeat */
  heartbeatMs?: number;
  maxBufferedBytes?: number;
  callbacks: {
    onEnvelope(envelope: RtviEnvelope): void;
    onOpen?(): void;
    onClose?(close: { code: number; reason: string }): void;
    onError?(cause: unknown): void;
    onAudioFrame?(seq: AudioFrame["seq"], codec: AudioFrame["codec"], payload: AudioFrame["payload"]): void;
  };
}

/** One socket for a whole call. */
export interface SocketTransport {
  connect(): void;
  /** False when it could not be sent; so with `sendAudio`. */
  send(envelope: RtviEnvelope): boolean;
  sendAudio(bytes: Uint8Array): boolean;
  isOpen(): boolean;
  getBufferedAmount(): number;
  /** Sends the ping that is due. Phones suspend timers in the background, where a call goes on. */
  poll(): void;
  close(): void;
}

export interface StreamingRequest {
  method: string;
  headers: Record<string, string>;
  body?: string | FormData;
  signal?: AbortSignal;
}

export interface StreamingResponse {
  ok: boolean;
  status: number;
  /** none where the platform cannot stream */
  body: ReadableStream<Uint8Array> | null;
  text(): Promise<string>;
  json(): Promise<unknown>;
}

export type StreamingFetch = (url: string, request: StreamingRequest) => Promise<StreamingResponse>;

export interface MessageTransportOptions {
  baseUrl: string;
  headers(): Record<string, string>;
  audioUpload?: "json-base64" | "multipart";
  /** what the app can play */
  audioCodecs: string[];
  scene?(): string | undefined;
  fetchImpl?: StreamingFetch;
  callbacks: {
    onEnvelope(envelope: RtviEnvelope): void;
    onError?(cause: unknown): void;
    /** A session has begun in the middle of a plan. */
    onPlanCard?(card: MessageData): void;
  };
}

export interface MessageSession {
  sessionId: string;
  board?: MessageData;
  planCard?: MessageData;
}

/** A request for each turn, whose answer streams in. A turn's promise settles when its answer has ended. */
export interface MessageTransport {
  /** empty without a session */
  readonly currentSessionId: string;
  createSession(personaKey: string): Promise<MessageSession>;
  submitTextTurn(text: string, turnId: string): Promise<void>;
  submitAudioTurn(chunks: readonly Uint8Array[], turnId: string, sampleRate?: number): Promise<void>;
  submitInteractionTurn(payload: MessageData, turnId: string): Promise<void>;
  /** Cancels the turn in flight. */
  abort(): void;
  endSession(): Promise<void>;
  endSessionById(sessionId: string): Promise<void>;
}
