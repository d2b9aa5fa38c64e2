import { createMobileCoreTranslator } from "@/i18n/translator";
import { shownTasks, taskProgress, taskTitle } from "./tasks";
import type { TodayTask } from "./todayApi";

const t = createMobileCoreTranslator("en");
const task = (type: string, more: Partial<TodayTask> = {}): TodayTask => ({
  taskId: type,
  type,
  completed: false,
  xpAwarded: false,
  ...more,
});

test("tasks stand by their position, then by their slot, and what has no name is left out", () => {
  const tasks = [
    task("odd"),
    task("odder", { title: "A surprise", slot: "growth" }),
    task("reading", { position: "extra" }),
    task("express"),
    task("listening", { position: "extra" }),
    task("lexicon", { position: "lexicon" }),
  ];
  expect(shownTasks({ tasks }).map(({ type }) => type)).toEqual([
    "lexicon",
    "reading",
    "listening",
    "odder",
    "express",
  ]);
});

const review = { reviewDone: 2, reviewTotal: 9 };
test.each([
  [task("lexicon", { name: "IELTS", detail: review }), "IELTS", "Review 2/9"],
  [
    task("lexicon", { name: "我的单词本", lexiconCode: "my-default", progress: 3, target: 8 }),
    "My Wordbook",
    "3/8",
  ],
  [task("lexicon", { detail: { ...review, newDone: 1, newTotal: 5 } }), "Wordbook", "Review 2/9 · New 1/5"],
  [task("lexicon", { progress: 3, target: 8 }), "Wordbook", "3/8"],
  [task("reading", { target: 1, reason: "newbie" }), "Reading", "Getting started · just try once"],
  [task("voice_free", { target: 5, trace: "新手第一天" }), "Free talk", "Getting started · just try once"],
  [task("voice_free", { target: 5, name: "unused" }), "Free talk", "Free talk 5 min"],
  [task("plan_lesson", { name: "Soup", planTitle: "Café", planLessonOrder: 3 }), "Soup", "Café · Lesson 3"],
  [task("plan_lesson", { planTitle: "Café" }), "Speaking plan", "Café"],
  [task("feature", { title: "WordSnap" }), "WordSnap ✨", "Try this new feature"],
  [task("feature", { recurrence: "repeat" }), "Feature tour ✨", "Been a while — give it another go"],
  [task("odd", { title: "A surprise", completed: true }), "A surprise", ""],
])("%j is shown as %s, %s", (one, title, progress) => {
  expect([taskTitle(one, t), taskProgress(one, t)]).toEqual([title, progress]);
});
