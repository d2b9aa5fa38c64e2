import type { Clock } from "@/platform/clock";
import { createSttConnectionDeadline } from "./sttConnectionDeadline";
import type { SttTransport, SttTransportEvents } from "./sttTypes";

const OPEN_TIMEOUT_MS = 2500;
const READY_TIMEOUT_MS = 2000;

export type OpenSttTransport = (token: string, events: SttTransportEvents) => SttTransport;

interface ConnectionOptions {
  token: string;
  sampleRate: number;
  /** An attempt that something newer has taken the place of says nothing more. */
  isCurrent(): boolean;
  onMessage(data: unknown): void;
  /** It cannot be used, or no longer. */
  onFailed(failure: "open_timeout" | "ready_timeout" | "socket_error"): void;
  onClosed(): void;
  openTransport: OpenSttTransport;
  clock: Clock;
}

/** One connection, from the first step towards it to its end. */
export function createSttConnection(options: ConnectionOptions) {
  const { token, sampleRate, isCurrent, onMessage, onFailed, onClosed, openTransport, clock } = options;
  let transport: SttTransport | undefined;
  let deadline: ReturnType<typeof createSttConnectionDeadline> | undefined;
  let isReady = false;
  let sessionId = "";
  let resolve = () => {};
  let reject = (_error: unknown) => {};
  const opened = new Promise<void>((onResolved, onRejected) => {
    resolve = onResolved;
    reject = onRejected;
  });
  const isOpen = () => transport?.isOpen() === true;

  return {
    token,
    sampleRate,
    /** Settles when the connection can be used, or never will be. */
    opened,
    resolve,
    reject,
    isOpen,
    isReady: () => isReady,
    sessionId: () => sessionId,
    open() {
      deadline = createSttConnectionDeadline({
        openTimeoutMs: OPEN_TIMEOUT_MS,
        readyTimeoutMs: READY_TIMEOUT_MS,
        onTimeout(phase) {
          reject(new Error(`stt ws ${phase} timeout`));
          onFailed(`${phase}_timeout`);
        },
        clock,
      });
      transport = openTransport(token, {
        onOpen() {
          if (isCurrent()) deadline?.markOpen();
        },
        onMessage(data) {
          if (isCurrent()) onMessage(data);
        },
        onError() {
          if (!isCurrent()) return;
          reject(new Error("stt ws error"));
          onFailed("socket_error");
        },
        onClose() {
          deadline?.cancel();
          if (!isCurrent()) return;
          reject(new Error("stt ws closed before ready"));
          onClosed();
        },
      });
    },
    /** The service knows what comes, and takes it. */
    markReady(session: string) {
      deadline?.complete();
      isReady = true;
      sessionId = session;
    },
    /** False when it did not get out. */
    send(data: string | Uint8Array): boolean {
      if (!isOpen()) return false;
      try {
        transport?.send(data);
        return true;
      } catch {
        return false;
      }
    },
    bufferedBytes: () => transport?.bufferedBytes() ?? 0,
    close() {
      deadline?.cancel();
      transport?.close();
    },
  };
}

export type SttConnection = ReturnType<typeof createSttConnection>;
