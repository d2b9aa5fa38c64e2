import type { CelebrationMode } from "@/features/progress/celebrations/rules";
import { lastUtcWeekStart } from "@/features/progress/celebrations/weeklyCard";
import type { WeeklyFixtureKey } from "./madeUpWeeks";

/** A state of the day that nobody has lived. */
export interface CelebrationTodaySpec {
  /** the wordbook's task, the plan's lesson, and reading */
  done: [wordbook: boolean, lesson: boolean, reading: boolean];
  /** days */
  streak: number;
  /** whether today's check-in is done */
  checked: boolean;
}

export interface CelebrationHomeScript {
  today?: { before: CelebrationTodaySpec; after: CelebrationTodaySpec };
  /** "dup" is a week whose card was shown before */
  weekly?: WeeklyFixtureKey | "dup";
  /** The weekly card comes once the perfect day is there. */
  weeklyAfterPerfect?: boolean;
  /** Begins on the Review tab and goes Home later. */
  startOnWordbook?: boolean;
  /** in ms; without it 3.8 s */
  goHomeAtMs?: number;
  /** What is to be expected, where that needs a word. */
  note?: (mode: CelebrationMode) => string | undefined;
}

export interface CelebrationHomeScenario {
  id: string;
  group: CelebrationHomeGroup["key"];
  title: string;
  description: string;
  script: CelebrationHomeScript;
}

export interface CelebrationHomeGroup {
  key: "today" | "weekly";
  title: string;
  description: string;
  scenarios: CelebrationHomeScenario[];
}

/** `tasks` names the done ones: W for the wordbook, P for the plan's lesson, R for reading. */
const day = (tasks: string, streak: number, checked = true): CelebrationTodaySpec => ({
  done: [tasks.includes("W"), tasks.includes("P"), tasks.includes("R")],
  streak,
  checked,
});

type Row = [name: string, title: string, description: string, script: CelebrationHomeScript];

const group = (key: CelebrationHomeGroup["key"], title: string, description: string, rows: Row[]) => ({
  key,
  title,
  description,
  scenarios: rows.map(([name, heading, summary, script]) => ({
    id: `celebration.${key}.${name}`,
    group: key,
    title: heading,
    description: summary,
    script,
  })),
});

export const CELEBRATION_HOME_GROUPS: CelebrationHomeGroup[] = [
  group(
    "today",
    "今日任务",
    "往今日数据缓存写「前一刻 / 后一刻」快照，由真实的任务完成提示比对出刚完成的任务。",
    [
      [
        "first",
        "今天第一个任务（点亮打卡）",
        "连续 5 → 6 天",
        { today: { before: day("", 5, false), after: day("W", 6) } },
      ],
      ["second", "再完成一个", "已完成 1 个", { today: { before: day("W", 6), after: day("WP", 6) } }],
      [
        "perfect",
        "完美一天 · 在首页",
        "第 3 个任务完成",
        { today: { before: day("WP", 6), after: day("WPR", 6) } },
      ],
      [
        "perfectLearning",
        "完美一天 · 在学习中 → 回首页",
        "在单词本完成最后一个任务，3 秒后回首页补放",
        {
          today: { before: day("PR", 6), after: day("WPR", 6) },
          startOnWordbook: true,
          note: (mode) => (mode === "ui" ? "学习中不打断：完美一天半屏记为待补放，回首页后出" : undefined),
        },
      ],
      [
        "milestone",
        "连续第 7 天",
        "里程碑 · 重",
        { today: { before: day("", 6, false), after: day("W", 7) } },
      ],
      [
        "milestone3",
        "连续第 3 天",
        "里程碑 · 中（打卡卡片一带）",
        { today: { before: day("", 2, false), after: day("W", 3) } },
      ],
      [
        "milestone60",
        "连续第 60 天",
        "按月里程碑 · 中 · 金色",
        { today: { before: day("", 59, false), after: day("W", 60) } },
      ],
      [
        "repair",
        "补签恢复连续 · 不庆祝",
        "用补签卡恢复到 12 天",
        {
          today: { before: day("W", 5), after: day("W", 12) },
          note: () => "补签只改连续天数（5 → 12）：不算新里程碑、不出提示（预期无庆祝）",
        },
      ],
    ],
  ),
  group(
    "weekly",
    "周报卡片",
    "新的一周第一次回到首页时的上周周报卡片（加动效、再叠加 UI 都弹）；按上周打卡天数分轻重。",
    [
      ["normal", "普通一周", "打卡 6/7（中），较上周有进步", { weekly: "normal" }],
      ["full", "满勤一周", "打卡 7/7（重），金色大档", { weekly: "full" }],
      ["light", "上周打卡 3 天（微）", "卡片照常弹，只有圆点与数字，不放粒子", { weekly: "light" }],
      ["first", "第一周 · 无对比", "打卡 4 天（微），不显示增量", { weekly: "first" }],
      [
        "empty",
        "上周没有学习 · 不弹",
        "四项数据全为 0",
        { weekly: "empty", note: () => "上周四项数据全为 0 → 不弹（预期无弹层）" },
      ],
      [
        "dup",
        "本周已弹过 · 不重复",
        "去重键已存在",
        {
          weekly: "dup",
          note: () => `去重键 weekly:${lastUtcWeekStart(Date.now())} 已存在 → 本周不再弹（预期无弹层）`,
        },
      ],
      [
        "queue",
        "同时完美一天 · 排队",
        "完美一天先出，周报后出",
        {
          weekly: "normal",
          weeklyAfterPerfect: true,
          today: { before: day("WP", 7), after: day("WPR", 7) },
          note: (mode) =>
            mode === "ui"
              ? "关掉完美一天后，间隔 400 毫秒弹周报卡片；10 分钟内第二个中 → 周报降为微，不放粒子"
              : "完美一天只出金色提示卡（半屏仅「再叠加 UI」），周报卡片随后弹；10 分钟内第二个中 → 周报降为微，不放粒子",
        },
      ],
    ],
  ),
];

const ALL = CELEBRATION_HOME_GROUPS.flatMap(({ scenarios }) => scenarios);

export const findCelebrationHomeScenario = (id: string): CelebrationHomeScenario | undefined =>
  ALL.find((scenario) => scenario.id === id);

const groupOf = (id: string) =>
  CELEBRATION_HOME_GROUPS.find(({ scenarios }) => scenarios.some((one) => one.id === id))?.scenarios ?? [];

/** Its place in its group, from 0. */
export function celebrationHomeScenarioPosition(id: string): { index: number; total: number } | null {
  const scenarios = groupOf(id);
  const index = scenarios.findIndex((one) => one.id === id);
  return index < 0 ? null : { index, total: scenarios.length };
}

/** The next one of the group, or the one before; after the last comes the first. */
export function siblingCelebrationHomeScenario(
  id: string,
  step: 1 | -1,
): CelebrationHomeScenario | undefined {
  const { index, total } = celebrationHomeScenarioPosition(id) ?? { index: 0, total: 1 };
  return groupOf(id)[(index + step + total) % total];
}
