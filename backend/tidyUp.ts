import { DAY } from "./days";
import { drawTasksAnew, plansOf } from "./progress/tasks";
import { lookUpShow } from "./shows/corpus";
import { readingOf } from "./shows/readingPlan";
import { finishPlan } from "./talks/lessonProgress";
import { allNotes } from "./talks/notes";
import { type Talk, talksOf } from "./talks/saying";
import { lookUpScript } from "./talks/scripts";
import { pausedOf } from "./talks/talkCourse";
import { forgetLostSounds } from "./tutors/conversationRecords";
import { learningPlansOf } from "./tutors/planRecords";
import type { Account, World } from "./world";

const SOUNDS_KEPT = 30 * DAY;

/** Whenever the backend starts: old sounds go, and so does what names content that was renamed or removed since. */
export function tidyUp(world: World) {
  world.blobs.removeOld(["round-", "speech-", "clip-"], SOUNDS_KEPT);
  // The worlds of earlier versions hold here whatever readers of Traditional Chinese have typed.
  delete world.parts.traditionalTexts;
  for (const account of world.accounts) {
    forgetLostSounds(world, account);
    forgetTalks(account);
    forgetShows(account);
    forgetLessons(world, account);
  }
}

function canGoOn({ script, step, goesOnAt = step }: Talk): boolean {
  const steps = lookUpScript(script)?.steps.map(({ id }) => id) ?? [];
  return steps.includes(step) && steps.includes(goesOnAt);
}

function forgetTalks(account: Account) {
  for (const talks of [talksOf(account), pausedOf(account)])
    for (const [name, talk] of Object.entries(talks)) if (!canGoOn(talk)) delete talks[name];
  for (const page of Object.values(allNotes(account))) page.scripts = page.scripts.filter(lookUpScript);
}

function forgetShows(account: Account) {
  const reading = readingOf(account);
  reading.plan = reading.plan.filter(lookUpShow);
  for (const task of Object.values(plansOf(account)).flat())
    if (task.showSlug && !lookUpShow(task.showSlug)) delete task.showSlug;
}

function forgetLessons(world: World, account: Account) {
  const plans = learningPlansOf(account);
  const before = JSON.stringify(plans);
  for (const plan of plans) {
    plan.lessons = plan.lessons.filter(({ script }) => lookUpScript(script));
    for (const lesson of plan.lessons) {
      const points = lookUpScript(lesson.script)?.points?.map(({ id }) => id) ?? [];
      lesson.donePoints = lesson.donePoints.filter((id) => points.includes(id));
      // What was still open in it is no longer asked for.
      if (lesson.donePoints.length === points.length) lesson.doneAt ??= new Date(world.now()).toISOString();
    }
  }
  const left = plans.filter(({ lessons }) => lessons.length > 0);
  plans.splice(0, plans.length, ...left);
  for (const plan of left) if (plan.status === "active") finishPlan(world, account, plan);
  if (JSON.stringify(plans) !== before) drawTasksAnew(world, account);
}
