/*
 * Builds the lesson plans and timed steps for previews of a finished point, a finished lesson and
 * a finished plan. A few options say how far the learner has come, and the state of each lesson,
 * the progress and the ids are derived from them. Plans come in pairs of before and after, and the
 * timelines announce a change together with the plan that results from it. All of it is computed
 * once, when the module loads, so the dates count from that moment.
 */
import type { PlanCardData, PlanChange, PlanLesson } from "@/features/tutors/planTypes";
import { planData } from "./planFixtures";
import { isoAt, localDate } from "./previewDays";
import type { VoicePreviewStep } from "./scenario";

/**
 * The order matters: a lesson's place in the list, counted from 1, is its number, and its id
 * follows from that.
 */
const LESSONS = [
  {
    name: "Airport check-in",
    focus: "Polite requests",
    scenario: "airport",
    points: [
      "Say where you're flying",
      "Ask for a window seat",
      "Spell your name",
      "Explain the very heavy suitcase",
      "Ask when boarding starts",
    ],
  },
  {
    name: "Taking the train",
    focus: "Asking for help",
    scenario: "station",
    points: [
      "Ask a stranger for help",
      "Check that it's the right train",
      "Ask where to change",
      "Say that you missed your stop",
      "Ask how to get back",
    ],
  },
  {
    name: "Ordering at a café",
    focus: "Would you mind…",
    scenario: "cafe",
    points: [
      "Ask for a quiet table",
      "Order something to drink",
      "Ask what's in the cake",
      "Say that this isn't your coffee",
      "Ask for the bill",
    ],
  },
  {
    name: "Hotel check-in",
    focus: "Making arrangements",
    scenario: "hotel",
    points: [
      "Say that you have a booking",
      "Ask for a room away from the lift",
      "Find out about breakfast",
      "Arrange a late check-out",
      "Ask them to keep your bags",
    ],
  },
  {
    name: "Asking for directions",
    focus: "Clarifying questions",
    scenario: "street",
    points: [
      "Stop somebody politely",
      "Say where you want to go",
      'Ask what "just over there" means',
      "Repeat the way to be sure",
      "Ask how long it takes on foot",
    ],
  },
  {
    name: "Shopping and sizes",
    focus: "Comparisons",
    scenario: "shop",
    points: [
      "Say what you're looking for",
      "Ask for a bigger size",
      "Compare two colours",
      "Say that it's a little too tight",
      "Leave politely without buying",
    ],
  },
  {
    name: "Making small talk",
    focus: "Keeping it going",
    scenario: "izakaya",
    points: [
      "Say something nice about the food",
      "Ask your neighbour a question",
      'Answer with more than "yes"',
      "Tell a very short story",
      "Say goodbye without running away",
    ],
  },
  {
    name: "Handling complaints",
    focus: "Softening language",
    scenario: "hotel",
    points: [
      'Start softly: "I\'m afraid …"',
      "Describe the noise next door",
      "Say how long it's been going on",
      "Ask for another room",
      "Accept the apology",
    ],
  },
];

/**
 * Must equal the number of points in each lesson above. With a longer lesson, a finished one would
 * still show pending points.
 */
const POINTS = 5;
export const CELEBRATION_PLAN_TITLE = "Travel English for Tokyo";

interface PlanOptions {
  /** the number of the lesson that it is about, from 1 */
  currentOrder: number;
  /** of that lesson */
  pointsDone: number;
  /**
   * When set, all points of the current lesson count as done, whatever pointsDone says.
   */
  currentFinished?: boolean;
  /** when the lessons before were done, in days from today */
  previousDoneDays: number[];
}

/**
 * Lesson 3 gets id 303, and its fourth point gets 303 * 10 + 4 = 3034.
 */
export const celebrationLessonId = (order: number): number => 300 + order;
/**
 * Counts n from 1. The ids stay unique up to ten points in a lesson, as an eleventh would take the
 * id of the next lesson's first.
 */
export const celebrationPointId = (order: number, n: number): number => celebrationLessonId(order) * 10 + n;

/**
 * The part of a lesson that depends on progress, with the number of its finished points.
 */
type LessonState = Pick<PlanLesson, "status" | "scheduledAt" | "plannedDate" | "completedAt"> & {
  done: number;
};

function stateOf(order: number, options: PlanOptions): LessonState {
  const { currentOrder, pointsDone, currentFinished, previousDoneDays } = options;
  if (order < currentOrder) {
    // The first entry belongs to lesson 1, hence the minus one. A lesson without an entry counts
    // as done yesterday.
    const day = previousDoneDays[order - 1] ?? -1;
    const at = isoAt(day, 10);
    return { status: "done", scheduledAt: at, completedAt: at, plannedDate: localDate(day), done: POINTS };
  }
  // Lessons from the current one on are two days apart, starting today: with lesson 3 current,
  // lesson 4 falls on day 2 and lesson 5 on day 4.
  const day = 2 * (order - currentOrder);
  const planned = { scheduledAt: isoAt(day, 10), plannedDate: localDate(day) };
  if (order > currentOrder) return { ...planned, status: "scheduled", done: 0 };
  return currentFinished
    ? { ...planned, status: "done", completedAt: new Date().toISOString(), done: POINTS }
    : { ...planned, status: "in_progress", done: pointsDone };
}

export function buildLesson(order: number, options: PlanOptions): PlanLesson {
  // A number outside the list gives a lesson with empty texts and no points instead of an error.
  const { points = [], name = "", focus = "", scenario = "" } = LESSONS[order - 1] ?? {};
  // The count is taken out here so that it doesn't end up in the lesson. It marks that many points
  // from the top: with 3, the first three are done and the other two pending.
  const { done, ...state } = stateOf(order, options);
  return {
    id: celebrationLessonId(order),
    sortOrder: order,
    name,
    focus,
    scenario,
    ...state,
    lessonPoints: points.map((content, index) => ({
      id: celebrationPointId(order, index + 1),
      content,
      status: index < done ? "done" : "pending",
    })),
  };
}

/**
 * Derives the plan's figures from the lessons just built, so the card and its lessons can't
 * disagree.
 */
export function buildPlan(options: PlanOptions): PlanCardData {
  const { currentOrder, currentFinished = false } = options;
  const lessons = LESSONS.map((_, index) => buildLesson(index + 1, options));
  const points = lessons.flatMap(({ lessonPoints = [] }) => lessonPoints);
  // Progress is the share of points, not of lessons: two finished lessons and four points of the
  // third make 14 of 40, which is 35 percent.
  const done = points.filter(({ status }) => status === "done").length;
  // Since the lessons after the current one are only scheduled, this holds just when the last
  // lesson is current and finished.
  const isComplete = lessons.every(({ status }) => status === "done");
  return planData(
    {
      planId: 9,
      status: isComplete ? "completed" : "active",
      title: CELEBRATION_PLAN_TITLE,
      goal: "Get around Tokyo with confidence",
      totalLessons: lessons.length,
      progress: Math.round((done / points.length) * 100),
      generating: false,
      lessonProgress: { current: currentOrder, total: lessons.length },
      dailyLessonStatus: isComplete ? "none" : currentFinished ? "completed_today" : "in_progress",
      currentLessonId: currentFinished ? null : celebrationLessonId(currentOrder),
      nextLessonId: lessons.find(({ status }) => status === "scheduled")?.id ?? null,
    },
    lessons,
  );
}

/**
 * Lessons 1 and 2 were done four and two days ago, and the third is today's.
 */
const THIRD = { currentOrder: 3, previousDoneDays: [-4, -2] };
/**
 * Seven days for the seven lessons before the eighth, from the oldest to yesterday.
 */
const LAST = { currentOrder: 8, previousDoneDays: [-11, -9, -8, -6, -5, -3, -1] };

/**
 * Differs from the plan after it by one point, the fourth of lesson 3, which is the one that the
 * timeline reports.
 */
export const CELEB_PLAN_POINT_BEFORE = buildPlan({ ...THIRD, pointsDone: 3 });
export const CELEB_PLAN_POINT_AFTER = buildPlan({ ...THIRD, pointsDone: 4 });
/**
 * The lesson preview starts where the point preview ends, with only the fifth point left.
 */
export const CELEB_PLAN_LESSON_BEFORE = CELEB_PLAN_POINT_AFTER;
/**
 * The lesson is finished, so the plan has no current lesson, and the fourth becomes the next one.
 */
export const CELEB_PLAN_LESSON_AFTER = buildPlan({ ...THIRD, pointsDone: 5, currentFinished: true });
export const CELEB_PLAN_FINAL_BEFORE = buildPlan({ ...LAST, pointsDone: 4 });
/**
 * All 40 points are done: the plan is completed, progress is 100, and there is neither a current
 * nor a next lesson.
 */
export const CELEB_PLAN_COMPLETED = buildPlan({ ...LAST, pointsDone: 5, currentFinished: true });

/**
 * Number and name must agree with the third entry of LESSONS, because the name is written out here
 * a second time.
 */
export const CELEB_HOME_LESSON = { lessonId: celebrationLessonId(3), ordinal: 3, name: "Ordering at a café" };

/**
 * The plan is optional, since some news, such as entering a lesson, changes nothing in it.
 */
const change = (atMs: number, news: PlanChange, data?: PlanCardData): VoicePreviewStep => ({
  atMs,
  planChange: { change: news, data },
});
const { lessonId, name: lessonName } = CELEB_HOME_LESSON;
const enter = change(300, { kind: "enter", lessonId, lessonName });
/**
 * Reports point 3034 with the plan in which it is already done. Only the time varies, so two calls
 * give the same news twice.
 */
const pointDone = (atMs: number) =>
  change(atMs, { kind: "point_done", pointId: celebrationPointId(3, 4), lessonId }, CELEB_PLAN_POINT_AFTER);

export const CELEB_TIMELINE_POINT = [enter, pointDone(1500)];
/**
 * The second report at 3000 ms names the same point and carries the same plan, to show what a
 * repeated message does.
 */
export const CELEB_TIMELINE_POINT_DUPLICATE = [...CELEB_TIMELINE_POINT, pointDone(3000)];
/**
 * The texts are written out by hand and must fit the plan: the next name is that of lesson 4, and
 * the progress counts three finished lessons of eight.
 */
export const CELEB_TIMELINE_LESSON = [
  enter,
  change(
    1500,
    {
      kind: "lesson_done",
      lessonId,
      pointId: celebrationPointId(3, 5),
      completedName: lessonName,
      nextName: "Hotel check-in",
      progress: "3/8",
    },
    CELEB_PLAN_LESSON_AFTER,
  ),
];
const last = { lessonId: celebrationLessonId(8), name: "Handling complaints" };
/**
 * Ends the plan, so the news is marked as final and names no next lesson.
 */
export const CELEB_TIMELINE_PLAN = [
  change(300, { kind: "enter", lessonId: last.lessonId, lessonName: last.name }),
  change(
    1500,
    {
      kind: "lesson_done",
      isFinal: true,
      lessonId: last.lessonId,
      pointId: celebrationPointId(8, 5),
      completedName: last.name,
      progress: "8/8",
    },
    CELEB_PLAN_COMPLETED,
  ),
];
