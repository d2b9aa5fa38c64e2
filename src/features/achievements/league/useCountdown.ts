import { useClock } from "@/ui/useClock";

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;

export interface Countdown {
  days: number;
  /** The hours and minutes within the day: "09:05". */
  hms: string;
  /** Less than a day is left. */
  urgent: boolean;
  ended: boolean;
}

export function countdownTo(target: string | undefined, now: number): Countdown {
  const moment = Date.parse(target ?? "");
  if (Number.isNaN(moment)) return { days: 0, hms: "", urgent: false, ended: false };
  const left = Math.max(0, moment - now);
  const hms = [(left % DAY) / HOUR, (left % HOUR) / MINUTE]
    .map((part) => String(Math.floor(part)).padStart(2, "0"))
    .join(":");
  return { days: Math.floor(left / DAY), hms, urgent: left > 0 && left < DAY, ended: left === 0 };
}

/** How long it is until an instant of the server, twice a minute. */
export const useCountdown = (target?: string): Countdown =>
  countdownTo(target, useClock(Date.now, { every: target ? MINUTE / 2 : 0 }));
