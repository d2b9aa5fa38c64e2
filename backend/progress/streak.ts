import { dayFrom, daysBetween } from "../days";
import { type Account, part } from "../world";

/** How far back a missed day can be repaired. */
const REPAIRABLE_DAYS = 14;

interface Streak {
  /** the days that count */
  days: Record<string, "checked" | "repaired">;
  /** the days on which a repair card was spent */
  repairedOn: string[];
}

export const streakOf = (account: Account) =>
  part<Streak>(account, "streak", () => ({ days: {}, repairedOn: [] }));

export const isCheckedIn = (account: Account, day: string) => streakOf(account).days[day] !== undefined;

/** Days in a row. Today breaks nothing before its end. */
export function streakDays(account: Account, today: string): number {
  let day = isCheckedIn(account, today) ? today : dayFrom(today, -1);
  let count = 0;
  for (; isCheckedIn(account, day); day = dayFrom(day, -1)) count += 1;
  return count;
}

export function bestStreak(account: Account): number {
  const { days } = streakOf(account);
  const lastOfEach = Object.keys(days).filter((day) => !days[dayFrom(day, 1)]);
  return Math.max(0, ...lastOfEach.map((day) => streakDays(account, day)));
}

/** The gaps since the learner began, as far back as they can be closed. */
export function repairableDays(account: Account, today: string): string[] {
  const [first = today] = Object.keys(streakOf(account).days).sort();
  const back = Math.min(REPAIRABLE_DAYS, daysBetween(first, today));
  return Array.from({ length: Math.max(0, back) }, (_, ago) => dayFrom(today, -ago - 1))
    .filter((day) => !isCheckedIn(account, day))
    .reverse();
}

/** As if the learner had come on each of the last days, and not before. Today is still open. */
export function setStreak(account: Account, today: string, length: number) {
  const { days } = streakOf(account);
  delete days[today];
  delete days[dayFrom(today, -length - 1)];
  for (let ago = 1; ago <= length; ago += 1) days[dayFrom(today, -ago)] ??= "checked";
}
