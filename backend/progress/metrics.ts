import { dayOf } from "../days";
import { knownWords } from "../words/wordShelf";
import type { Account, World } from "../world";
import { friendsOf } from "./friends";
import { countUnits, eventsOf, isLearning, type XpEvent } from "./ledger";
import { bestStreak, streakDays } from "./streak";

/** How many words stand where. */
export function countWords(world: World, account: Account) {
  const words = knownWords(world, account);
  const count = (wanted: string) => words.filter(({ status }) => status === wanted).length;
  return { known: words.length, familiar: count("familiar"), mastered: count("mastered") };
}

type Metric = (world: World, account: Account) => number;

const units =
  (type: XpEvent): Metric =>
  (_world, account) =>
    countUnits(account, type);

/** What levels and badges count. */
const METRICS: Record<string, Metric> = {
  VOCABULARY_TOTAL: (world, account) => {
    const { familiar, mastered } = countWords(world, account);
    return familiar + mastered;
  },
  KNOWN_WORD_TOTAL: (world, account) => countWords(world, account).known,
  MASTERED_WORD_TOTAL: (world, account) => countWords(world, account).mastered,
  WORDS_ADDED_TOTAL: units("gam_word_marked"),
  REVIEW_WORD_TOTAL: units("gam_review_word_done"),
  ARTICLE_READ_TOTAL: units("gam_article_read_done"),
  VOICE_MINUTES_TOTAL: units("gam_voice_session_done"),
  EXPRESS_USED_TOTAL: units("gam_express_used"),
  gam_lesson_point_done: units("gam_lesson_point_done"),
  gam_voice_session_done: (_world, account) =>
    eventsOf(account).filter(({ type }) => type === "gam_voice_session_done").length,
  TOTAL_ACTIVE_DAYS: (_world, account) =>
    new Set(eventsOf(account).flatMap((event) => (isLearning(event) ? event.day : []))).size,
  BEST_STREAK_DAYS: (_world, account) => bestStreak(account),
  CURRENT_STREAK_DAYS: (world, account) => streakDays(account, dayOf(account, world.now())),
  INVITE_TOTAL: (world, account) => friendsOf(world, account).filter(({ hasArrived }) => hasArrived).length,
};

export function metricOf(world: World, account: Account, metric: string): number {
  const count = METRICS[metric];
  if (!count) throw new Error(`Nobody counts "${metric}".`);
  return count(world, account);
}
