import type { FastifyInstance } from "fastify";
import { lookUpArticle, shelfOf } from "../articles/articleShelf";
import type { Bilingual } from "../bilingual";
import { inOneLanguage } from "../bilingual";
import { DAY, dayOf, daysBetween } from "../days";
import { asWritten } from "../dictionary/asWritten";
import { readsChinese } from "../replies";
import { latestEpisode } from "../shows/readingShows";
import { lastTalkWith } from "../tutors/conversationRecords";
import { chosenTutor } from "../tutors/house";
import { profilesOf } from "../tutors/profiles";
import { wordsInLearning } from "../words/wordShelf";
import { type Account, part, type World } from "../world";

/** What is recent. */
const WINDOW = 7;
const MOST_WORDS = 3;
/** A word is a hard one from this difficulty on. */
const HARD = 2;

/** Everybody can have an opinion on these; another one each day. */
const HOT_TOPICS: Bilingual[] = [
  { english: "Should every office have a nap room?", chinese: "公司该不该设午睡室？" },
  { english: "Would you live on a boat?", chinese: "你愿意住在船上吗？" },
  { english: "Is a robot allowed to be your friend?", chinese: "机器人能当朋友吗？" },
  { english: "What would you do with a day without a phone?", chinese: "一天不带手机，你会干什么？" },
  { english: "Which smell takes you back to school?", chinese: "什么气味会让你想起上学的时候？" },
  { english: "Are four working days enough?", chinese: "一周上四天班够吗？" },
  { english: "Who should pay on a first date?", chinese: "第一次约会该谁买单？" },
];

interface Topic {
  topicId: string;
  phrase: string;
  phraseZh: string;
}

/** What a tutor may ask this learner about, the next one each day. */
export const aboutYouOf = (account: Account) => part<Topic[]>(account, "aboutYou", () => []);

export interface RecentItem {
  kind: string;
  topicId: string;
  phrase: string;
  daysAgo?: number;
  title?: string;
  showTitle?: string;
  season?: number;
  episodeNo?: number;
  topics?: string[];
  count?: number;
  words?: string[];
}

const daysAgo = (world: World, account: Account, moment: string) =>
  daysBetween(dayOf(account, moment), dayOf(account, world.now()));

/** The article that was finished last; before the first one, the latest favourite. */
function articleItems(world: World, account: Account, isChinese: boolean): RecentItem[] {
  const { readAt, collected } = shelfOf(account);
  const [finished] = Object.keys(readAt).sort((a, b) => (readAt[b] ?? "").localeCompare(readAt[a] ?? ""));
  const ref = finished ?? collected.at(-1) ?? "";
  const article = lookUpArticle(account, ref);
  if (!article) return [];
  const title = (isChinese && "chineseTitle" in article && article.chineseTitle) || article.title;
  const when = finished && { daysAgo: daysAgo(world, account, readAt[finished] ?? "") };
  const kind = finished ? "reading" : "favorited";
  return [{ kind, topicId: `${kind}-${ref}`, phrase: title, title, ...when }];
}

/** The episode that was read last: a series is being watched, a book read. */
function episodeItems(world: World, account: Account, isChinese: boolean): RecentItem[] {
  const latest = latestEpisode(account);
  if (!latest) return [];
  const { title } = inOneLanguage(latest.show, isChinese);
  const { id, season, episodeNo } = latest.episode;
  const when = { daysAgo: daysAgo(world, account, latest.at) };
  const item = { topicId: `episode-${id}`, phrase: title, ...when };
  return [
    season
      ? { ...item, kind: "watching", showTitle: title, season, episodeNo }
      : { ...item, kind: "reading", title },
  ];
}

/** What this tutor remembers of the last talk: a topic, and something to practise. */
function talkItems(world: World, account: Account, personaKey: string, isChinese: boolean): RecentItem[] {
  const last = lastTalkWith(account, personaKey);
  const profile = inOneLanguage(profilesOf(account)[personaKey] ?? {}, isChinese);
  const [topic] = profile.session_topics ?? [];
  const [weakness] = profile.weak_items ?? [];
  if (!last || !topic) return [];
  const when = { daysAgo: daysAgo(world, account, last.endedAt ?? last.startedAt) };
  return [
    { kind: "talkedAbout", topicId: "talk", phrase: topic, topics: [topic], ...when },
    ...(weakness ? [{ kind: "weakSpots", topicId: "weak", phrase: weakness, title: weakness, ...when }] : []),
  ];
}

function wordItems(world: World, account: Account): RecentItem[] {
  const learning = wordsInLearning(world, account);
  const item = (kind: string, words: typeof learning): RecentItem[] => {
    const some = words.slice(-MOST_WORDS).map(({ word }) => asWritten(word));
    return some.length > 0 ? [{ kind, topicId: kind, phrase: "", count: words.length, words: some }] : [];
  };
  return [
    ...item(
      "strugglingWords",
      learning.filter(({ review }) => (review?.difficulty ?? 0) >= HARD),
    ),
    ...item(
      "newWords",
      learning.filter(({ createdAt }) => daysAgo(world, account, createdAt) < WINDOW),
    ),
  ];
}

/** Beginnings of conversations, from what the learner really did. */
export function recentActivityOf(world: World, account: Account, personaKey: string, isChinese: boolean) {
  const turn = Math.floor(Date.parse(dayOf(account, world.now())) / DAY);
  const hot = HOT_TOPICS[turn % HOT_TOPICS.length];
  const own = aboutYouOf(account);
  const topics = own.flatMap((_, index) => own[(turn + index) % own.length] ?? []);
  const [talk, ...weakness] = talkItems(world, account, personaKey, isChinese);
  // One thing is easier to talk about than two: the latest.
  const [latest] = [
    ...episodeItems(world, account, isChinese),
    ...articleItems(world, account, isChinese),
    ...(talk ? [talk] : []),
  ].sort((one, other) => (one.daysAgo ?? WINDOW) - (other.daysAgo ?? WINDOW));
  return {
    items: [...(latest ? [latest] : []), ...weakness, ...wordItems(world, account)].filter(
      (item) => (item.daysAgo ?? 0) < WINDOW,
    ),
    hotTopic: hot && {
      kind: "hotTopic",
      topicId: `hot-${turn % HOT_TOPICS.length}`,
      phrase: isChinese ? hot.chinese : hot.english,
    },
    aboutYouTopics: inOneLanguage(topics, isChinese).map((topic) => ({ kind: "aboutYou", ...topic })),
    canChat: true,
  };
}

export function recentActivityArea(app: FastifyInstance, world: World) {
  app.get("/api/front/user/v1/recent-activity", (request) => {
    const account = world.signedIn(request);
    const { personaKey } = request.query as { personaKey?: string };
    return recentActivityOf(world, account, personaKey || chosenTutor(account).key, readsChinese(request));
  });
}
