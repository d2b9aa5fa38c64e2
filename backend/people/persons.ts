import { xpBetween } from "../progress/ledger";
import { levelByMiles, levelOf } from "../progress/levels";
import type { Account, World } from "../world";
import { findLearner, firstMonday, type OtherLearner, weekStart } from "./learners";
import { earned, totals } from "./pace";

/** Anybody who learns with the app: an account of this backend, or one of the other learners. */
export interface Person {
  uid: string;
  name: string;
  avatar: string;
  account?: Account;
  learner?: OtherLearner;
}

export function findPerson(world: World, uid: string): Person | undefined {
  const account = world.accounts.find((one) => one.uid === uid);
  if (account) return { uid, name: account.name, avatar: account.avatar, account };
  const learner = findLearner(uid);
  return learner && { uid, name: learner.name, avatar: "", learner };
}

/** What somebody has earned since Monday. */
export function milesThisWeek(world: World, { account, learner }: Person): number {
  const [start, now] = [weekStart(world), world.now()];
  if (account) return xpBetween(account, start, now);
  const first = firstMonday(world);
  return learner ? earned(learner, start - first, now - first).miles : 0;
}

export function levelOfPerson(world: World, { account, learner }: Person): number {
  if (account) return levelOf(world, account).level;
  return learner ? levelByMiles(totals(learner, world.now() - firstMonday(world)).miles).level : 1;
}
