import { dayOf } from "../days";
import { type Account, part, type World } from "../world";

export interface PlanLesson {
  id: number;
  /** the name of its script */
  script: string;
  /** the learner's day on which it is planned */
  localDate: string;
  doneAt?: string;
  donePoints: string[];
}

export interface Plan {
  id: number;
  personaKey: string;
  status: "active" | "completed" | "abandoned";
  /** "superseded" by another one */
  abandonReason?: string;
  title: string;
  titleZh?: string;
  goal: string;
  goalZh?: string;
  /** why its first lesson comes first, if the learner has told anything */
  because?: string;
  startAt: string;
  endedAt?: string;
  frequencyDays: number;
  summaryStatus: string;
  summaryText: string;
  summaryTextZh?: string;
  lessons: PlanLesson[];
}

/** What happened to the plan, in the order in which it happened. */
export interface PlanStep {
  /** a snapshot where a lesson goes on */
  kind: "created" | "enter" | "snapshot" | "point_done" | "lesson_done";
  planId: number;
  lessonId?: number;
  /** the id of the point in its script */
  point?: string;
}

/** The oldest first. */
export const learningPlansOf = (account: Account) => part<Plan[]>(account, "learningPlans", () => []);

/** When the learner last wanted no plan. What makes an offer welcome again takes it away. */
export const planOffers = (account: Account) =>
  part<{ refusedAt?: number }>(account, "planOffers", () => ({}));

/** A lesson that was due stays due until it is done; after it, the day is free. */
export function lessonOfToday(world: World, account: Account, { lessons }: Plan) {
  const today = dayOf(account, world.now());
  const done = lessons.findLast(({ doneAt }) => doneAt && dayOf(account, doneAt) === today);
  const next = lessons.find(({ doneAt }) => !doneAt);
  const lesson = done ?? next ?? lessons.at(-1);
  const isDue = next && next.localDate <= today;
  return {
    lesson,
    lessonOrder: lesson ? lessons.indexOf(lesson) + 1 : 0,
    status: done ? "completed" : isDue ? "due" : "none",
  };
}
