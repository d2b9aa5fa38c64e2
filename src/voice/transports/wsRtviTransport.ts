import { clientMessage, parseAudioFrame, type RtviEnvelope } from "@/voice/protocol";
import type { SocketTransport, SocketTransportOptions } from "@/voice/transport";

const MAX_BUFFERED_BYTES = 262_144;
const NO_CLOSE_CODE = 1006;

/** states of a socket */
const CONNECTING = 0;
const OPEN = 1;

/** The socket of a call: envelopes and sound, both ways. Phases, retries and time limits are its owner's. */
export class WsRtviTransport implements SocketTransport {
  private ws: WebSocket | undefined;
  private heartbeat: ReturnType<typeof setInterval> | undefined;
  private beatenAt = 0;

  constructor(
    private readonly opts: SocketTransportOptions,
    private readonly openSocket = (url: string) => new WebSocket(url),
  ) {}

  connect(): void {
    if (this.ws?.readyState === CONNECTING || this.isOpen()) return;
    const { url, callbacks } = this.opts;
    const socket = this.openSocket(url);
    socket.binaryType = "arraybuffer";
    this.ws = socket;
    // They stay for the socket's whole life: its end is told also after `close`.
    socket.onopen = () => {
      callbacks.onOpen?.();
      this.startHeartbeat(socket);
    };
    socket.onclose = ({ code, reason }) => {
      if (this.ws === socket || !this.ws) this.clearHeartbeat();
      callbacks.onClose?.({ code: code ?? NO_CLOSE_CODE, reason: reason || "" });
    };
    socket.onerror = (event) => callbacks.onError?.(event);
    socket.onmessage = ({ data }) => this.receive(data);
  }

  send(envelope: RtviEnvelope): boolean {
    return this.pass(JSON.stringify(envelope));
  }

  sendAudio(bytes: Uint8Array): boolean {
    const { maxBufferedBytes = MAX_BUFFERED_BYTES } = this.opts;
    return this.getBufferedAmount() <= maxBufferedBytes && this.pass(bytes as Uint8Array<ArrayBuffer>);
  }

  isOpen(): boolean {
    return this.ws?.readyState === OPEN;
  }

  getBufferedAmount(): number {
    // Phones do not tell.
    return this.ws?.bufferedAmount || 0;
  }

  close(): void {
    this.clearHeartbeat();
    const socket = this.ws;
    this.ws = undefined;
    try {
      socket?.close();
    } catch {
      // It was never open.
    }
  }

  poll(): void {
    const { heartbeatMs = 0 } = this.opts;
    if (this.heartbeat !== undefined && Date.now() - this.beatenAt >= heartbeatMs) this.beat();
  }

  clearHeartbeat(): void {
    clearInterval(this.heartbeat);
    this.heartbeat = undefined;
  }

  private pass(data: string | Uint8Array<ArrayBuffer>): boolean {
    if (!this.isOpen()) return false;
    try {
      this.ws?.send(data);
      return true;
    } catch (error) {
      this.opts.callbacks.onError?.(error);
      return false;
    }
  }

  private receive(data: unknown) {
    if (typeof data !== "string") {
      const frame = parseAudioFrame(data as ArrayBuffer);
      if (frame) this.opts.callbacks.onAudioFrame?.(frame.seq, frame.codec, frame.payload);
      return;
    }
    try {
      this.opts.callbacks.onEnvelope(JSON.parse(data));
    } catch {
      // One broken message does not end a call.
    }
  }

  private startHeartbeat(socket: WebSocket) {
    const { heartbeatMs = 0 } = this.opts;
    // The owner may have given it up as soon as it was open.
    if (heartbeatMs <= 0 || this.ws !== socket) return;
    this.clearHeartbeat();
    this.beatenAt = Date.now();
    this.heartbeat = setInterval(() => this.beat(), heartbeatMs);
  }

  private beat() {
    this.beatenAt = Date.now();
    if (!this.isOpen()) return;
    try {
      this.ws?.send(JSON.stringify(clientMessage("ping")));
    } catch {
      // The socket's own end tells.
    }
  }
}
