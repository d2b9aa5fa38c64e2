import type { Bilingual } from "../bilingual";
import { DAY, dayOf, daysBetween } from "../days";
import { currentSpace } from "../settings/learningSpaces";
import { taskIntensity } from "../settings/settings";
import { lessonScript } from "../talks/scripts";
import { learningPlansOf, lessonOfToday } from "../tutors/planRecords";
import { lexiconToday } from "../words/lexiconDay";
import { enabledLexicons } from "../words/lexiconShelf";
import { type Account, part, type World } from "../world";
import { type Activity, countUnits } from "./ledger";

/** New learners are asked for less. */
const FIRST_DAYS = 3;

const INTENSITIES = {
  light: { minutes: 3, articles: 1, words: 3, extras: 0 },
  standard: { minutes: 5, articles: 1, words: 5, extras: 2 },
  intense: { minutes: 10, articles: 2, words: 10, extras: 3 },
};

export interface DayTask {
  id: string;
  type:
    | "lexicon"
    | "plan_lesson"
    | "voice_free"
    | "reading"
    | "word_mark"
    | "listening"
    | "express"
    | "feature";
  /** The main tasks make the perfect day. */
  slot: "main" | "growth";
  position: "lexicon" | "plan" | "reading" | "extra";
  target: number;
  xp: number;
  isForBeginners?: boolean;
  book?: { lexiconId: number; reviews: number; newWords: number };
  lessonId?: number;
  feature?: { routeKey: string; title: Bilingual };
  doneAt?: number;
  isPaid?: boolean;
}

type Draft = Omit<DayTask, "id">;

const COUNTED: Partial<Record<DayTask["type"], Activity>> = {
  voice_free: "gam_voice_session_done",
  reading: "gam_article_read_done",
  word_mark: "gam_word_marked",
  listening: "gam_article_listen_done",
  express: "gam_express_used",
};

/** The tasks by day. */
export const plansOf = (account: Account) => part<Record<string, DayTask[]>>(account, "tasks", () => ({}));

/** The features that the learner has tried out, each with the day. */
export const triedFeatures = (account: Account) => part<Record<string, string>>(account, "tried", () => ({}));

/** Today's tasks, drawn up when the day is first looked at. */
export function tasksOf(world: World, account: Account): DayTask[] {
  const today = dayOf(account, world.now());
  const plans = plansOf(account);
  plans[today] ??= drawUp(world, account, today);
  return plans[today];
}

function drawUp(world: World, account: Account, today: string): DayTask[] {
  const main = mainTasks(world, account, today);
  const extras = extraTasks(account, today).filter((extra) => main.every(({ type }) => type !== extra.type));
  return [...main, ...extras].map((task) => ({ ...task, id: `${today}-${task.type}` }));
}

function mainTasks(world: World, account: Account, today: string): Draft[] {
  const { minutes, articles, words } = INTENSITIES[taskIntensity(account)];
  const isForBeginners = daysBetween(dayOf(account, account.createdAt), today) < FIRST_DAYS;
  const book = bookOfTheDay(world, account);
  const lesson = lessonOfTheDay(world, account);
  const main = { slot: "main" } as const;
  return [
    book
      ? { ...main, type: "lexicon", position: "lexicon", target: book.reviews + book.newWords, xp: 15, book }
      : { ...main, type: "word_mark", position: "lexicon", target: isForBeginners ? 1 : words, xp: 10 },
    lesson
      ? { ...main, type: "plan_lesson", position: "plan", target: lesson.points, xp: 20, lessonId: lesson.id }
      : {
          ...main,
          type: "voice_free",
          position: "plan",
          target: isForBeginners ? 1 : minutes,
          xp: 20,
          isForBeginners,
        },
    { ...main, type: "reading", position: "reading", target: isForBeginners ? 1 : articles, xp: 10 },
  ];
}

/** The most important wordbook that has something to do. */
function bookOfTheDay(world: World, account: Account): DayTask["book"] {
  const { daily_review_goal: goal } = currentSpace(world, account);
  for (const { lexicon, setting } of enabledLexicons(world, account)) {
    const today = lexiconToday(world, account, lexicon, setting);
    const { toRepeat, repeated, waiting, released, left } = today;
    const reviews = Math.min(goal, toRepeat.length + repeated.length);
    const newWords = released.length + Math.min(left, waiting.length);
    if (setting.reviewed && reviews + newWords > 0) return { lexiconId: lexicon.id, reviews, newWords };
  }
  return undefined;
}

function lessonOfTheDay(world: World, account: Account) {
  const plan = learningPlansOf(account).findLast(({ status }) => status === "active");
  const { lesson, status } = plan ? lessonOfToday(world, account, plan) : {};
  return lesson && status !== "none"
    ? { id: lesson.id, points: lessonScript(lesson.script).points.length }
    : undefined;
}

/** The lesson of a task, with the plan that it belongs to. */
export function findLesson(account: Account, lessonId?: number) {
  const plan = learningPlansOf(account).find(({ lessons }) => lessons.some(({ id }) => id === lessonId));
  const index = plan?.lessons.findIndex(({ id }) => id === lessonId) ?? -1;
  const lesson = plan?.lessons[index];
  return plan && lesson && { plan, lesson, order: index + 1 };
}

/** Other ones each day. */
function extraTasks(account: Account, today: string): Draft[] {
  const { words, extras } = INTENSITIES[taskIntensity(account)];
  const extra = { slot: "growth", position: "extra", xp: 10 } as const;
  const all: Draft[] = [
    { ...extra, type: "word_mark", target: words },
    { ...extra, type: "listening", target: 1 },
    { ...extra, type: "express", target: 1 },
    {
      ...extra,
      type: "feature",
      target: 1,
      feature: {
        routeKey: "articles_generate_words",
        title: { english: "A story from your words", chinese: "用你的单词写个故事" },
      },
    },
  ];
  const turn = (Date.parse(today) / DAY) % all.length;
  return [...all.slice(turn), ...all.slice(0, turn)].slice(0, extras);
}

export function progressOf(
  world: World,
  account: Account,
  { type, book, lessonId, feature }: DayTask,
): number {
  const today = dayOf(account, world.now());
  if (book) {
    const { reviewDone, newDone } = bookProgress(world, account, book);
    return reviewDone + newDone;
  }
  if (lessonId) return findLesson(account, lessonId)?.lesson.donePoints.length ?? 0;
  if (feature) return triedFeatures(account)[feature.routeKey] === today ? 1 : 0;
  const activity = COUNTED[type];
  return activity ? countUnits(account, activity, today) : 0;
}

export function bookProgress(world: World, account: Account, book: NonNullable<DayTask["book"]>) {
  const found = enabledLexicons(world, account).find(({ lexicon }) => lexicon.id === book.lexiconId);
  const today = found && lexiconToday(world, account, found.lexicon, found.setting);
  return {
    reviewDone: Math.min(today?.repeated.length ?? 0, book.reviews),
    reviewTotal: book.reviews,
    newDone: Math.min(today?.learned.length ?? 0, book.newWords),
    newTotal: book.newWords,
  };
}
