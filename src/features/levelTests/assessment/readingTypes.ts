import {
  flag,
  listOf,
  number,
  optional,
  type Read,
  record,
  required,
  text,
  textOrNumber,
  UnreadableAnswerError,
} from "@/data/answer";
import type { AssessmentId } from "./types";

export type ChoiceQuestion = ReturnType<typeof readChoiceQuestion>;
/** An answer is the place of an option. */
export const readChoiceQuestion = record({ q: text, options: listOf(text) });

export type LadderStep = ReturnType<typeof readLadderStep>;
/** One part of a test that went up or down with the answers. */
export const readLadderStep = record({ band: text, kind: text, correct: number, total: number });

/** The beginning of a word, of which the learner writes the rest. */
export type Gap = ReturnType<typeof readGap>;
const readGap = record({ index: number, prefix: text, blankLen: number });

export type ReadingAssessmentStage = ReturnType<typeof readPart>;
const readPart = record({
  sessionId: required(textOrNumber),
  stage: number,
  /** "ctest" has gaps to fill; everything else is a passage with questions */
  kind: text,
  gapCount: number,
  segments: listOf(record({ text, gap: optional(readGap) })),
  passageText: text,
  questions: listOf(readChoiceQuestion),
});
export const readReadingStage: Read<ReadingAssessmentStage> = (value) => {
  const part = readPart(value);
  const { kind, segments, passageText, questions } = part;
  const isWhole = kind === "ctest" ? segments.some(({ gap }) => gap) : passageText && questions.length > 0;
  if (!isWhole) throw new UnreadableAnswerError("a part with something to read and to do", value);
  return part;
};

export type ReadingSubmission = { sessionId: AssessmentId } & (
  | { gapAnswers: string[] }
  | { choiceAnswers: number[]; readingMs: number }
);

export type ReadingAssessmentReport = ReturnType<typeof readReadingReport>;
export const readReadingReport = record({
  band: required(text),
  /** words a minute; 0: not known */
  wpm: number,
  ctest: listOf(readLadderStep),
  passage: optional(
    record({
      band: text,
      correct: number,
      total: number,
      /** "main", "detail", "inference" or "vocab", one for each question */
      types: listOf(record({ type: text, correct: flag })),
    }),
  ),
});
