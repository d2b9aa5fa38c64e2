import { speakingLevel } from "../assessment/firstPlan";
import { goalOf } from "../assessment/goal";
import { readBand } from "../assessment/scoring";
import { testsOf } from "../assessment/tests";
import { planFor } from "../tutors/newPlan";
import type { Plan } from "../tutors/planRecords";
import { aboutMeOf, profilesOf } from "../tutors/profiles";
import type { Account, World } from "../world";
import { purposeIn, readBack } from "./ownWords";
import type { Talk } from "./saying";

export const OFTEN: Record<string, number> = {
  "every day": 1,
  "every other day": 2,
  "three times a week": 2,
  "every three days": 3,
  "twice a week": 3,
  "once a week": 7,
};
const NUMBERS = ["no", "one", "two", "three", "four", "five", "six", "seven", "eight", "nine", "ten"];

/** What a plan needs to know, as far as the learner has told it already. */
export function knownFor(
  world: World,
  account: Account,
  tutor: string,
  goal?: string,
): Record<string, string> {
  const { goalType, weeklyMinutes } = goalOf(account);
  const typed = profilesOf(account)[tutor]?.goals?.trim();
  const knownGoal = typed ? purposeIn(typed) : (GUIDE_GOALS[goalType] ?? "");
  const often = weeklyMinutes >= 480 ? "every day" : "three times a week";
  return {
    ...(goal && { goal }),
    ...(knownGoal && /^[\x20-\x7e’‘]+$/.test(knownGoal) ? { knownGoal } : { isGoalNew: "yes" }),
    ...((aboutMeOf(account).weakPoints.speaking ?? []).length > 0 && { hard: "told" }),
    ...(weeklyMinutes > 0 && { often }),
    ...(speakingLevel(world, account) && { level: "told" }),
  };
}

const GUIDE_GOALS: Record<string, string> = {
  exam: "for your exam",
  work_study: "for work or for studying abroad",
  media: "to watch shows and videos",
  speaking: "to speak in everyday life",
};

/** Makes the plan that was talked about, and keeps what the tutor says of it. */
export function planTalkedAbout(world: World, account: Account, talk: Talk): Plan {
  const { goal = "", hard = "", level, often = "three times a week", isOwnGoal, isRead } = talk.picked;
  testsOf(account).selfReport.speaking ??= readBand(level);
  const frequencyDays = OFTEN[often] ?? 2;
  const wanted = { goal, isOwnGoal: isOwnGoal !== undefined, hard, frequencyDays };
  const { plan, first, focus, because } = planFor(world, account, talk.tutor, wanted);
  talk.planId = plan.id;
  const count = NUMBERS[plan.lessons.length] ?? String(plan.lessons.length);
  Object.assign(talk.picked, {
    plan: plan.title,
    planZh: plan.titleZh,
    count,
    often,
    first,
    focus,
    ...(because && { because }),
  });
  if (!isRead) talk.picked.aboutYou = readBack(account);
  return plan;
}
