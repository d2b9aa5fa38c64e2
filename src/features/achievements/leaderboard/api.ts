import {
  listOf,
  number,
  optional,
  type Read,
  recordInEitherCase,
  required,
  text,
  textOrNumber,
} from "@/data/answer";
import { acceptedData, CompatApiError } from "@/data/envelope";
import { compatClient } from "@/data/http";
import { isRecord } from "@/services/isRecord";

const LEADERBOARD_CATEGORIES = ["weekly_xp", "mastered_words", "vocabulary"] as const;
export type LeaderboardCategory = (typeof LEADERBOARD_CATEGORIES)[number];

export interface LeaderboardPayload {
  learningSpaceId?: number;
  learningLanguage?: string;
  /** the top of the board */
  entries: LeaderboardEntry[];
  currentUserEntry?: LeaderboardEntry;
  totalCount: number;
  /** how many of a hundred learners the account is ahead of */
  beatPercent: number;
  /** the learners around the account */
  neighbors: LeaderboardEntry[];
  /** how this week's XP of the inviter and of an invitee compare */
  inviteChase?: { inviter?: LeaderboardChase; invitee?: LeaderboardChase };
}

export interface LeaderboardEntry {
  /** 0: no place */
  rank: number;
  userId: string;
  name: string;
  avatar: string;
  value: number;
  currentLevel: number;
  currentTitleName: string;
  isCurrentUser: boolean;
  /** "pod", "inviter" or "invitee" */
  relationType?: string;
  relationPodId?: number;
  relationPodName?: string;
  relationPodEmblem?: string;
  /** There where the account may cheer them. */
  relationUid?: string | number;
  encouragedToday: boolean;
}

export interface LeaderboardChase {
  uid?: string | number;
  publicUid?: string;
  name: string;
  avatar: string;
  weeklyXp: number;
  /** how far they are ahead of the account; below 0 they are behind */
  diffXp: number;
  relationType?: string;
  podName?: string;
  podEmblem?: string;
  encouragedToday: boolean;
  /** This side is ahead of the account. */
  leading: boolean;
}

const words = optional(text);
/** Goes back as it came when somebody is cheered. */
const id = optional(textOrNumber);

const readEntry: Read<LeaderboardEntry> = (value) => {
  const entry = recordInEitherCase({
    rank: number,
    userId: required(text),
    name: text,
    avatar: text,
    value: number,
    currentLevel: number,
    currentTitleName: text,
    isCurrentUser: Boolean,
    relationType: words,
    relationPodId: optional(number),
    relationPodName: words,
    relationPodEmblem: words,
    relationUid: id,
    encouragedToday: Boolean,
  })(value);
  const currentLevel = entry.currentLevel || 1;
  return {
    ...entry,
    name: entry.name || "User",
    currentLevel,
    currentTitleName: entry.currentTitleName || `Level ${currentLevel}`,
  };
};

const readChase: Read<LeaderboardChase> = (value) => {
  const chase = recordInEitherCase({
    uid: id,
    publicUid: words,
    name: text,
    avatar: text,
    weeklyXp: number,
    diffXp: number,
    relationType: words,
    podName: words,
    podEmblem: words,
    encouragedToday: Boolean,
    leading: Boolean,
  })(value);
  return { ...chase, name: chase.name || "User" };
};

const readLeaderboard: Read<LeaderboardPayload> = recordInEitherCase({
  learningSpaceId: optional(number),
  learningLanguage: words,
  entries: listOf(readEntry),
  currentUserEntry: optional(readEntry),
  totalCount: number,
  beatPercent: number,
  neighbors: listOf(readEntry),
  inviteChase: optional(recordInEitherCase({ inviter: optional(readChase), invitee: optional(readChase) })),
});

export async function getLeaderboardData(wanted?: string): Promise<LeaderboardPayload> {
  const name = (wanted || "weekly_xp").toLowerCase();
  const category = LEADERBOARD_CATEGORIES.find((known) => known === name);
  if (!category) throw new Error("Invalid leaderboard category");
  const answer = await compatClient.get("/v1/user/gamification/leaderboard", { params: { category } });
  const board = acceptedData(answer, "Failed to load leaderboard");
  if (!isRecord(board)) throw new CompatApiError({}, "Invalid leaderboard response");
  return readLeaderboard(board);
}
