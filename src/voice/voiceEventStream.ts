/*
 * Keeps one connection to the server alive: it asks for a ticket, opens a connection with it and
 * passes on the text that arrives. A refused ticket, a failed opening or a close leads to a pause
 * and then to a new attempt, each pause twice the last up to a limit, until a connection opens and
 * the count starts over. Each attempt has its own generation, and whatever an earlier attempt
 * still reports is ignored.
 */
import { type Clock, systemClock } from "@/platform/clock";
import { AsyncGeneration } from "@/services/asyncGeneration";

type EventStreamStatus =
  "ticket-request" | "ticket-error" | "connecting" | "open" | "socket-error" | "closed" | "reconnecting";

export interface EventConnectionHandlers {
  onOpen(): void;
  onMessage(data: unknown): void;
  onError(): void;
  onClose(): void;
}

export interface EventConnection {
  close(): void;
  isOpenOrConnecting(): boolean;
}

export interface VoiceEventStreamOptions {
  /** Each ticket opens one connection. */
  issueTicket(signal: AbortSignal): Promise<string>;
  openConnection(ticket: string, handlers: EventConnectionHandlers): EventConnection;
  onMessage(text: string): void;
  /**
   * With "reconnecting", `backoffMs` is the pause about to begin, without its jitter. It is
   * doubled right after, so the statuses that follow carry the next pause.
   */
  onStatus?(status: EventStreamStatus, retry: { attempt: number; backoffMs: number }): void;
  retryBaseMs?: number;
  retryMaxMs?: number;
  retryJitterMs?: number;
  clock?: Clock;
}

/** Listens to the server until it is told to stop, over one connection after the other. Returns the way to stop. */
export function startVoiceEventStream(options: VoiceEventStreamOptions): () => void {
  const { retryBaseMs = 1000, retryMaxMs = 30_000, retryJitterMs = 500, clock = systemClock } = options;
  const attempts = new AsyncGeneration();
  let ticketRequest = new AbortController();
  let connection: EventConnection | undefined;
  // Set only while a retry is waiting, and so also the guard against planning a second one.
  let cancelRetry: (() => void) | undefined;
  let backoffMs = retryBaseMs;
  let attempt = 0;
  let isStopped = false;

  const tell = (status: EventStreamStatus) => options.onStatus?.(status, { attempt, backoffMs });

  function retryLater() {
    if (isStopped || cancelRetry) return;
    attempt += 1;
    tell("reconnecting");
    // With the default this is 0 to 499 ms, so that many clients cut off together do not all
    // return at the same moment.
    const jitter = Math.floor(Math.random() * retryJitterMs);
    cancelRetry = clock.after(backoffMs + jitter, () => {
      cancelRetry = undefined;
      void connect();
    });
    backoffMs = Math.min(retryMaxMs, backoffMs * 2);
  }

  async function connect() {
    attempts.invalidate();
    const own = attempts.capture();
    const isCurrent = () => !isStopped && attempts.isCurrent(own);
    ticketRequest.abort();
    ticketRequest = new AbortController();
    tell("ticket-request");
    let ticket: string;
    try {
      ticket = await options.issueTicket(ticketRequest.signal);
    } catch {
      // A stop aborts the request, and the rejection that may follow must neither be told nor
      // start a retry.
      if (!isCurrent()) return;
      tell("ticket-error");
      return retryLater();
    }
    if (!isCurrent()) return;
    tell("connecting");
    // Wraps a handler so that it falls silent once its attempt is replaced or the stream is
    // stopped.
    const whileCurrent =
      <A extends unknown[]>(step: (...news: A) => void) =>
      (...news: A) => {
        if (isCurrent()) step(...news);
      };
    try {
      connection = options.openConnection(ticket, {
        onOpen: whileCurrent(() => {
          // Reset before the status is told, so "open" reports attempt 0 and the base pause.
          backoffMs = retryBaseMs;
          attempt = 0;
          tell("open");
        }),
        onMessage: whileCurrent((data) => {
          if (typeof data === "string") options.onMessage(data);
        }),
        onError: whileCurrent(() => tell("socket-error")),
        onClose: whileCurrent(() => {
          connection = undefined;
          tell("closed");
          retryLater();
        }),
      });
    } catch {
      // `openConnection` itself may throw, and then no close would follow to bring the retry.
      if (!isCurrent()) return;
      tell("socket-error");
      retryLater();
    }
  }

  void connect();
  return () => {
    if (isStopped) return;
    isStopped = true;
    // Comes before the close below, so a "closed" that it sets off is no longer told.
    attempts.invalidate();
    ticketRequest.abort();
    cancelRetry?.();
    if (connection?.isOpenOrConnecting()) connection.close();
  };
}
