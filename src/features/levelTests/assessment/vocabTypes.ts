import { flag, listOf, number, optional, record, required, text, textOrNumber } from "@/data/answer";
import { readPhonetics } from "@/features/words/types";
import { type AssessmentId, filled } from "./types";

/** What is told of a word once the learner has answered. */
export type VocabReveal = ReturnType<typeof readVocabReveal>;
export const readVocabReveal = record({
  /** made up, to catch those who guess */
  isPseudo: flag,
  definition: text,
  phonetic: optional(readPhonetics),
});

export type VocabAssessmentStage = ReturnType<typeof readVocabStage>;
export const readVocabStage = record({
  sessionId: required(textOrNumber),
  /** from 1 */
  stage: number,
  totalStages: number,
  items: filled(
    listOf(
      record({ itemId: required(textOrNumber), word: required(text), reveal: optional(readVocabReveal) }),
    ),
  ),
});

export interface VocabAnswer {
  itemId: AssessmentId;
  known: boolean;
  /** before the meaning was shown */
  initialKnown: boolean;
}

export type VocabAssessmentReport = ReturnType<typeof readVocabReport>;
export const readVocabReport = record({
  sessionId: textOrNumber,
  band: required(text),
  /** so many words the learner knows, about */
  vocabSize: number,
  /** from 0 to 1, without what was guessed */
  bandAccuracy: listOf(record({ band: text, adjusted: number })),
  /** so many made-up words the learner claimed to know */
  pseudoFlagged: number,
  knownWords: listOf(required(text)),
  learningWords: listOf(required(text)),
  completedAt: text,
});

export interface VocabConfirmation {
  sessionId: AssessmentId;
  /** Make the band of the report the learner's level. */
  applyBand: boolean;
  familiarWords: string[];
  learningWords: string[];
}

export type VocabConfirmResult = ReturnType<typeof readVocabConfirmResult>;
export const readVocabConfirmResult = record({
  addedFamiliar: number,
  addedLearning: number,
  /** empty when the learner's level stays */
  appliedBand: text,
});
