import { curatedRef } from "../articles/articleShelf";
import { DAY, momentOf } from "../days";
import { type Moment, pastOf, readPast } from "../past";
import { firstMonday } from "../people/learners";
import type { Account, World } from "../world";
import { wonBadges } from "./badges";
import { companionsOf } from "./friends";
import { addEvent, type XpEvent } from "./ledger";
import { streakOf } from "./streak";

interface Earned extends Moment {
  eventType: XpEvent;
  xpDelta: number;
  times?: number;
}

const XP_A_MINUTE = 5;
/** Between one word and the next. */
const STEP = 15_000;

/** Check-ins, miles, badges and friends of three weeks. */
export function seedProgress(world: World, account: Account) {
  const { at, day, moment } = pastOf(world, account);
  const { days, repairs, ledger } = readPast("days");
  const { badges, friends } = readPast("mei");

  const streak = streakOf(account);
  for (const { daysAgo, state } of days) {
    if (state !== "missed") streak.days[day(daysAgo)] = state === "repaired" ? "repaired" : "checked";
  }
  streak.repairedOn = repairs.map(({ daysAgo }: Moment) => day(daysAgo));

  const { read, words } = readPast("reading");
  const aboutWhat = (type: XpEvent, { daysAgo, time }: Moment, index: number) => {
    if (type === "gam_article_read_done") {
      return curatedRef({
        id: read.find((one: Moment) => one.daysAgo === daysAgo && one.time === time)?.articleId,
      });
    }
    const marked = words.filter((one: Moment) => one.daysAgo === daysAgo);
    return type === "gam_word_marked" ? marked[index]?.word : undefined;
  };
  const marked: Record<number, number> = {};
  for (const earned of ledger as Earned[]) {
    const { eventType, xpDelta, times = 1, daysAgo } = earned;
    for (let time = 0; time < times; time += 1) {
      const index = marked[daysAgo] ?? 0;
      if (eventType === "gam_word_marked") marked[daysAgo] = index + 1;
      addEvent(world, account, eventType, xpDelta, {
        units: eventType === "gam_voice_session_done" ? xpDelta / XP_A_MINUTE : 1,
        of: aboutWhat(eventType, earned, index),
        at: moment(earned) + time * STEP,
      });
    }
  }

  // Friends live by the days of the other learners, which begin with a certain Monday.
  const dayOfOthers = (number: number, time: string) =>
    new Date(momentOf(account, new Date(firstMonday(world) + number * DAY).toISOString().slice(0, 10), time));
  const when = ({ day: number, ...rest }: Partial<Moment> & { day?: number }) =>
    number === undefined ? at(rest as Moment) : dayOfOthers(number, rest.time ?? "12:00").toISOString();
  for (const { id, ...won } of badges) wonBadges(account).push({ id, at: when(won) });
  wonBadges(account).sort((a, b) => a.at.localeCompare(b.at));
  Object.assign(companionsOf(account), {
    inviter: friends.inviter,
    invitees: friends.invitees.map(({ uid, ...joined }: { uid: string; day: number }) => ({
      uid,
      joinedAt: when(joined),
    })),
  });
}
