import type { LeagueEntry } from "./api";

/** Members who are neither near the learner nor near the top, as one row. */
export interface Collapsed {
  collapsed: number;
  /** of the first of them */
  rank: number;
}

const ALWAYS_SHOWN = 3;

/** The rows between the two lines. The middle of a long list folds up, apart from the learner and their neighbours. */
export function stayRows(entries: LeagueEntry[], showAll: boolean): (LeagueEntry | Collapsed)[] {
  const me = entries.findIndex(({ isCurrentUser }) => isCurrentUser);
  const isKept = (index: number) => index < ALWAYS_SHOWN || (me >= 0 && Math.abs(index - me) <= 1);
  const hidden = entries.filter((_, index) => !isKept(index)).length;
  if (showAll || hidden < 2) return entries;

  const rows: (LeagueEntry | Collapsed)[] = [];
  for (const [index, entry] of entries.entries()) {
    const last = rows.at(-1);
    if (isKept(index)) rows.push(entry);
    else if (last && "collapsed" in last) last.collapsed += 1;
    else rows.push({ collapsed: 1, rank: entry.rank });
  }
  return rows;
}
