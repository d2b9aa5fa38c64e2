/*
 * Describes what the server sends for the listening test and what goes back to it. A stage holds
 * tasks, the learner's answers form a submission, and the report closes the test. Questions and
 * ladder steps are those of the reading test.
 */
import { listOf, number, record, required, text, textOrNumber } from "@/data/answer";
import { readChoiceQuestion, readLadderStep } from "./readingTypes";
import { type AssessmentId, filled } from "./types";

export type ListeningTask = ReturnType<typeof readListeningTask>;
const readListeningTask = record({
  /** "dictation" is written down; "sentence" and "dialogue" have questions */
  kind: text,
  /** empty: there is nothing to play */
  audioUrl: text,
  questions: listOf(readChoiceQuestion),
});

export type ListeningAssessmentStage = ReturnType<typeof readListeningStage>;
/**
 * `filled` throws on an empty list of tasks, so whoever gets a stage can count on a first task.
 */
export const readListeningStage = record({
  sessionId: required(textOrNumber),
  kind: text,
  stage: number,
  totalStages: number,
  /** in all tasks */
  questionCount: number,
  tasks: filled(listOf(readListeningTask)),
});

/**
 * Either written texts or chosen options, where a choice is the place of the option, counted from
 * 0.
 */
export type ListeningSubmission = { sessionId: AssessmentId } & (
  | { dictationTexts: string[] }
  | { choiceAnswers: number[] }
);

export type ListeningAssessmentReport = ReturnType<typeof readListeningReport>;
export const readListeningReport = record({
  band: required(text),
  ladder: listOf(readLadderStep),
  sections: listOf(record({ kind: text, correct: number, total: number })),
});
