import type { PerfectDayPayload } from "@/features/progress/celebrations/celebrationStore";
import type { CelebrationWeight } from "@/features/progress/celebrations/rules";
import type { GamificationToday, TodayTask } from "@/features/progress/todayApi";

/** What is remembered of a day, to see what is new in its next record. */
export interface TodaySnapshot {
  dayKey: string;
  completedTaskIds: string[];
  checkedToday: boolean;
  perfectAchieved: boolean;
}

/** Something to announce. */
export interface TaskReveal {
  kind: "task" | "perfect";
  taskId?: string;
  taskType?: string;
  taskName?: string;
  lexiconCode?: string;
  xp: number;
  /** tasks that are still open today */
  remaining: number;
  /** Today's check-in came with it. */
  checkedIn: boolean;
  streakDays: number;
}

type TodayRevealState = Pick<
  GamificationToday,
  "dayKey" | "tasks" | "checkedToday" | "streakDays" | "perfectAchieved" | "perfectXp"
>;

const sumXp = (tasks: TodayTask[]) => tasks.reduce((sum, { xp = 0 }) => sum + xp, 0);

export const buildSnapshot = ({
  dayKey,
  tasks,
  checkedToday,
  perfectAchieved,
}: TodayRevealState): TodaySnapshot => ({
  dayKey,
  completedTaskIds: tasks.filter(({ completed }) => completed).map(({ taskId }) => taskId),
  checkedToday,
  perfectAchieved,
});

/** What happened between two records of one day. A perfect day speaks for the tasks that made it one. */
export function diffReveals(before: TodaySnapshot | undefined, today: TodayRevealState): TaskReveal[] {
  if (!before || before.dayKey !== today.dayKey) return [];
  const known = new Set(before.completedTaskIds);
  const completed = today.tasks.filter((task) => task.completed);
  const found = completed.filter(({ taskId }) => !known.has(taskId));
  const { streakDays } = today;
  const remaining = today.tasks.length - completed.length;
  const checkedIn = !before.checkedToday && today.checkedToday;
  if (!before.perfectAchieved && today.perfectAchieved) {
    const xp = sumXp(found) + (today.perfectXp || 0);
    return [{ kind: "perfect", xp, remaining, checkedIn, streakDays }];
  }
  return found.map(({ taskId, type, title, name, lexiconCode, xp = 0 }, index) => ({
    kind: "task",
    taskId,
    taskType: type,
    taskName: title || name,
    lexiconCode,
    xp,
    remaining,
    checkedIn: checkedIn && index === 0,
    streakDays,
  }));
}

/**
 * The day in figures. What it has earned is paid a little later than it is reached: the last task and the bonus are
 * counted in, so that the lines add up to the total.
 */
export function perfectDayPayload(today: GamificationToday, weight: CelebrationWeight): PerfectDayPayload {
  const { dayKey, tasks, perfectTotal, perfectXp, todayXp } = today;
  const { checkinBase = 0, checkinBonus = 0, tasks: paid = 0, perfect = 0, total = 0 } = todayXp;
  const unpaid = sumXp(tasks.filter(({ completed, xpAwarded }) => completed && !xpAwarded));
  const unpaidBonus = perfect > 0 ? 0 : perfectXp;
  return {
    dayKey,
    // Some tasks are extras.
    taskCount: perfectTotal || tasks.length,
    taskXp: paid + unpaid,
    perfectXp: perfect + unpaidBonus,
    checkinXp: checkinBase + checkinBonus,
    totalXp: total + unpaid + unpaidBonus,
    weight,
  };
}
