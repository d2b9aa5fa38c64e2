import { DAY, dayOf } from "../days";
import { type Account, part, type World } from "../world";
import type { Pod } from "./podShelf";

export interface Cheer {
  id: number;
  /** 0: between friends who share no pod */
  podId: number;
  from: string;
  to: string;
  /** "cheer:7" */
  sticker: string;
  at: number;
  /** for whoever claims it */
  xp: number;
  isClaimed: boolean;
}

/** What a cheer earns on either side, and how many a day earn it in one pod. */
export const CHEER_XP = 2;
export const PAID_A_DAY = 3;
export const CHEER_LIFETIME = 2 * DAY;

export const allCheers = (world: World) => part<Cheer[]>(world, "cheers", () => []);

export function addCheer(world: World, cheer: Omit<Cheer, "id" | "isClaimed">) {
  allCheers(world).push({ ...cheer, id: world.nextId(), isClaimed: false });
}

const sentToday = (world: World, account: Account) =>
  allCheers(world).filter(
    ({ from, at }) => from === account.uid && dayOf(account, at) === dayOf(account, world.now()),
  );

/** Everybody can be cheered once a day. */
export const isCheeredToday = (world: World, account: Account, uid: string) =>
  sentToday(world, account).some(({ to }) => to === uid);

export const countCheersToday = (world: World, account: Account, pod: Pod) =>
  sentToday(world, account).filter(({ podId }) => podId === pod.id).length;
