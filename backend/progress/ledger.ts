import { dayOf } from "../days";
import { type Account, part, type World } from "../world";

/** What the learner does, what each time earns, and what a day of it earns at most. */
const PAY = {
  gam_review_word_done: { xp: 2, aDay: 70 },
  gam_word_marked: { xp: 1, aDay: 15 },
  gam_article_read_done: { xp: 15, aDay: 45 },
  gam_article_listen_done: { xp: 10, aDay: 30 },
  gam_video_done: { xp: 10, aDay: 30 },
  /** a minute */
  gam_voice_session_done: { xp: 5, aDay: 60 },
  gam_lesson_point_done: { xp: 10, aDay: 40 },
  gam_express_used: { xp: 10, aDay: 30 },
};

export type Activity = keyof typeof PAY;

export const isActivity = (name: unknown): name is Activity => Object.keys(PAY).includes(String(name));

export type XpEvent =
  | Activity
  | "checkin_xp_base"
  | "checkin_xp_bonus"
  | "task_xp_done"
  | "perfect_xp_day"
  | "pod_encourage_send"
  | "pod_encourage_claim";

interface LedgerEvent {
  /** rises with every event */
  id: number;
  type: XpEvent;
  xp: number;
  at: string;
  day: string;
  /** words, articles, minutes … */
  units: number;
  /** the article or word that it is about */
  of?: string;
}

/** Everything that ever earned something, the latest last. What was beyond the day's limit is there with 0. */
export const eventsOf = (account: Account) => part<LedgerEvent[]>(account, "ledger", () => []);

/** What was learned, and not what it earned on top. */
export const isLearning = ({ type }: LedgerEvent) => type in PAY;

export interface Deed {
  units?: number;
  /** The same article or word earns only once. */
  of?: string;
}

export function addActivity(world: World, account: Account, type: Activity, { units = 1, of }: Deed = {}) {
  const events = eventsOf(account);
  if (of !== undefined && events.some((event) => event.type === type && event.of === of)) return;
  const { xp, aDay } = PAY[type];
  const paid = sumXp(account, dayOf(account, world.now()), type);
  addEvent(world, account, type, Math.min(xp * units, Math.max(0, aDay - paid)), { units, of });
}

export function addEvent(
  world: World,
  account: Account,
  type: XpEvent,
  xp: number,
  { units = 1, of, at = world.now(), day = dayOf(account, at) }: Deed & { at?: number; day?: string } = {},
) {
  eventsOf(account).push({ id: world.nextId(), type, xp, at: new Date(at).toISOString(), day, units, of });
}

/** What was earned, in all or on one day, with all or one kind of thing. */
export function sumXp(account: Account, day?: string, type?: XpEvent): number {
  const isMeant = (event: LedgerEvent) => (!day || event.day === day) && (!type || event.type === type);
  return eventsOf(account).reduce((sum, event) => (isMeant(event) ? sum + event.xp : sum), 0);
}

/** From one moment to another, both included. Times are compared as they are written: in three years there are many. */
export function eventsBetween(account: Account, start: number, end: number): LedgerEvent[] {
  const [from, to] = [new Date(start).toISOString(), new Date(end).toISOString()];
  return eventsOf(account).filter(({ at }) => at >= from && at <= to);
}

export const xpBetween = (account: Account, start: number, end: number) =>
  eventsBetween(account, start, end).reduce((sum, { xp }) => sum + xp, 0);

/** How many words, articles or minutes there were. */
export function countUnits(account: Account, type: XpEvent, day?: string): number {
  const isMeant = (event: LedgerEvent) => event.type === type && (!day || event.day === day);
  return eventsOf(account).reduce((sum, event) => (isMeant(event) ? sum + event.units : sum), 0);
}
