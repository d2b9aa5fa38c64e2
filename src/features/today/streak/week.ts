import { localDayKey } from "@/services/localDay";

export interface WeekDay {
  date: Date;
  /** such as "2027-03-01" */
  dateStr: string;
  isToday: boolean;
  isFuture: boolean;
}

/** The week of a day, from Monday to Sunday. */
export function weekOf(today: string): WeekDay[] {
  const [year = 0, month = 1, day = 1] = today.split("-").map(Number);
  const sinceMonday = (new Date(year, month - 1, day).getDay() + 6) % 7;
  return Array.from({ length: 7 }, (_, index) => {
    const date = new Date(year, month - 1, day - sinceMonday + index);
    const dateStr = localDayKey(date);
    return { date, dateStr, isToday: dateStr === today, isFuture: dateStr > today };
  });
}

/** The months that the week touches: one or two. */
export function monthsOf(week: WeekDay[]): { year: number; month: number }[] {
  const [first, last] = [week.at(0), week.at(-1)];
  const ends = first?.date.getMonth() === last?.date.getMonth() ? [first] : [first, last];
  return ends.flatMap((day) => (day ? { year: day.date.getFullYear(), month: day.date.getMonth() + 1 } : []));
}
