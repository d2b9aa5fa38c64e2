import { flag, listOf, number, optional, orElse, type Read, record, required, text } from "@/data/answer";
import { directClient } from "@/data/http";

/** The state of the current day. */
export interface GamificationToday {
  /** the server's day, such as "2027-03-01" */
  dayKey: string;
  streakDays: number;
  checkedToday: boolean;
  paths: TodayPath[];
  /** in the server's order; screens sort them */
  tasks: TodayTask[];
  /** The stars of the perfect day: so many are filled, of so many. */
  perfectDone: number;
  perfectTotal: number;
  perfectAchieved: boolean;
  /** the bonus of a perfect day */
  perfectXp: number;
  /** what the day has earned so far */
  todayXp: { checkinBase?: number; checkinBonus?: number; tasks?: number; perfect?: number; total?: number };
  /** days checked in, perfect days, and the repair cards that are left */
  month: { attended?: number; perfect?: number; repairCards?: number };
  cta: unknown;
}

export interface TodayPath {
  /** "review", "voice" or "reading" */
  type: string;
  progress: number;
  target: number;
  achieved: boolean;
  nearest: boolean;
}

/** What is not sent stays absent; a missing number counts as 0. */
export interface TodayTask {
  taskId: string;
  /** "lexicon", "plan_lesson", "reading", "voice_free", "express", "listening", "word_mark" or "feature" */
  type: string;
  /** "main", "commit" or "growth" */
  slot?: string;
  /** "lexicon", "plan", "reading", "open", "backfill" or "extra" */
  position?: string;
  /** why the server chose it; "newbie" marks a beginner's task */
  reason?: string;
  /** the server's note on the choice; one that begins with "新手" also marks a beginner's task */
  trace?: string;
  target?: number;
  progress?: number;
  xp?: number;
  completed: boolean;
  /** Comes a little later than `completed`. */
  xpAwarded: boolean;
  /** of the wordbook or lesson */
  name?: string;
  title?: string;
  lexiconId?: number;
  lexiconCode?: string;
  detail?: { reviewDone?: number; reviewTotal?: number; newDone?: number; newTotal?: number };
  planTitle?: string;
  planLessonOrder?: number;
  personaKey?: string;
  /** of the series that the learner reads */
  showSlug?: string;
  /** where a task about a feature leads */
  routeKey?: string;
  /** "repeat", or once */
  recurrence?: string;
}

const amount = optional(number);
const words = optional(text);
/** A block that is there is taken as it is. */
const amounts = <Name extends string>(...names: Name[]) => {
  type Amounts = { [name in Name]?: number };
  const each = <T>(value: T) => Object.fromEntries(names.map((name) => [name, value])) as { [N in Name]: T };
  return orElse<Amounts>(record(each(amount)), each(0));
};

const readPath: Read<TodayPath> = record({
  type: text,
  progress: number,
  target: number,
  achieved: flag,
  nearest: flag,
});

const readTask: Read<TodayTask> = record({
  taskId: required(text),
  type: text,
  slot: words,
  position: words,
  reason: words,
  trace: words,
  target: amount,
  progress: amount,
  xp: amount,
  completed: Boolean,
  xpAwarded: Boolean,
  name: words,
  title: words,
  lexiconId: amount,
  lexiconCode: words,
  detail: optional(record({ reviewDone: amount, reviewTotal: amount, newDone: amount, newTotal: amount })),
  planTitle: words,
  planLessonOrder: amount,
  personaKey: words,
  showSlug: words,
  routeKey: words,
  recurrence: words,
});

const readToday: Read<GamificationToday> = record({
  dayKey: text,
  streakDays: number,
  checkedToday: Boolean,
  paths: listOf(readPath),
  tasks: listOf(readTask),
  perfectDone: number,
  perfectTotal: number,
  perfectAchieved: Boolean,
  perfectXp: number,
  todayXp: amounts("checkinBase", "checkinBonus", "tasks", "perfect", "total"),
  month: amounts("attended", "perfect", "repairCards"),
  cta: (value) => value ?? null,
});

export async function getToday(): Promise<GamificationToday> {
  const { data } = await directClient.get("/front/gamification/v1/today");
  return readToday(data || {});
}
