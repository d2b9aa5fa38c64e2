import { dayFrom, dayOf, momentOf } from "./days";
import { readContent } from "./library";
import type { Account, World } from "./world";

/** A time of the learner's clock, so many days before today. */
export interface Moment {
  daysAgo: number;
  time: string;
}

/** For telling what an account did before: content/mei counts its days back from the day on which it is told. */
export function pastOf(world: World, account: Account) {
  const today = dayOf(account, world.now());
  const day = (daysAgo: number) => dayFrom(today, -daysAgo);
  const moment = ({ daysAgo, time }: Moment) => momentOf(account, day(daysAgo), time);
  return { day, moment, at: (when: Moment) => new Date(moment(when)).toISOString() };
}

export const readPast = (file: "mei" | "conversations" | "days" | "reading" | "tests") =>
  JSON.parse(readContent("mei", `${file}.json`));
