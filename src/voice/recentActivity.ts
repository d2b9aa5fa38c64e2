/*
 * Turns a record of recent activity into the topics and drills on offer, into texts for them, and
 * into the intent that starts a conversation. recentChoices sets the limits, and buildRecentIntent
 * runs it again on the record it is given, so only ids on offer are taken up. The opening message
 * depends on which of topic, weak spots and words have text; recentStartData then reshapes the
 * intent for the start of a session.
 */
import type { MessageKey, Translator } from "@/i18n/messages";
import type { RecentIntent } from "@/routes";

/** One thing that the learner did lately, or something else to talk about. */
export interface RecentActivityItem {
  /** decides what of the following is there */
  kind: string;
  /**
   * What buildRecentIntent matches the learner's choice against, for topics and drills alike.
   */
  topicId: string;
  /** what a tutor is told about it */
  phrase: string;
  /**
   * Without it no time is shown; 0 and below mean today.
   */
  daysAgo?: number;
  title: string;
  showTitle: string;
  season: number;
  episodeNo: number;
  topics: string[];
  sourceTitle: string;
  wordCount: number;
  channel: string;
  count: number;
  words: string[];
}

export interface RecentActivity {
  items: RecentActivityItem[];
  hotTopic?: RecentActivityItem;
  aboutYouTopics: RecentActivityItem[];
  /** Otherwise there is nothing to choose from yet. */
  canChat: boolean;
}

const TOPIC_KINDS = ["watching", "reading", "favorited", "talkedAbout", "wordSource"];
const DRILL_KINDS = ["weakSpots", "express", "strugglingWords", "newWords"];
/** Topics that do not come from what the learner did. */
export const OPS_TOPIC_KINDS = ["hotTopic", "aboutYou"];

const MOST_ACTIVITIES = 2;
const MOST_TOPICS = 3;

/** What a conversation can be about, and what can be practised in it. */
export function recentChoices(record?: RecentActivity): Record<"topics" | "drills", RecentActivityItem[]> {
  if (!record) return { topics: [], drills: [] };
  // Filters before cutting, so items of other kinds use up no place. The record's order is kept,
  // not that of the kinds.
  const some = (kinds: string[]) =>
    record.items.filter(({ kind }) => kinds.includes(kind)).slice(0, MOST_ACTIVITIES);
  // Only the first of aboutYouTopics is looked at, and a missing or empty phrase drops the topic.
  const extra = [record.hotTopic, record.aboutYouTopics[0]].filter((item) => item?.phrase);
  // With two activities and both extra topics there are four, and the cut to three drops the
  // aboutYou one; with one activity both fit.
  return {
    topics: [...some(TOPIC_KINDS), ...(extra as RecentActivityItem[])].slice(0, MOST_TOPICS),
    drills: some(DRILL_KINDS),
  };
}

type Wording = [key: MessageKey, vars: Record<string, string | number>];

function wordingOf(item: RecentActivityItem, long: boolean): Wording | undefined {
  const { title, showTitle, season, episodeNo, sourceTitle } = item;
  switch (item.kind) {
    case "watching": {
      const vars = { title: showTitle, season, episode: episodeNo };
      // Either number other than 0 picks the wording with an episode; both at 0 pick the one
      // without.
      if (season || episodeNo) return [long ? "recent_opt_watching" : "recent_seg_watching", vars];
      return [long ? "recent_opt_watching_noep" : "recent_seg_watching_noep", vars];
    }
    case "reading":
      return [long ? "recent_opt_reading" : "recent_seg_reading", { title }];
    case "favorited":
      return [long ? "recent_opt_favorited" : "recent_seg_favorited", { title }];
    case "talkedAbout":
      return long
        ? ["recent_opt_talked", { topic: item.topics[0] ?? "" }]
        : ["recent_seg_talked", { topics: item.topics.join(" · ") }];
    case "wordSource":
      if (long) return ["recent_opt_source", { title: sourceTitle, count: item.wordCount }];
      return [
        item.channel === "youtube" ? "recent_seg_source_youtube" : "recent_seg_source_web",
        { title: sourceTitle },
      ];
    case "weakSpots":
      return [long ? "recent_opt_weak" : "recent_seg_weak", { title }];
    case "express":
      return [long ? "recent_opt_express" : "recent_seg_express", { title }];
    case "newWords":
      return [long ? "recent_opt_new" : "recent_seg_new", { count: item.count }];
    case "strugglingWords":
      return long
        ? ["recent_opt_struggling", { words: item.words.join(" · ") }]
        : ["recent_seg_struggling", {}];
    // A kind that this switch does not know ends as an empty text in recentText instead of an
    // error.
    default:
      return undefined;
  }
}

/** Short on a card, long where it is chosen. */
export function recentText(item: RecentActivityItem, t: Translator, long = false): string {
  // This kind and the next carry their own words in phrase, so they are handled before the lookup
  // of a wording.
  if (item.kind === "aboutYou") return item.phrase;
  if (item.kind === "hotTopic") return long ? item.phrase : `🔥 ${item.phrase}`;
  const wording = wordingOf(item, long);
  return wording ? t(...wording) : "";
}

export function recentTime({ daysAgo }: RecentActivityItem, t: Translator): string {
  if (daysAgo === undefined) return "";
  if (daysAgo <= 0) return t("recent_time_today");
  return daysAgo === 1 ? t("recent_time_yesterday") : t("recent_time_days", { n: daysAgo });
}

/** No topic with this id: just a chat. */
export const FREE_TOPIC = "free";

/**
 * Each key lists the parts that have text, in the order topic, weak, words, joined by spaces; the
 * eight keys cover every combination.
 */
const OPENINGS = {
  "topic weak words": "voice_opening_recent_topic_weak_words",
  "topic weak": "voice_opening_recent_topic_weak",
  "topic words": "voice_opening_recent_topic_words",
  topic: "voice_opening_recent_topic",
  "weak words": "voice_opening_recent_weak_words",
  weak: "voice_opening_recent_weak",
  words: "voice_opening_recent_words",
  "": "voice_opening_recent_free",
} satisfies Record<string, MessageKey>;

/** The conversation that the learner chose, with what the chat says first in the learner's name. */
export function buildRecentIntent(
  record: RecentActivity | undefined,
  topicId: string,
  drillIds: readonly string[],
  t: Translator,
): RecentIntent {
  const choices = recentChoices(record);
  const chosenTopic = choices.topics.find((item) => item.topicId === topicId);
  // Kept in the order on offer, whatever the order of drillIds.
  const drills = choices.drills.filter((item) => drillIds.includes(item.topicId));
  const list = (...kinds: string[]) =>
    drills
      .filter(({ kind }) => kinds.includes(kind))
      .flatMap(drillTexts)
      .join(t("voice_opening_list_separator"));
  const parts = {
    topic: chosenTopic?.phrase.trim() ?? "",
    weak: list("weakSpots", "express"),
    words: list("newWords", "strugglingWords"),
  };
  // The order here must match the keys of OPENINGS: a topic and words without weak spots give
  // "topic words", and no part at all gives the empty key.
  const named = (["topic", "weak", "words"] as const).filter((name) => parts[name]).join(" ");
  return {
    intent: "chat_recent",
    topicId: chosenTopic?.topicId,
    drills: drills.map((item) => item.topicId),
    openingMessage: t(OPENINGS[named as keyof typeof OPENINGS], parts),
  };
}

function drillTexts({ kind, words, phrase }: RecentActivityItem): string[] {
  // Only the two kinds about words use their list: [" tide ", "", "fog"] becomes tide and fog. If
  // nothing is left, the phrase stands in, and a blank phrase gives an empty list.
  const own = kind === "newWords" || kind === "strugglingWords" ? words : [];
  const texts = own.map((word) => word.trim()).filter(Boolean);
  return texts.length > 0 ? texts : [phrase.trim()].filter(Boolean);
}

/** What the start of a voice session says of it. */
export const recentStartData = (intent: RecentIntent | undefined) =>
  intent ? { startIntent: intent.intent, topicId: intent.topicId, startDrills: intent.drills } : {};
