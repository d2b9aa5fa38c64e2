import { pastOf, readPast } from "../past";
import type { Account, World } from "../world";
import { allCheers, CHEER_XP } from "./cheerShelf";
import { allEvents, demoEvents } from "./podEvents";
import { findPod } from "./podShelf";

interface PastCheer {
  from: string;
  to: string;
  podId: number;
  key: string;
  daysAgo: number;
  time: string;
  claimed?: boolean;
}

/** The demo learner's pods, and the cheers that went to and fro. */
export function seedPods(world: World, account: Account) {
  const { moment } = pastOf(world, account);
  for (const event of demoEvents(world)) {
    allEvents(world).push({ ...event, actorUid: account.uid });
    findPod(world, event.podId)?.members.push({ uid: account.uid, since: event.at });
  }
  const uidOf = (name: string) => (name === "demo" ? account.uid : name);
  for (const { from, to, podId, key, claimed, ...when } of readPast("mei").friends.cheers as PastCheer[]) {
    allCheers(world).push({
      id: world.nextId(),
      podId,
      from: uidOf(from),
      to: uidOf(to),
      sticker: key,
      at: moment(when),
      xp: CHEER_XP,
      isClaimed: claimed === true,
    });
  }
}
