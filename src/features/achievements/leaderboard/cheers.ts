import type { LeaderboardChase, LeaderboardEntry } from "./api";

export type Tone = "cheer" | "tease";

/** Somebody whom the learner may cheer from here. */
export interface Cheerable {
  uid: string | number;
  name: string;
  /** Whoever is ahead is challenged. */
  tone: Tone;
  /** Only cheers among podmates earn miles. */
  noXp: boolean;
  isCheered: boolean;
}

export function cheerableEntry(entry: LeaderboardEntry, ownValue: number): Cheerable | undefined {
  if (!entry.relationUid || entry.isCurrentUser) return undefined;
  return {
    uid: entry.relationUid,
    name: entry.name,
    tone: entry.value > ownValue ? "tease" : "cheer",
    noXp: entry.relationType !== "pod",
    isCheered: entry.encouragedToday,
  };
}

export const cheerableChase = (chase: LeaderboardChase): Cheerable => ({
  uid: chase.uid ?? "",
  name: chase.name,
  tone: chase.diffXp > 0 ? "tease" : "cheer",
  noXp: !chase.podName,
  isCheered: chase.encouragedToday,
});
