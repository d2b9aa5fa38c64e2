import { localDayKey } from "@/services/localDay";

interface Streak {
  streakDays?: number;
  checkedToday?: boolean;
}

/**
 * What a record says of the days in a row on a day. A streak lasts overnight once its day is checked in; of any other
 * one nobody knows what became of it.
 */
export function streakOn(day: string, record: Streak | undefined, readAt: number): number | undefined {
  if (!record) return undefined;
  const read = new Date(readAt);
  const next = new Date(read.getFullYear(), read.getMonth(), read.getDate() + 1);
  const holds = localDayKey(read) === day || (record.checkedToday && localDayKey(next) === day);
  return holds ? record.streakDays : undefined;
}
