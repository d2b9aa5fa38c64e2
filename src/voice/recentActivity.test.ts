/*
 * Checks with the English texts what is offered from a record of recent activity, how the opening
 * message is put together, and how an activity and its day are worded.
 */
import { createMobileCoreTranslator } from "@/i18n/translator";
import {
  buildRecentIntent,
  FREE_TOPIC,
  type RecentActivityItem,
  recentChoices,
  recentText,
  recentTime,
} from "./recentActivity";

const t = createMobileCoreTranslator("en");
/**
 * The kind doubles as topicId, so the tests below can choose an item by its kind.
 */
const item = (kind: string, more: Partial<RecentActivityItem> = {}): RecentActivityItem => ({
  kind,
  topicId: kind,
  phrase: "",
  title: "",
  showTitle: "",
  season: 0,
  episodeNo: 0,
  topics: [],
  sourceTitle: "",
  wordCount: 0,
  channel: "",
  count: 0,
  words: [],
  ...more,
});

/**
 * Holds more than can be offered: the third activity and the third drill must fall away. The
 * spaces around one phrase and one word, and the empty word, must not reach the opening message.
 */
const record = {
  items: [
    item("reading", { phrase: " The Smell of Rain " }),
    item("weakSpots", { phrase: "past tense" }),
    item("newWords", { phrase: "your new words", words: [" tide ", "", "fog"] }),
    item("watching"),
    item("favorited"),
    item("express"),
  ],
  hotTopic: item("hotTopic", { phrase: "Boats" }),
  aboutYouTopics: [item("aboutYou", { phrase: "Captain" })],
  canChat: true,
};

test("two activities and one other topic can be chosen, and two things to practise", () => {
  const kinds = (offered: RecentActivityItem[]) => offered.map(({ kind }) => kind);
  const { topics, drills } = recentChoices(record);
  expect([kinds(topics), kinds(drills)]).toEqual([
    ["reading", "watching", "hotTopic"],
    ["weakSpots", "newWords"],
  ]);
  // A hot topic without a phrase is skipped, and the other topic is still offered.
  const wordless = { ...record, items: [], hotTopic: item("hotTopic") };
  expect(kinds(recentChoices(wordless).topics)).toEqual(["aboutYou"]);
});

test.each([
  [
    "reading",
    ["newWords", "weakSpots"],
    'I\'d like to talk about "The Smell of Rain", work on past tense, and go over tide, fog again.',
  ],
  ["reading", [], 'I\'d like to talk more about "The Smell of Rain".'],
  [FREE_TOPIC, ["newWords"], "I'd like to go over tide, fog again."],
  [FREE_TOPIC, [], "Let's pick up where we left off."],
])("a chat about %s with %j begins: %s", (topic, drills, openingMessage) => {
  const intent = buildRecentIntent(record, topic, drills, t);
  expect(intent.openingMessage).toBe(openingMessage);
  expect(intent.topicId).toBe(topic === FREE_TOPIC ? undefined : topic);
  // The order is that of the record, not of the choice: "newWords" chosen first still comes
  // second.
  expect(intent.drills).toEqual(["weakSpots", "newWords"].filter((id) => drills.includes(id)));
});

test("an activity is told in a few words, and when it was", () => {
  const show = item("watching", { showTitle: "Harbour Street" });
  expect(recentText(show, t)).toBe("Watching Harbour Street");
  expect(recentText({ ...show, season: 1, episodeNo: 3 }, t)).toBe("Watching Harbour Street S1E3");
  expect(recentText(item("from the future"), t)).toBe("");
  // A negative number of days counts as today, and an unknown day gives an empty text.
  const times = [undefined, -1, 1, 5].map((daysAgo) => recentTime(item("reading", { daysAgo }), t));
  expect(times).toEqual(["", "today", "yesterday", "5 days ago"]);
});
