import type { PodLabels } from "@/features/achievements/pods/labels";
import { pickI18n } from "@/features/achievements/pods/podTexts";
import type { PodFeedItem } from "@/features/achievements/pods/records";

/** What one member did on one day, of one kind. */
export interface PodFeedGroup {
  key: string;
  /** newest first */
  items: PodFeedItem[];
  /** the one with the highest value */
  top: PodFeedItem;
}

const NOBODY = "—";

/** Pod mates are cheered for these. */
export const isLearningFeedEvent = (eventType: string) =>
  ["level_up", "badge_unlocked", "streak_milestone"].includes(eventType);

/** Empty for an event that the app does not know. */
export function feedText(
  { eventType, actorName, payload }: PodFeedItem,
  L: PodLabels,
  locale: string,
): string {
  const actor = actorName || NOBODY;
  const { role, level = 0, titleI18n, badgeCode = "", badgeNameI18n, badgeTier = 0 } = payload;
  switch (eventType) {
    case "member_joined":
      return role === "owner" ? L.feedCreated(actor) : L.feedJoined(actor);
    case "member_left":
      return L.feedLeft(actor);
    case "level_up":
      return L.feedLevelUp(actor, level, pickI18n(titleI18n, locale));
    case "badge_unlocked":
      return L.feedBadge(actor, pickI18n(badgeNameI18n, locale) || badgeCode, L.tierName(badgeTier));
    case "streak_milestone":
      return L.feedStreak(actor, payload.streakDays ?? 0);
    case "pod_milestone":
      return L.feedMilestone(payload.milestone ?? 0);
    default:
      return "";
  }
}

/** What an item counts among others like it. */
export function feedValue({ eventType, payload }: PodFeedItem): number {
  const values: Partial<Record<string, number>> = {
    badge_unlocked: payload.badgeTier,
    streak_milestone: payload.streakDays,
    pod_milestone: payload.milestone,
    level_up: payload.level,
  };
  return values[eventType] ?? 0;
}

/** Months are counted from 0. */
function dayKey(createdAt: string): string {
  const date = new Date(createdAt);
  return Number.isNaN(date.getTime())
    ? createdAt
    : `${date.getFullYear()}-${date.getMonth()}-${date.getDate()}`;
}

const groupKey = ({ id, actorUid, createdAt, eventType }: PodFeedItem) =>
  actorUid === "" ? `solo|${id}` : `${actorUid}|${dayKey(createdAt)}|${eventType}`;

export function groupFeedItems(items: PodFeedItem[]): PodFeedGroup[] {
  const groups = new Map<string, PodFeedGroup>();
  for (const item of items) {
    const key = groupKey(item);
    const group = groups.get(key);
    if (!group) groups.set(key, { key, items: [item], top: item });
    else {
      group.items.push(item);
      if (feedValue(item) > feedValue(group.top)) group.top = item;
    }
  }
  return [...groups.values()];
}

export function mergedText({ items }: PodFeedGroup, L: PodLabels): string {
  const [first] = items;
  const actor = first?.actorName || NOBODY;
  switch (first?.eventType) {
    case "badge_unlocked":
      return L.mergedBadges(actor, items.length);
    case "level_up":
      return L.mergedLevels(actor, Math.max(...items.map(({ payload }) => payload.level ?? 0)));
    case "streak_milestone":
      return L.mergedStreaks(actor, items.length);
    default:
      return L.mergedGeneric(actor, items.length);
  }
}
