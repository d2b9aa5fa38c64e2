/*
 * Streams one speaker's audio to the recogniser over a single connection at a time and follows
 * each turn to its final answer. `connect` reuses, shares or replaces the connection; the
 * service's "ready" is answered with a config, and its "configured" lets `begin` send what has
 * waited. Until then audio sits in `pending`, and turn details and a finalize sit in variables of
 * their own. `tearDown` drops all of that together, whereas a close from the other end keeps the
 * turn details for the next connection. `attempts` gives each connection a number, which tells
 * late results of a replaced one from current ones.
 */
import { PcmPendingBuffer } from "@/audio/pcmPendingBuffer";
import type { Clock } from "@/platform/clock";
import type { PcmStreamPlayer } from "@/platform/sound/pcmAudio";
import {
  AsyncGeneration,
  awaitCurrentGeneration,
  StaleAsyncOperationError,
} from "@/services/asyncGeneration";
import type { AutomaticErrorReport } from "@/services/diagnostics/automaticErrorReporting";
import { createSttAnswers, readSttMessage, type SttMessage } from "./sttAnswers";
import { createSttConnection, type OpenSttTransport, type SttConnection } from "./sttConnection";
import {
  normalizeSttInputSampleRate,
  STT_DEFAULT_IOS_SAMPLE_RATE,
  STT_PROVIDER_SAMPLE_RATE,
} from "./sttSampleRate";
import type { SttUtteranceConfig } from "./sttTypes";
import { createSttUplink } from "./sttUplink";
import { createUplinkLog } from "./sttUplinkStats";
import { SttUtteranceGenerationMap } from "./sttUtterances";

/** How much speech waits for the connection. */
const PENDING_MS = 5000;
const MAX_TURN_ID_LENGTH = 128;

export interface SttServices {
  openTransport: OpenSttTransport;
  encoder: PcmStreamPlayer | null;
  log(event: string, data: Record<string, unknown>): void;
  report(failure: AutomaticErrorReport): void;
  clock: Clock;
}

interface Finalize {
  generation: number;
  clientTurnId: string;
}

/** Streams speech to the recogniser, and keeps what is said before the connection is ready. */
export function createSttSocket({ openTransport, encoder, log, report, clock }: SttServices) {
  const attempts = new AsyncGeneration();
  const utterances = new SttUtteranceGenerationMap();
  const stats = createUplinkLog(clock, log);
  // The length is reckoned at this fixed rate, whatever rate `connect` is given later.
  const pending = new PcmPendingBuffer({
    sampleRate: STT_DEFAULT_IOS_SAMPLE_RATE,
    maxDurationMs: PENDING_MS,
  });
  // Read through a function because the connection changes over time. `connection` is declared
  // further down, so nothing may call this while the helpers below are being created: the `let`
  // would not be initialised yet.
  const serverSessionId = () => connection?.sessionId() ?? "";
  const answers = createSttAnswers({ stats, utterances, serverSessionId, log, clock });
  const uplink = createSttUplink({ encoder, connection: () => connection, stats, log, report });

  let requestedRate = STT_PROVIDER_SAMPLE_RATE;
  let connection: SttConnection | undefined;
  let diagnosticContext: { clientTurnId: string } | undefined;
  let utteranceConfig: SttUtteranceConfig | undefined;
  let queuedFinalize: Finalize | undefined;

  // Ready means that the service has answered "configured". `isConnected` asks as well whether the
  // transport is still open, since a connection can be ready and no longer open.
  const isReady = () => connection?.isReady() === true;
  const isConnected = () => isReady() && connection?.isOpen() === true;
  const send = (message: object) => connection?.send(JSON.stringify(message)) === true;
  const sessionFacts = () => ({ codec: uplink.codec(), serverSessionId: serverSessionId() });

  function summarize(reason: string) {
    const sampleRate = isReady() ? connection?.sampleRate : requestedRate;
    stats.summarize({ reason, ...sessionFacts(), sampleRate });
  }

  function logClose(reason: string, intentional: boolean) {
    log("stt_ws_close", { reason, intentional, codec: uplink.codec(), sampleRate: requestedRate });
  }

  function canReuse(token: string, sampleRate: number = STT_PROVIDER_SAMPLE_RATE): boolean {
    return (
      isConnected() &&
      connection?.token === token.trim() &&
      connection.sampleRate === normalizeSttInputSampleRate(sampleRate)
    );
  }

  function connect(token: string, options: { sampleRate?: number } = {}): Promise<void> {
    const vt = token.trim();
    if (!vt) return Promise.reject(new Error("missing stt vt token"));
    const sampleRate = normalizeSttInputSampleRate(options.sampleRate);
    requestedRate = sampleRate;
    if (canReuse(vt, sampleRate)) {
      log("stt_ws_reuse", { codec: uplink.codec(), sampleRate });
      return Promise.resolve();
    }
    // After this teardown `connection` is undefined, so the next check cannot tear down a second
    // time when both token and rate have changed.
    if (connection && connection.token !== vt) tearDown("vt_changed", true);
    if (connection && connection.sampleRate !== sampleRate) tearDown("sample_rate_changed", true);
    // The same token and rate are already on their way, so a second caller waits for the same
    // opening. Past this line there is either no connection or one that was ready and is no longer
    // open.
    if (connection && !connection.isReady()) return connection.opened;
    return open(vt, sampleRate);
  }

  function open(token: string, sampleRate: number): Promise<void> {
    // Moving to a new number first makes `isCurrent` false for the old connection before it is
    // closed.
    attempts.invalidate();
    const attempt = attempts.capture();
    connection?.close();
    uplink.clear();
    // Utterance numbers start from 1 again. With a finalize queued for generation 3 while
    // generation 4 is speaking, 3 becomes utterance 1 and 4 becomes utterance 2, the order in
    // which their audio is finished.
    utterances.beginConnection(queuedFinalize?.generation);
    const own: SttConnection = createSttConnection({
      token,
      sampleRate,
      isCurrent: () => attempts.isCurrent(attempt),
      onMessage: (data) => receive(own, data),
      onFailed(failure) {
        // The state is cleared before `answers.lost` runs, so a `connect` made from there finds no
        // old connection to reuse.
        tearDown(own.isReady() ? failure : `connect_${failure}`);
        if (own.isReady()) answers.lost("stt ws error", "socket_error");
      },
      onClosed() {
        attempts.invalidate();
        // Unlike `tearDown`, this leaves the turn details and `queuedFinalize` in place, and
        // `begin` sends them on the next connection. Waiting audio is dropped only if this
        // connection never became ready.
        connection = undefined;
        if (!own.isReady()) pending.clear();
        logClose("remote_or_error", false);
        if (own.isReady()) answers.lost("stt ws closed", "remote_close");
      },
      openTransport,
      clock,
    });
    // Set before the encoder is looked for, so that a `connect` during that wait finds this
    // connection and shares it.
    connection = own;
    prepare(own, attempt).catch((error) => {
      own.reject(error);
      if (attempts.isCurrent(attempt)) tearDown("connect_socket_error");
    });
    return own.opened;
  }

  async function prepare(own: SttConnection, attempt: number) {
    const { sampleRate } = own;
    // The codec has to be settled before the transport opens, because the answer to "ready" names
    // it.
    const codec = await awaitCurrentGeneration(attempts, attempt, uplink.findCodec(sampleRate));
    uplink.adoptCodec(codec, sampleRate);
    if (codec === "pcm") log("stt_codec_fallback_pcm", { reason: "opus_encoder_unavailable" });
    log("stt_ws_open_attempt", { codec, sampleRate });
    own.open();
  }

  function receive(own: SttConnection, data: unknown) {
    const message = readSttMessage(data);
    switch (message?.type) {
      case "ready":
        send({ type: "config", codec: uplink.codec(), sampleRate: own.sampleRate });
        break;
      case "configured":
        begin(own, message).catch(own.reject);
        break;
      case "partial":
        answers.partial(message);
        break;
      case "final":
        answers.final(message);
        summarize("final_received");
        break;
      case "error":
        receiveError(own, message);
    }
  }

  /** Sends what has waited for the connection. */
  async function begin(own: SttConnection, { codec, sessionId }: SttMessage) {
    // From here on `sendPcm` bypasses `pending`. There is no await between this line and the end
    // of the drain, so new speech cannot overtake what was waiting. Turn details go out before the
    // audio they describe.
    own.markReady(String(sessionId ?? ""));
    uplink.setCodec(codec === "opus" ? "opus" : "pcm");
    stats.mark("wsReadyAt");
    log("stt_ws_ready", { ...sessionFacts(), sampleRate: own.sampleRate });
    if (diagnosticContext) send({ type: "diagnostic_context", ...diagnosticContext });
    if (utteranceConfig) send({ type: "utterance_config", ...utteranceConfig });
    for (const chunk of pending.drain()) uplink.sendAudio(chunk);
    const queued = queuedFinalize;
    // Sending may wait for the encoder, and `queuedFinalize` may be replaced or cleared meanwhile.
    // Comparing the object itself keeps a newer request from being wiped; one that could not be
    // sent stays queued.
    if (queued && (await sendFinalize(queued)) && queuedFinalize === queued) queuedFinalize = undefined;
    own.resolve();
  }

  /** Once the connection is ready, the caller decides what an error means for it. */
  function receiveError(own: SttConnection, message: SttMessage) {
    // Captured before `answers.error`, as whoever hears of the error may disconnect or connect
    // anew. The number has then moved on, and the check below leaves the newer connection alone.
    const attempt = attempts.capture();
    const failure = answers.error(message);
    if (own.isReady()) return;
    own.reject(failure);
    if (attempts.isCurrent(attempt)) tearDown("connect_server_error");
  }

  function tearDown(reason: string, saysBye = false) {
    // The order matters: the summary needs the turn and the connection, so it comes before
    // `stats.end`, and "bye" can only be sent while `connection` is still set.
    summarize(reason);
    stats.end();
    if (saysBye) send({ type: "bye" });
    attempts.invalidate();
    connection?.close();
    connection?.reject(new StaleAsyncOperationError());
    connection = undefined;
    uplink.clear();
    pending.clear();
    utterances.clear();
    diagnosticContext = undefined;
    utteranceConfig = undefined;
    queuedFinalize = undefined;
    logClose(reason, true);
  }

  const newTurnId = (generation: number) => `stt-${clock.now()}-${generation}`;

  function setDiagnosticContext(turnId: string, generation = 0, startedAt = clock.now()) {
    // Without an id one is made up: at clock time 5000, generation 2 gives "stt-5000-2".
    const clientTurnId = (turnId || newTurnId(generation)).slice(0, MAX_TURN_ID_LENGTH);
    // Must come before `stats.begin`, which replaces the counts of the earlier turn. The same id
    // given again starts new counts without a summary.
    if (stats.turn()?.clientTurnId !== clientTurnId) summarize("superseded_by_new_turn");
    utterances.ensure(generation);
    stats.begin(clientTurnId, startedAt);
    // A connection that was ready before the turn counts as ready at its start, which gives a
    // `wsReadyDelayMs` of 0 instead of -1 for a moment that never came.
    if (isReady()) stats.mark("wsReadyAt", startedAt);
    diagnosticContext = { clientTurnId };
    log("stt_diagnostic_context_set", { clientTurnId, generation, ready: isReady(), ...sessionFacts() });
    if (isConnected()) send({ type: "diagnostic_context", clientTurnId });
  }

  function configureUtterance(config: SttUtteranceConfig, generation = 0) {
    const clientTurnId = config.clientTurnId || newTurnId(generation);
    utterances.ensure(generation);
    stats.begin(clientTurnId);
    // The id is written back, so that `begin` later sends the same one that the counts carry, even
    // if it was made up here.
    utteranceConfig = { ...config, clientTurnId };
    const facts = { clientTurnId, generation, ready: isReady(), ...sessionFacts(), scene: config.scene };
    log("stt_utterance_configured", facts);
    if (isConnected()) send({ type: "utterance_config", ...utteranceConfig });
  }

  function sendPcm(pcm: Uint8Array, generation = 0) {
    utterances.ensure(generation);
    stats.mark("firstPcmAt");
    stats.add({ pcmChunks: 1, pcmBytes: pcm.length });
    if (isReady()) return uplink.sendAudio(pcm);
    stats.add({ queuedPcmChunks: 1, queuedPcmBytes: pcm.length });
    pending.push(pcm);
  }

  async function finalize(generation = 0): Promise<void> {
    // Taken now and stored with the request, because another turn may have begun by the time the
    // connection is ready. Only one finalize can wait; a later one replaces it.
    const clientTurnId = stats.turn()?.clientTurnId ?? "";
    if (isConnected()) {
      await sendFinalize({ generation, clientTurnId });
      return;
    }
    queuedFinalize = { generation, clientTurnId };
    const waiting = { codec: uplink.codec(), pendingPcmBytes: pending.byteLength };
    log("stt_finalize_queued", { clientTurnId, generation, ...waiting });
  }

  /** True when it was sent, behind all that was said. */
  const sendFinalize = ({ generation, clientTurnId }: Finalize) =>
    uplink.afterAudio(() => {
      // Asked again here, since with Opus this step runs only after the queued speech is encoded,
      // and the connection may have gone by then.
      if (!isConnected()) return false;
      if (!send({ type: "finalize", clientTurnId })) {
        stats.add({ wsSendFailures: 1 });
        return false;
      }
      stats.mark("finalizedAt");
      summarize("finalize_sent");
      // Ends the utterance but not the generation: if generation 4 spoke utterance 1, its next
      // audio opens utterance 2.
      utterances.finalize(generation);
      return true;
    });

  return {
    /** Resolves when speech is taken; a connection that is still good is used again. */
    connect,
    canReuse,
    isReady,
    getCodec: uplink.codec,
    setDiagnosticContext,
    configureUtterance,
    sendPcm,
    finalize,
    updateCallbacks: answers.updateCallbacks,
    /** Gives up what is being said. */
    abortTurn() {
      // This and `releaseConnection` differ only in the logged reason. Both keep the encoder for
      // the next turn and merely reset it, while `disconnect` destroys it.
      tearDown("abort_turn", true);
      void uplink.resetEncoder();
    },
    releaseConnection() {
      tearDown("release_after_turn", true);
      void uplink.resetEncoder();
    },
    disconnect() {
      tearDown("disconnect", true);
      void uplink.close();
    },
    /** Finds the encoder ahead of the first press. */
    async prewarm(rate: number = STT_PROVIDER_SAMPLE_RATE): Promise<void> {
      const sampleRate = normalizeSttInputSampleRate(rate);
      // Only a rate for which Opus was found is remembered. After a "pcm" result the remembered
      // rate is 0, so the next call asks the device again.
      if (uplink.isPreparedFor(sampleRate)) return;
      const codec = await uplink.findCodec(sampleRate);
      // A connection that has come meanwhile goes by what the service has chosen.
      if (!connection) uplink.adoptCodec(codec, sampleRate);
      log("stt_encoder_prewarm", { codec, sampleRate });
    },
  };
}
