/*
 * Describes the speaking test: the task that the server sets, the recording that goes back and the
 * result. The result is read from the session later, not from the answer to the submission.
 */
import { listOf, number, orElse, record, required, text, textOrNumber } from "@/data/answer";
import type { AssessmentId } from "./types";

export type SpeakingAssessmentTask = ReturnType<typeof readSpeakingTask>;
export const readSpeakingTask = record({
  sessionId: required(textOrNumber),
  prompt: record({
    text: required(text),
    hints: listOf(required(text)),
    minSeconds: orElse(number, 20),
    maxSeconds: orElse(number, 90),
  }),
});

/**
 * The sound travels as base64 text inside the JSON body; `submitSpeakingAssessment` adds the
 * codec.
 */
export interface SpeakingSubmission {
  sessionId: AssessmentId;
  pcmBase64: string;
  sampleRate: number;
  durationMs: number;
}

export type SpeakingAssessmentResult = ReturnType<typeof readSpeakingResult>;
export const readSpeakingResult = record({
  band: required(text),
  /** words a minute; 0: not known */
  speechRate: number,
  /** "vocabulary", "grammar" and "coherence", each with 0 to 5 points */
  dimensions: listOf(record({ key: text, score: number, comment: text })),
  suggestion: text,
  betterVersion: text,
  transcript: text,
});
