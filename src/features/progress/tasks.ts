import type { MessageKey, Translator } from "@/i18n/messages";
import type { GamificationToday, TodayTask } from "./todayApi";

/** The learner's own words, among all wordbooks. */
export const MY_WORDBOOK_CODE = "my-default";

const POSITIONS = ["lexicon", "plan", "reading", "open", "backfill", "extra"];
const SLOTS = ["main", "commit", "growth"];

/** Where a task stands in the list, the lowest first. */
export function taskRank({ position, slot }: Pick<TodayTask, "position" | "slot">): number {
  const byPosition = POSITIONS.indexOf(position ?? "");
  if (byPosition >= 0) return byPosition;
  const bySlot = SLOTS.indexOf(slot ?? "");
  return 10 + (bySlot >= 0 ? bySlot : 9);
}

const TYPE_NAMES = new Map<string, MessageKey>([
  ["lexicon", "today_task_type_lexicon"],
  ["plan_lesson", "today_task_type_plan_lesson"],
  ["reading", "today_task_type_reading"],
  ["voice_free", "today_task_type_voice_free"],
  ["express", "today_task_type_express"],
  ["listening", "today_task_type_listening"],
  ["word_mark", "today_task_type_word_mark"],
  ["feature", "today_task_type_feature"],
]);

/** What the app can name, in its order; of equal ones the server's order stands. */
export const shownTasks = ({ tasks }: Pick<GamificationToday, "tasks">): TodayTask[] =>
  tasks
    .filter(({ type, title }) => TYPE_NAMES.has(type) || title)
    .sort((one, other) => taskRank(one) - taskRank(other));

export function taskTitle(
  { type, name, title, lexiconCode }: Pick<TodayTask, "type" | "name" | "title" | "lexiconCode">,
  t: Translator,
): string {
  // The learner's own wordbook has one name on all screens, whatever the server calls it.
  if (lexiconCode === MY_WORDBOOK_CODE) return t("core_my_wordbook");
  if (type === "feature") return `${title || name || t("today_task_type_feature")} ✨`;
  if (name && (type === "lexicon" || type === "plan_lesson")) return name;
  const typeName = TYPE_NAMES.get(type);
  return typeName ? t(typeName) : title || type;
}

const GOALS = new Map<string, MessageKey>([
  ["reading", "today_meta_reading"],
  ["listening", "today_meta_listening"],
  ["voice_free", "today_meta_voice"],
  ["express", "today_meta_express"],
  ["word_mark", "today_meta_word_mark"],
]);

/** How far an open task is, or what it asks for. */
export function taskProgress(task: TodayTask, t: Translator): string {
  const { type, detail, planTitle, planLessonOrder, target = 0, progress = 0 } = task;
  if (task.completed) return "";
  if (type === "lexicon" && detail) {
    const { reviewDone = 0, reviewTotal = 0, newDone = 0, newTotal = 0 } = detail;
    const review = t("today_detail_review", { done: reviewDone, total: reviewTotal });
    return newTotal > 0 ? `${review} · ${t("today_detail_new", { done: newDone, total: newTotal })}` : review;
  }
  if (task.reason === "newbie" || task.trace?.startsWith("新手")) return t("today_newbie_hint");
  if (task.showSlug && task.name) return task.name;
  const goal = GOALS.get(type);
  if (goal) return t(goal, { count: target });
  if (type === "plan_lesson") {
    if (!planTitle) return t("today_meta_plan", { count: target });
    return planLessonOrder ? t("today_sub_plan", { plan: planTitle, n: planLessonOrder }) : planTitle;
  }
  if (type === "feature") {
    return t(task.recurrence === "repeat" ? "today_feature_hint_repeat" : "today_feature_hint_once");
  }
  return `${progress}/${target}`;
}
