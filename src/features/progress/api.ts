/*
 * Fetches a wordbook's growth, the XP ledger, the vocabulary trend and the invitees. Each function
 * hands the body to a reader built with `record`, and an empty body goes in as `{}`, so the reader
 * alone decides what stands in for missing fields. The exported types are derived from the
 * readers: changing a field there changes the type for every user of it. Failed requests are not
 * caught here and reach the caller.
 */
import { flag, listOf, number, optional, orElse, record, required, text } from "@/data/answer";
import { directClient } from "@/data/http";

/** How the words of a wordbook grew over the last days. */
export type LexiconGrowthTrend = ReturnType<typeof readLexiconGrowthTrend>;
const readLexiconGrowthTrend = record({
  lexiconId: number,
  windowDays: orElse(number, 7),
  points: listOf(
    record({
      date: required(text),
      dayIndex: number,
      knownGain: number,
      masteredGain: number,
      isToday: flag,
    }),
  ),
  knownDelta: number,
  masteredDelta: number,
  hasEnoughData: flag,
  knownTotal: number,
  masteredTotal: number,
});

export async function getLexiconGrowthTrend(lexiconId: number): Promise<LexiconGrowthTrend> {
  const params = { lexiconId };
  const { data } = await directClient.get("/front/gamification/v1/lexicon-growth-trend", { params });
  const trend = readLexiconGrowthTrend(data || {});
  // If the answer names no wordbook, or 0, the one that was asked for stands in.
  return { ...trend, lexiconId: trend.lexiconId || lexiconId };
}

/** What the learner has earned, the latest first. */
export type XpLedgerPage = ReturnType<typeof readXpLedger>;
export type XpLedgerItem = XpLedgerPage["items"][number];
/**
 * A page or size that reads as 0 becomes 1 or 20, the same defaults as in the request.
 */
const readXpLedger = record({
  page: (value) => number(value) || 1,
  pageSize: (value) => number(value) || 20,
  /** in the whole ledger */
  total: number,
  items: listOf(record({ id: required(number), eventType: text, xpDelta: number, createdAt: text })),
});

export async function getXpLedger({ page = 1, pageSize = 20 } = {}): Promise<XpLedgerPage> {
  // The defaults in the signature only cover undefined; `||` also replaces 0, so `{ page: 0 }`
  // asks for page 1.
  const params = { page: page || 1, pageSize: pageSize || 20 };
  const { data } = await directClient.get("/front/gamification/v1/xp-ledger", { params });
  return readXpLedger(data || {});
}

/** The words of the last seven days. */
export type VocabularyTrend = ReturnType<typeof readVocabularyTrend>;
export type VocabularyTrendPoint = VocabularyTrend["points"][number];
const readVocabularyTrend = record({
  weekRange: text,
  /** `weekday` counts from Monday, 0. */
  points: listOf(
    record({ index: number, weekday: number, familiar: number, mastered: number, isToday: flag }),
  ),
});

export async function getVocabularyTrend(): Promise<VocabularyTrend> {
  const { data } = await directClient.get("/front/gamification/v1/vocabulary-trend?range=rolling7");
  return readVocabularyTrend(data || {});
}

/** Everybody who joined with the learner's invitation. */
export type InviteeList = ReturnType<typeof readInvitees>;
export type Invitee = InviteeList["list"][number];
/**
 * `totalCount` and `awardedCount` are the server's own figures, not counted from `list`.
 */
const readInvitees = record({
  list: listOf(
    record({
      name: text,
      avatar: text,
      publicUid: text,
      /** "awarded" once the invitation is complete */
      status: text,
      joinedAt: optional(text),
    }),
  ),
  totalCount: number,
  awardedCount: number,
});

export async function getInvitees(): Promise<InviteeList> {
  const { data } = await directClient.get("/front/gamification/v1/invite/invitees");
  return readInvitees(data || {});
}
