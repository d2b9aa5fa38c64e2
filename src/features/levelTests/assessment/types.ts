import {
  anyRecord,
  flag,
  listOf,
  oneOf,
  optional,
  orElse,
  type Read,
  record,
  required,
  text,
  textOrNumber,
  UnreadableAnswerError,
} from "@/data/answer";

// What all level tests share. A level is "a1" to "c2", or one that the app does not know yet and shows as it came.

/** A session or a word. It goes back as it came. */
export type AssessmentId = string | number;

export type AssessmentKind = ReturnType<typeof assessmentKind>;
export const assessmentKind = oneOf("vocab", "reading", "listening", "speaking");

/** What became of the latest test of a kind. */
type AssessmentCooldown = ReturnType<typeof readCooldown>;
const readCooldown = record({
  /** without one the kind was never tested */
  band: text,
  /** A new test before this time is a repetition that tells less. */
  retryAt: text,
});

const readSkillLevel = record({
  skill: assessmentKind,
  band: required(text),
  /** measured, or what the learner said in the guide */
  source: oneOf("test", "self_report"),
});
export const readSkillLevels = listOf(readSkillLevel);

export type AssessmentOverview = ReturnType<typeof readOverview>;
export const readOverview = record({
  cooldowns: (value) => {
    const cooldowns = Object.entries(orElse(anyRecord, {})(value));
    return Object.fromEntries(cooldowns.map(([kind, one]) => [kind, optional(readCooldown)(one)])) as Partial<
      Record<AssessmentKind, AssessmentCooldown>
    >;
  },
  skills: readSkillLevels,
});

export type AssessmentHistoryItem = ReturnType<typeof readHistoryItem>;
const readHistoryItem = record({
  sessionId: required(textOrNumber),
  /** "scoring", "failed" or "completed" */
  status: text,
  band: text,
  completedAt: text,
  createdAt: text,
});
/** the newest first */
export const readHistory = record({ items: listOf(readHistoryItem) });

export interface AssessmentSession<Report> {
  status: string;
  result?: Report;
}

export const readSessionOf =
  <Report>(readReport: Read<Report>): Read<AssessmentSession<Report>> =>
  (value) => {
    const { status, result } = anyRecord(value);
    return { status: text(status), result: optional(readReport)(result) };
  };

/** What follows when a part of a test was handed in: the report or the next part. With neither, it failed. */
export interface AssessmentStageResponse<Stage, Report> {
  report?: Report;
  next?: Stage;
}

export const readStageResponse =
  <Stage, Report>(
    readStage: Read<Stage>,
    readReport: Read<Report>,
  ): Read<AssessmentStageResponse<Stage, Report>> =>
  (value) => {
    const { done, report, next } = orElse(anyRecord, {})(value);
    const finished = flag(done) ? optional(readReport)(report) : undefined;
    return finished ? { report: finished } : { next: optional(readStage)(next) };
  };

/** A part without anything to do cannot be gone through. */
export function filled<T>(read: Read<T[]>): Read<T[]> {
  return (value) => {
    const list = read(value);
    if (list.length === 0) throw new UnreadableAnswerError("a list with something in it", value);
    return list;
  };
}

/** The level that a test has found; empty for a skill that was never tested. */
export const testedBand = (overview: AssessmentOverview | undefined, kind: AssessmentKind): string =>
  overview?.skills.find(({ skill, source }) => skill === kind && source === "test")?.band ?? "";
