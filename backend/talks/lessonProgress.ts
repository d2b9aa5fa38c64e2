import { dayOf } from "../days";
import { earn } from "../progress/day";
import { learningPlansOf, lessonOfToday, type Plan, type PlanStep, planOffers } from "../tutors/planRecords";
import { reviewOf } from "../tutors/planReview";
import type { Account, World } from "../world";
import type { Talk } from "./saying";
import type { Script } from "./scripts";

/** The lesson that waits for the learner today. Who asks for one gets it before its day, but only one a day. */
export function duePlan(world: World, account: Account, tutor: string, isAskedFor = false) {
  const plan = learningPlansOf(account).find((one) => one.status === "active" && one.personaKey === tutor);
  if (!plan) return undefined;
  const { status, lesson } = lessonOfToday(world, account, plan);
  if (status === "none" && isAskedFor && lesson) lesson.localDate = dayOf(account, world.now());
  else if (status !== "due") return undefined;
  return { plan, lesson };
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

/** A plan ends with the last of its lessons. */
export function finishPlan(world: World, account: Account, plan: Plan) {
  if (plan.lessons.some(({ doneAt }) => !doneAt)) return;
  plan.status = "completed";
  plan.endedAt = new Date(world.now()).toISOString();
  planOffers(account).refusedAt = undefined;
  Object.assign(plan, reviewOf(account, plan));
}
