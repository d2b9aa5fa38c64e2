import { findLearner } from "../people/learners";
import { dice } from "../people/pace";
import { invitesOf, makeCode } from "../signIn/invites";
import { type Account, part, type World } from "../world";
import { streakOf } from "./streak";

/** An invitation is complete when the friend has checked in on so many days. */
export const DAYS_TO_ARRIVE = 3;

interface Friend {
  uid: string;
  name: string;
  avatar: string;
  joinedAt: string;
  hasArrived: boolean;
}

/** Those among the other learners who came with the account's invitation, or invited it. */
export const companionsOf = (account: Account) =>
  part<{ inviter?: string; invitees: { uid: string; joinedAt: string }[] }>(account, "companions", () => ({
    invitees: [],
  }));

export const daysToArrival = (account: Account) => Object.keys(streakOf(account).days).length;

/** Everybody who joined with the account's invitation, the latest first. */
export function friendsOf(world: World, account: Account): Friend[] {
  const accounts = world.accounts
    .filter((one) => invitesOf(one).invitedBy === account.id)
    .map((one) => {
      const { uid, name, avatar, createdAt: joinedAt } = one;
      return { uid, name, avatar, joinedAt, hasArrived: daysToArrival(one) >= DAYS_TO_ARRIVE };
    });
  const learners = companionsOf(account).invitees.flatMap(({ uid, joinedAt }) => {
    const learner = findLearner(uid);
    return learner ? [{ uid, name: learner.name, avatar: "", joinedAt, hasArrived: true }] : [];
  });
  return [...accounts, ...learners].sort((a, b) => b.joinedAt.localeCompare(a.joinedAt));
}

interface Inviter {
  uid: string;
  name: string;
  avatar: string;
  code: string;
}

/** Whose invitation the account joined with. */
export function inviterOf(world: World, account: Account): Inviter | undefined {
  const { invitedBy } = invitesOf(account);
  const friend = world.accounts.find(({ id }) => id === invitedBy);
  if (friend) {
    const { uid, name, avatar } = friend;
    return { uid, name, avatar, code: invitesOf(friend).code };
  }
  const learner = findLearner(companionsOf(account).inviter ?? "");
  return learner && { uid: learner.uid, name: learner.name, avatar: "", code: makeCode(dice(learner.uid)) };
}
