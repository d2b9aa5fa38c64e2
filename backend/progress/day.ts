import { dayOf } from "../days";
import type { Account, World } from "../world";
import { awardBadges } from "./badges";
import { type Activity, addActivity, addEvent, type Deed, eventsOf } from "./ledger";
import { type DayTask, plansOf, progressOf, tasksOf } from "./tasks";

export const PERFECT_DAY_XP = 20;
/** What a task has earned is credited a moment after it is done. */
const CREDIT_DELAY = 2000;

/**
 * Whatever the learner does is told here: what it earns, which tasks it completes and which badges it wins follows.
 * `of` names the article or word, which earns once only.
 */
export function earn(world: World, account: Account, activity: Activity, deed?: Deed) {
  settle(world, account);
  addActivity(world, account, activity, deed);
  settle(world, account);
}

/** Brings the account up to this moment. Whoever tells something about the day calls it first. */
export function settle(world: World, account: Account) {
  for (const task of tasksOf(world, account)) {
    if (!task.doneAt && progressOf(world, account, task) >= task.target) task.doneAt = world.now();
  }
  const plans = plansOf(account);
  for (const tasks of Object.values(plans)) creditTasks(world, account, tasks);
  const today = dayOf(account, world.now());
  for (const day of Object.keys(plans)) {
    if (day !== today && plans[day]?.every(({ doneAt, isPaid }) => !doneAt || isPaid)) delete plans[day];
  }
  awardBadges(world, account);
}

function creditTasks(world: World, account: Account, tasks: DayTask[]) {
  for (const task of tasks) {
    const { doneAt: at } = task;
    if (!at || task.isPaid || at + CREDIT_DELAY > world.now()) continue;
    task.isPaid = true;
    addEvent(world, account, "task_xp_done", task.xp, { at });
    const isPaidBefore = eventsOf(account).some(
      ({ type, day }) => type === "perfect_xp_day" && day === dayOf(account, at),
    );
    const isComplete = mainOf(tasks).every(({ isPaid }) => isPaid);
    if (isComplete && !isPaidBefore) addEvent(world, account, "perfect_xp_day", PERFECT_DAY_XP, { at });
  }
}

/** What makes the perfect day. */
export const mainOf = (tasks: DayTask[]) => tasks.filter(({ slot }) => slot === "main");
