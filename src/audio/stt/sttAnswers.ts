/*
 * Turns what the recogniser sends into calls of the caller's callbacks. Raw data is parsed first;
 * the message then goes to the path for partial words, final words or an error, which reads its
 * fields, writes a log entry and calls the callback last. The callbacks are replaced as a whole,
 * so a message after an update reaches the new ones alone.
 */
import { number, optional, text as readText } from "@/data/answer";
import type { Clock } from "@/platform/clock";
import type { SttCallbacks, SttFinalResult } from "./sttTypes";
import type { UplinkLog } from "./sttUplinkStats";
import type { SttUtteranceGenerationMap } from "./sttUtterances";

export type SttMessage = Record<string, unknown> &
  Partial<SttFinalResult> & { type?: string; utterance?: number };

interface AnswerServices {
  stats: UplinkLog;
  utterances: SttUtteranceGenerationMap;
  serverSessionId(): string;
  log(event: string, data: Record<string, unknown>): void;
  clock: Clock;
}

/** Anything but an object in JSON is no message. */
export function readSttMessage(data: unknown): SttMessage | undefined {
  if (typeof data !== "string") return undefined;
  try {
    // The JSON text null parses without an error; ?? makes it undefined, so callers have one value
    // to check for.
    return JSON.parse(data) ?? undefined;
  } catch {
    return undefined;
  }
}

/** What is empty may be missing, or null. */
const readWords = ({ text, utterance }: SttMessage) => ({
  text: readText(text),
  utterance: number(utterance),
});
const readCode = optional(readText);

/** Tells the caller what the recogniser says, and the log all but the words. */
export function createSttAnswers({ stats, utterances, serverSessionId, log, clock }: AnswerServices) {
  let callbacks: SttCallbacks = {};

  // What the message says about turn and session goes before what is known here. A turn that
  // started at 1000 and is described at 1350 gives 350 ms; without a turn it is -1.
  const describe = ({ clientTurnId, sessionId }: SttMessage) => {
    const turn = stats.turn();
    return {
      clientTurnId: clientTurnId ?? turn?.clientTurnId ?? "",
      serverSessionId: sessionId ?? serverSessionId(),
      elapsedMs: turn ? clock.now() - turn.startedAt : -1,
    };
  };

  return {
    updateCallbacks(next: SttCallbacks) {
      callbacks = next;
    },
    partial(message: SttMessage) {
      const { text, utterance } = readWords(message);
      stats.mark("firstPartialAt");
      log("stt_partial_received", { ...describe(message), utterance, textLen: text.length });
      // The utterance is the service's own count; the map finds the caller's generation for it.
      callbacks.onPartial?.(text, utterance, utterances.generationFor(utterance));
    },
    final(message: SttMessage) {
      const { text, utterance } = readWords(message);
      const { rawText, resolvedText, correctionApplied } = message;
      const { pronunciationBand, decision, matchedAnswerKey } = message;
      stats.mark("finalReceivedAt");
      log("stt_final_received", { ...describe(message), utterance, textLen: text.length });
      callbacks.onFinal?.(text, utterance, utterances.generationFor(utterance), {
        text,
        rawText,
        resolvedText,
        correctionApplied,
        pronunciationBand,
        decision,
        matchedAnswerKey,
      });
    },
    /** Gives the failure for whoever waits for the connection. */
    error(message: SttMessage): Error {
      const [code, reason] = [readCode(message.code), readCode(message.reason)];
      // With || an empty message gets the general text too, so the error is never without words.
      const text = String(message.message || "stt error");
      log("stt_error_received", { ...describe(message), code: code ?? "", message: text });
      callbacks.onError?.(text, code, reason);
      return Object.assign(new Error(text), { code, reason });
    },
    // The error comes before the reason for the close, and carries no code, unlike an error the
    // service sends.
    lost(message: string, reason: "socket_error" | "remote_close") {
      callbacks.onError?.(message);
      callbacks.onTransportClosed?.(reason);
    },
  };
}
