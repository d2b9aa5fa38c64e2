import { createTimer } from "@/platform/clock";
import { errorText } from "@/services/errorText";
import { createConversation } from "./conversation";
import { createMessageConnection } from "./messageConnection";
import { createReplyLease } from "./replyLease";
import { normalizeTransportError } from "./sessionErrors";
import type { VoiceSessionServices } from "./sessionServices";
import type { VoiceClient, VoiceSessionOptions } from "./types";

const SAMPLE_MS = 50;

const randomTurnId = (now: number) =>
  `ix-${now.toString(36)}-${Math.random().toString(36).slice(2, 8).padEnd(6, "0")}`;

/** A chat in turns: each is a request, and its answer streams in. */
export function createMessageSession(
  services: VoiceSessionServices,
  initialOptions: VoiceSessionOptions,
): VoiceClient {
  const { clock } = services;
  const talk = createConversation(services, initialOptions);
  const lease = createReplyLease({ ...services, log: talk.log }, () => talk.show({ sinkPlaying: false }));
  const sampling = createTimer(clock);

  const connection = createMessageConnection(services, {
    personaKey: () => talk.options().personaKey ?? "",
    audioCodecs: talk.voice.capabilities,
    onEnvelope: talk.dispatch,
    onError(cause) {
      const error = normalizeTransportError("sse", cause);
      const { status } = (cause ?? {}) as { status?: unknown };
      const { message, code } = error;
      talk.log("v2_sse_error", { message, code, ...(status !== undefined && { status }) });
      talk.options().onError?.(error);
    },
    onPlanCard: (card) => talk.options().onPlan?.(false, card),
  });

  talk.store.subscribe((now, before) => {
    const hasLeft = before.connected && !now.connected;
    if (!hasLeft && now.state.phase === before.state.phase) return;
    if (hasLeft || now.state.phase !== "speaking") {
      sampling.stop();
      talk.show({ sinkPlaying: false });
      lease.giveBack(talk.voice.sink);
      return;
    }
    sample();
    const sink = talk.voice.requireSink();
    if (sink) lease.take(sink, talk.options().audioProfile ?? "playback");
    else talk.onPlaybackFailed("native player unavailable");
  });

  function sample() {
    talk.show({ sinkPlaying: talk.voice.isPlaying() });
    sampling.start(SAMPLE_MS, sample);
  }

  const submitTurn = (turnId: string, text: string, submit: Parameters<typeof connection.submit>[0]) =>
    connection.submit((transport) => {
      talk.perform(talk.machine.startMessageTurn(turnId, text));
      return submit(transport);
    });

  return {
    ...talk.operations,
    connect() {
      if (connection.isOpen()) return;
      talk.forgetFailures();
      talk.voice.requireSink();
      connection.connect(talk.options());
      talk.show({ connected: true });
    },
    disconnect() {
      talk.leave();
      connection.disconnect();
      talk.show({ connected: false, pendingTranscript: "" });
    },
    ensureSession: connection.ensureSession,
    sendUserText: (text, turnId) =>
      submitTurn(turnId, text, (transport) => transport.submitTextTurn(text, turnId)),
    submitAudioTurn: (chunks, turnId, sampleRate) =>
      submitTurn(turnId, "", (transport) => transport.submitAudioTurn(chunks, turnId, sampleRate)),
    sendMicAudio: () => false,
    getMicBufferedAmount: () => 0,
    interruptTurn() {
      connection.abort();
      return talk.interrupt(false);
    },
    async sendBoardAnswer(questionId, selectedOptionIds) {
      if (!connection.isOpen()) return false;
      const turnId = randomTurnId(clock.now());
      const errorContext = services.captureErrorContext();
      const answer = { action: "question_bank.answer", questionId, selectedOptionIds };
      try {
        await submitTurn(turnId, "", (transport) => transport.submitInteractionTurn(answer, turnId));
        return true;
      } catch (error) {
        talk.log("practice_board_answer_failed", { message: errorText(error) });
        services.reportError({
          ...errorContext,
          category: "voice",
          errorCode: "VOICE_BOARD_ANSWER_FAILED",
          operation: "practice_board_answer",
          screen: "Voice",
          error,
          finalFailure: true,
          context: { turnId },
        });
        return false;
      }
    },
    maintainRealtimeConnection() {},
    async maintainRealtimePlayback() {},
  };
}
