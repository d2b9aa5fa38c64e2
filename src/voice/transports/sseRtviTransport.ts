/*
 * Carries a conversation over separate requests: one makes a session, then each turn is posted in
 * it and its streamed answer goes to the owner's callbacks. The submit methods only describe a
 * body; `runTurn` cancels the turn before, `exchange` decides what the owner hears, and `send`
 * posts and replaces a lost session. They share the current session id, which has to be there
 * before a turn starts. Answers that come too late are held off by a mark on each turn and a
 * generation for sessions.
 */
import { mergeArrayBufferChunks } from "@/audio/pcm";
import { anyRecord, optional, record, required, text } from "@/data/answer";
import { streamingFetch } from "@/platform/outside/streamingFetch";
import { encodeBase64 } from "@/platform/storage/base64";
import { formBytes } from "@/platform/storage/formFile";
import { AsyncGeneration } from "@/services/asyncGeneration";
import { createSingleFlight } from "@/services/singleFlight";
import { LABEL_RTVI, type MessageData, SERVER, SRV_MSG } from "@/voice/protocol";
import type {
  MessageSession,
  MessageTransport,
  MessageTransportOptions,
  StreamingResponse,
} from "@/voice/transport";
import { consumeEventStream } from "./eventStream";

/** The server refused a turn. */
export class TurnHttpError extends Error {
  override readonly name = "TurnHttpError";

  constructor(
    readonly status: number,
    message: string,
    readonly code?: string,
  ) {
    super(message);
  }
}

const readRefusal = record({ message: optional(text), code: optional(text) });

async function refusalOf(response: StreamingResponse): Promise<TurnHttpError> {
  // A body that is not JSON counts as one without details: a 503 then reads `turn failed: 503` and
  // has no code.
  const { message, code } = readRefusal(optional(anyRecord)(await response.json().catch(() => null)) ?? {});
  return new TurnHttpError(response.status, message || `turn failed: ${response.status}`, code || undefined);
}

const readSession = record({
  sessionId: required(text),
  board: optional(anyRecord),
  planCard: optional(anyRecord),
});

/**
 * Made for one turn and not used again, so a cancelled turn keeps its mark whatever newer turns
 * do.
 */
interface TurnRequest {
  controller: AbortController;
  /** Something newer took its place; whatever becomes of it, nobody is told. */
  intentionalAbort: boolean;
}

/** Built when it is sent, so that a second attempt names the session of its own time. */
type TurnBody = () => { path: string; body: MessageData | FormData };

/** A conversation turn by turn: each is a request whose answer streams in. A new turn cancels the one in flight. */
export class SseRtviTransport implements MessageTransport {
  private sessionId = "";
  /**
   * Set only when a creation has succeeded, and kept after the session ends; `recreate` needs it.
   */
  private personaKey = "";
  private activeTurn: TurnRequest | undefined;
  private readonly lifecycleGeneration = new AsyncGeneration();
  /** A turn that cancels another one shares the session that is being made for it. */
  private readonly recreation = createSingleFlight<string>();

  constructor(private readonly opts: MessageTransportOptions) {}

  get currentSessionId(): string {
    return this.sessionId;
  }

  async createSession(personaKey: string): Promise<MessageSession> {
    // One that was given up on may still come: it must not take the place of this one.
    this.lifecycleGeneration.invalidate();
    // Taken before the request and compared after it: a newer creation or `endSession` in between
    // makes this one outdated.
    const started = this.lifecycleGeneration.capture();
    const { audioCodecs, scene, callbacks } = this.opts;
    // An empty scene becomes undefined, which JSON leaves out.
    const response = await this.post("/session", { personaKey, audioCodecs, scene: scene?.() || undefined });
    if (!response.ok) throw new Error(`create session failed: ${response.status}`);
    const session = readSession(await response.json());
    if (!this.lifecycleGeneration.isCurrent(started)) {
      // The server holds a session that nobody will use, so it is ended. Nothing waits for that,
      // and `endSessionById` swallows a failed request, so no rejection is left unhandled.
      void this.endSessionById(session.sessionId);
      throw new Error("voice session creation cancelled");
    }
    this.sessionId = session.sessionId;
    this.personaKey = personaKey;
    // Told for a session made anew in the middle of a turn as well, before that turn is sent
    // again. Without a board from the server, the owner hears that none is visible.
    callbacks.onEnvelope({
      label: LABEL_RTVI,
      type: SERVER.ServerMessage,
      data: { t: SRV_MSG.BoardUpdated, d: { board: session.board ?? { visible: false } } },
    });
    if (session.planCard) callbacks.onPlanCard?.(session.planCard);
    return session;
  }

  /**
   * Two creations side by side would not both succeed, since the later one makes the earlier
   * reject. Turns therefore share a single run.
   */
  recreate(): Promise<string> {
    return this.recreation.run(async () => {
      if (!this.personaKey) throw new Error("no persona key for recreate");
      return (await this.createSession(this.personaKey)).sessionId;
    });
  }

  submitTextTurn(text: string, turnId: string): Promise<void> {
    return this.runTurn(() => ({ path: "/text-turn", body: { sessionId: this.sessionId, text, turnId } }));
  }

  submitAudioTurn(chunks: readonly Uint8Array[], turnId: string, sampleRate = 0): Promise<void> {
    // Joined once, outside the builder: a second attempt sends the same sound and reads only the
    // session id again.
    const audio = mergeArrayBufferChunks(chunks);
    if (this.opts.audioUpload === "multipart") {
      return this.runTurn(() => {
        // A fresh form for each attempt, because the session id is written into it.
        const body = new FormData();
        body.append("session_id", this.sessionId);
        body.append("turn_id", turnId);
        if (sampleRate > 0) body.append("sample_rate", String(sampleRate));
        body.append("audio", formBytes(audio, "audio.pcm", "application/octet-stream"));
        return { path: "/turn", body };
      });
    }
    // A rate of 0 means unknown, and the field is left out.
    const fields = { turnId, audioBase64: encodeBase64(audio), ...(sampleRate > 0 && { sampleRate }) };
    return this.runTurn(() => ({ path: "/turn", body: { sessionId: this.sessionId, ...fields } }));
  }

  submitInteractionTurn(payload: MessageData, turnId: string): Promise<void> {
    return this.runTurn(() => ({
      path: "/interaction",
      body: { sessionId: this.sessionId, turnId, ...payload },
    }));
  }

  abort(): void {
    if (!this.activeTurn) return;
    // Marked before it is cut, so that whatever the cut rejects finds the mark already set.
    this.activeTurn.intentionalAbort = true;
    this.activeTurn.controller.abort();
  }

  async endSession(): Promise<void> {
    // The order matters: a creation under way is outdated first, then the turn is cancelled, and
    // the id is cleared before the wait, so that a turn started meanwhile fails at once.
    this.lifecycleGeneration.invalidate();
    this.recreation.reset();
    this.abort();
    const ended = this.sessionId;
    this.sessionId = "";
    if (ended) await this.endSessionById(ended);
  }

  async endSessionById(sessionId: string): Promise<void> {
    // The server ends a forgotten session by itself.
    await this.post("/session/end", { sessionId }).catch(() => {});
  }

  private async post(path: string, body: MessageData | FormData, signal?: AbortSignal) {
    const { baseUrl, headers, fetchImpl = streamingFetch } = this.opts;
    // A form goes without a content type, since fetch adds the one with the boundary that
    // separates its parts.
    const isForm = body instanceof FormData;
    return fetchImpl(baseUrl + path, {
      method: "POST",
      headers: isForm ? headers() : { ...headers(), "Content-Type": "application/json" },
      body: isForm ? body : JSON.stringify(body),
      signal,
    });
  }

  private async runTurn(build: TurnBody): Promise<void> {
    this.abort();
    const turn: TurnRequest = { controller: new AbortController(), intentionalAbort: false };
    this.activeTurn = turn;
    try {
      if (!this.sessionId) throw new Error("no active SSE session");
      await this.exchange(turn, build);
    } finally {
      // A newer turn may have taken the place already, and clearing that one would leave it beyond
      // the reach of `abort`.
      if (this.activeTurn === turn) this.activeTurn = undefined;
    }
  }

  private async exchange(turn: TurnRequest, build: TurnBody) {
    const { callbacks } = this.opts;
    try {
      const response = await this.send(turn, build);
      // A cancelled turn resolves quietly, whether its answer still came or, as below, its request
      // or stream broke off. Other failures are both told and thrown.
      if (turn.intentionalAbort) return;
      if (!response.ok) throw await refusalOf(response);
      await consumeEventStream(response, callbacks);
    } catch (error) {
      if (turn.intentionalAbort) return;
      callbacks.onError?.(error);
      throw error;
    }
  }

  /** A session that the server no longer knows is made anew, once. */
  private async send(turn: TurnRequest, build: TurnBody): Promise<StreamingResponse> {
    const request = () => {
      // Built anew at each call: after s1 got 404 and s2 was made, the same turn names s2.
      const { path, body } = build();
      return this.post(path, body, turn.controller.signal);
    };
    // Noted before the request, because the current id may change while it waits.
    const asked = this.sessionId;
    const response = await request();
    if (response.status !== 404 || turn.intentionalAbort) return response;
    // The turn that this one has cancelled may have made a new one already.
    if (this.sessionId === asked) await this.recreate();
    // The last attempt: another 404 is returned as it is, and `exchange` makes a refusal of it.
    // For a cancelled turn the old response will do, as `exchange` ignores it.
    return turn.intentionalAbort ? response : request();
  }
}
