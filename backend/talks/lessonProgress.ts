import { earn } from "../progress/day";
import { learningPlansOf, lessonOfToday, type Plan } from "../tutors/planRecords";
import { reviewOf } from "../tutors/planReview";
import type { Account, World } from "../world";
import type { Script } from "./scripts";
import type { Talk } from "./talk";

/** What happened to the plan, in the order in which it happened. */
export interface PlanStep {
  /** a snapshot where a lesson goes on */
  kind: "enter" | "snapshot" | "point_done" | "lesson_done";
  planId: number;
  lessonId: number;
  /** the id of the point in its script */
  point?: string;
}

/** The lesson that waits for the learner today. */
export function duePlan(world: World, account: Account, tutor: string) {
  const plan = learningPlansOf(account).find((one) => one.status === "active" && one.personaKey === tutor);
  const today = plan && lessonOfToday(world, account, plan);
  return today?.status === "due" ? { plan, lesson: today.lesson } : undefined;
}

/** The points of a lesson that an answer has shown to be mastered. */
export function master(
  world: World,
  account: Account,
  talk: Talk,
  { points = [] }: Script,
  done: string[],
): PlanStep[] {
  const fresh = done.filter((id) => !talk.points.includes(id));
  talk.points.push(...fresh);
  const plan = learningPlansOf(account).find(({ id }) => id === talk.planId);
  const lesson = plan?.lessons.find(({ id }) => id === talk.lessonId);
  if (!plan || !lesson) return [];
  const about = { planId: plan.id, lessonId: lesson.id };
  return fresh.map((point) => {
    lesson.donePoints.push(point);
    earn(world, account, "gam_lesson_point_done", { of: `${lesson.id}:${point}` });
    if (lesson.donePoints.length < points.length) return { kind: "point_done", ...about, point };
    lesson.doneAt = new Date(world.now()).toISOString();
    finishPlan(world, account, plan);
    return { kind: "lesson_done", ...about, point };
  });
}

function finishPlan(world: World, account: Account, plan: Plan) {
  if (plan.lessons.some(({ doneAt }) => !doneAt)) return;
  plan.status = "completed";
  plan.endedAt = new Date(world.now()).toISOString();
  Object.assign(plan, reviewOf(account, plan));
}
