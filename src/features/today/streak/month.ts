import { localDayKey } from "@/services/localDay";

export interface Month {
  year: number;
  /** 1 to 12 */
  month: number;
}

export const monthOf = (date: Date): Month => ({ year: date.getFullYear(), month: date.getMonth() + 1 });

export const switchMonth = ({ year, month }: Month, by: number): Month =>
  monthOf(new Date(year, month - 1 + by, 1));

/** The keys of the month's days, with an empty one for each place before the 1st. Weeks begin on Sunday. */
export function cellsOf({ year, month }: Month): string[] {
  const before = new Date(year, month - 1, 1).getDay();
  const days = new Date(year, month, 0).getDate();
  return [
    ...Array.from({ length: before }, () => ""),
    ...Array.from({ length: days }, (_, index) => localDayKey(new Date(year, month - 1, index + 1))),
  ];
}
