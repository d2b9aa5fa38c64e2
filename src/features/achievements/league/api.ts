import { flag, listOf, number, optional, record, required, text } from "@/data/answer";
import { directClient } from "@/data/http";

const PATH = "/front/gamification/v1/league";

/** One of those who race with the learner this week. */
export type LeagueEntry = ReturnType<typeof readEntry>;
const readEntry = record({
  rank: required(number),
  name: text,
  /** Name and picture are withheld. */
  anonymous: flag,
  avatar: text,
  publicUid: text,
  weekXp: number,
  /** "promote", "stay" or "demote" */
  zone: text,
  isCurrentUser: flag,
  /** The week cannot cost a star. */
  exempt: flag,
  exemptReason: text,
});

export type LeagueGroup = ReturnType<typeof readGroup>;
const readGroup = record({
  /** by rank */
  entries: listOf(readEntry),
  memberCount: number,
  promoteCount: number,
  demoteCount: number,
  /** More may still come. */
  gathering: flag,
});

export type LeagueStanding = ReturnType<typeof readStanding>;
const readStanding = record({
  /** from 1 to 6 */
  tier: number,
  tierKey: text,
  star: number,
  hallStars: number,
  weekXp: number,
  /** There is a group, and the learner is in it. */
  joined: flag,
  optOut: flag,
});

/** How a week ended for the learner. */
export type LeagueSettlementReceipt = ReturnType<typeof readSettlement>;
const readSettlement = record({
  weekKey: required(text),
  /** "promote" or "demote"; with anything else the tier was kept */
  movement: text,
  fromTier: number,
  fromStar: number,
  toTier: number,
  toStar: number,
  finalRank: number,
  groupSize: number,
  starDelta: number,
});

export type LeagueSeasonReceipt = ReturnType<typeof readSeasonResult>;
const readSeasonResult = record({
  seasonId: required(text),
  finalTier: number,
  finalStar: number,
  resetTier: number,
  resetStar: number,
});

export type LeagueOverview = ReturnType<typeof readOverview>;
const readOverview = record({
  enabled: flag,
  /** "gathering", "settling", "season_ended", "opted_out", "maintenance"; with anything else the race is on */
  state: text,
  poolCount: number,
  my: optional(readStanding),
  group: optional(readGroup),
  week: optional(record({ endsAt: text, opensAt: text })),
  season: optional(record({ seasonId: text, endsAt: text })),
  /** These two come until they are acknowledged. */
  lastSettlement: optional(readSettlement),
  lastSeasonResult: optional(readSeasonResult),
});

export async function getLeagueOverview(): Promise<LeagueOverview> {
  return readOverview((await directClient.get(`${PATH}/overview`)).data);
}

export async function ackLeagueSettlement(weekKey: string): Promise<void> {
  await directClient.post(`${PATH}/settlement/ack`, { weekKey });
}

export async function ackLeagueSeason(seasonId: string): Promise<void> {
  await directClient.post(`${PATH}/season/ack`, { seasonId });
}

export async function setLeagueOptOut(optOut: boolean): Promise<void> {
  await directClient.put(`${PATH}/opt-out`, { optOut });
}

/** What the screen needs is there. */
export type OpenLeague = LeagueOverview & Required<Pick<LeagueOverview, "my" | "week">>;

export const isLeagueAvailable = (overview?: LeagueOverview): overview is OpenLeague =>
  overview?.enabled === true && overview.state !== "maintenance" && Boolean(overview.my && overview.week);
