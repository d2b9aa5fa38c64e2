import type { SttFinalResult, SttUtteranceConfig } from "@/audio/stt/sttTypes";
import type { WordSnapItem } from "@/features/lab/wordsnap/packs";
import type { WordSnapTurnResult, WordSnapVerdict } from "@/features/lab/wordsnap/round";
import { findExactWordSnapAnswer, type WordSnapAnswerMatch } from "./answerMatching";

/** One question, from its preparation to its result. Times are those of the clock. */
export interface SpokenTurn {
  generation: number;
  item: WordSnapItem;
  startedAt: number;
  sampleRate?: number;
  releasedAt?: number;
  partialHitAt?: number;
  finalAt?: number;
  partialMatch?: WordSnapAnswerMatch;
}

export interface Judgement {
  verdict: WordSnapVerdict;
  reason: WordSnapTurnResult["reason"];
  final?: SttFinalResult;
}

/** What the recogniser is told to expect. */
export const utteranceOf = (
  { answer, accepts, answers }: WordSnapItem,
  candidates: string[],
): SttUtteranceConfig => ({
  scene: "wordsnap",
  language: "en-US",
  expectedAnswer: answer,
  accepts,
  candidates: [...candidates],
  answers: answers.map(({ answerKey, text, aliases, speechLocale }) => ({
    answerKey,
    text,
    aliases: aliases.map(({ value }) => value),
    speechLocale,
  })),
});

/** The service knows best what it has heard. Where it does not judge, the text counts. */
export function judgeFinal(final: SttFinalResult, transcript: string, item: WordSnapItem): Judgement {
  const { decision, correctionApplied } = final;
  if (decision) {
    const isCorrected = decision === "correct" && correctionApplied === true;
    const reason = isCorrected ? "context_correction" : decision === "no_answer" ? "no_speech" : "final";
    return { verdict: decision as WordSnapVerdict, reason, final };
  }
  const said = final.text.trim() || transcript.trim();
  if (said === "") return { verdict: "no_answer", reason: "no_speech", final };
  const match = findExactWordSnapAnswer(said, item);
  if (!match) return { verdict: "wrong", reason: "final", final };
  const { text, answerKey } = match;
  const matched = { ...final, text, resolvedText: text, matchedAnswerKey: answerKey };
  return { verdict: "correct", reason: "final", final: matched };
}

/** The service has said nothing more: what was heard so far has to do. */
export function judgeWithoutFinal({ partialMatch }: SpokenTurn, transcript: string): Judgement {
  if (partialMatch) return { verdict: "correct", reason: "watchdog" };
  return transcript.trim()
    ? { verdict: "wrong", reason: "watchdog" }
    : { verdict: "no_answer", reason: "no_speech" };
}

export function resultOf(
  turn: SpokenTurn,
  { verdict, reason, final }: Judgement,
  heard: string,
  now: number,
): WordSnapTurnResult {
  const { item, startedAt, releasedAt, partialHitAt, finalAt, partialMatch } = turn;
  const transcript = (final?.resolvedText ?? final?.text ?? partialMatch?.text ?? heard).trim();
  return {
    itemId: item.id,
    transcript,
    rawText: (final?.rawText ?? heard).trim(),
    resolvedText: transcript,
    correctionApplied: final?.correctionApplied === true,
    pronunciationBand: final?.pronunciationBand,
    matchedAnswerKey: final?.matchedAnswerKey ?? partialMatch?.answerKey,
    verdict,
    reason,
    startedAt,
    releasedAt,
    partialHitAt,
    finalAt,
    durationMs: Math.max(0, now - startedAt),
  };
}
