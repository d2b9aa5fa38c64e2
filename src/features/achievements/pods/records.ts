import {
  flag,
  listByPlace,
  listOf,
  number,
  oneOf,
  optional,
  record,
  required,
  text,
  textOrNumber,
} from "@/data/answer";
import { localisedText } from "@/features/progress/localisedText";

const id = required(textOrNumber);
/** Of a pod, a person, an event or a cheer: kept as the server sends it. */
export type Id = ReturnType<typeof id>;

const readPodSummary = record({ id, name: text, emblem: text, weeklyXp: number, memberCount: number });
export type PodSummary = ReturnType<typeof readPodSummary>;

/** The pods that the learner is in, and what else they may do. */
export const readMyPods = record({
  pods: listOf(readPodSummary),
  maxJoin: number,
  canCreate: flag,
  currentLevel: number,
  createMinLevel: number,
  emblemOptions: listOf(required(text)),
  sloganPools: listOf(record({ locale: text, slogans: listOf(required(text)) })),
});
export type MyPods = ReturnType<typeof readMyPods>;

const readPodMember = record({
  uid: id,
  publicUid: textOrNumber,
  name: text,
  avatar: text,
  /** "owner", or anything else */
  role: text,
  currentLevel: number,
  weeklyXp: number,
  isMe: flag,
  /** The learner has cheered them today. */
  encouraged: flag,
});
export type PodMember = ReturnType<typeof readPodMember>;

export const readPodDetail = record({
  id,
  name: text,
  intro: text,
  slogan: text,
  emblem: text,
  /** "" for any */
  languageCode: text,
  podCode: text,
  memberCount: number,
  maxMembers: number,
  isOwner: flag,
  weeklyTotalXp: number,
  /** `next` is 0 when there is none. */
  milestone: optional(record({ next: number, nextRemain: number })),
  members: listOf(readPodMember),
  encourageSentToday: number,
  /** How many cheers a day earn miles. */
  encourageDailyQuota: number,
  encourageXp: number,
});
export type PodDetail = ReturnType<typeof readPodDetail>;

export const readPodPreview = record({
  name: text,
  emblem: text,
  slogan: text,
  intro: text,
  ownerName: text,
  memberCount: number,
  weeklyTotalXp: number,
  joinable: flag,
  alreadyMember: flag,
});
export type PodPreview = ReturnType<typeof readPodPreview>;

export interface PodCreateRequest {
  name: string;
  intro: string;
  slogan: string;
  emblem: string;
  languageCode: string;
}

const readStickerMessage = record({ icon: text, text, imageUrl: optional(text) });
export type StickerMessage = ReturnType<typeof readStickerMessage>;

const readStickerTone = record({
  tone: required(text),
  label: text,
  /** A message is sent by its place. */
  messages: listByPlace(readStickerMessage),
});
export type StickerTone = ReturnType<typeof readStickerTone>;
export const readStickers = record({ tones: listOf(readStickerTone) });

const readInboxItem = record({
  id,
  podId: textOrNumber,
  icon: text,
  imageUrl: optional(text),
  /** what the cheer says */
  sticker: text,
  fromName: text,
  podName: text,
  /** for claiming it */
  xp: number,
  expiresAt: text,
});
export type EncouragementInboxItem = ReturnType<typeof readInboxItem>;
export const readInbox = record({ items: listOf(readInboxItem) });

const reaction = optional(oneOf("heart", "fire"));
export type Reaction = "heart" | "fire";

const readPayload = record({
  role: optional(text),
  level: optional(number),
  titleI18n: localisedText,
  badgeCode: optional(text),
  badgeNameI18n: localisedText,
  badgeTier: optional(number),
  streakDays: optional(number),
  milestone: optional(number),
});

const readFeedItem = record({
  id,
  eventType: text,
  /** empty for what is about the whole pod */
  actorUid: textOrNumber,
  actorName: text,
  createdAt: text,
  payload: (value) => readPayload(Object(value)),
  icon: optional(text),
  iconColor: optional(text),
  heartCount: number,
  fireCount: number,
  myReaction: reaction,
});
export type PodFeedItem = ReturnType<typeof readFeedItem>;

export const readFeedPage = record({
  items: listOf(readFeedItem),
  /** 0 at the end */
  nextCursor: number,
  feedOptOut: flag,
});
export type PodFeedPage = ReturnType<typeof readFeedPage>;

export const readReactionResult = record({
  eventId: id,
  heartCount: number,
  fireCount: number,
  myReaction: reaction,
});
export type FeedReactionResult = ReturnType<typeof readReactionResult>;

export const readCreated = record({ id });
export const readJoined = record({ podId: id });
