import { once, readContent } from "../library";
import { part, type World } from "../world";
import { DAY, type Learner } from "./pace";

const WEEK = 7 * DAY;
/** 1 January 1970 was a Thursday. */
const FIRST_MONDAY = 4 * DAY;

interface Person extends Learner {
  /** How often they answer somebody's news, and how. Who never does keeps to themselves. */
  cheers: { often: number; tone: "cheer" | "tease"; reaction: string };
}

/** The other people who learn with the app. */
export const allLearners = once(
  () => (JSON.parse(readContent("people", "learners.json")) as { learners: Person[] }).learners,
);

export const findLearner = (uid: string) => allLearners().find((learner) => learner.uid === uid);

/** Their days are counted from the Monday of the week in which this backend was first started. */
export function firstMonday(world: World): number {
  const { monday } = part(world, "people", () => ({
    monday: Math.floor((world.now() - FIRST_MONDAY) / WEEK) * WEEK + FIRST_MONDAY,
  }));
  return monday;
}
