/*
 * Lists the previews that concern the learning plan during a call: how the plan looks in its
 * various states, and how finishing a point, a lesson or the plan is celebrated. A scenario starts
 * from a plan snapshot, and a timed step may then announce a change together with the snapshot
 * that holds after it. The two snapshots must fit each other, because nothing here works one out
 * from the other. The lists carry no target; `inCall` in scenarios.ts adds it.
 */
import {
  CELEB_PLAN_FINAL_BEFORE,
  CELEB_PLAN_LESSON_BEFORE,
  CELEB_PLAN_POINT_BEFORE,
  CELEB_TIMELINE_LESSON,
  CELEB_TIMELINE_PLAN,
  CELEB_TIMELINE_POINT,
  CELEB_TIMELINE_POINT_DUPLICATE,
} from "./celebrationPlan";
import {
  PLAN_BETWEEN_LESSONS,
  PLAN_COMPLETED,
  PLAN_FINAL_LESSON,
  PLAN_GENERATING,
  PLAN_IN_PROGRESS,
  PLAN_NEXT_LESSON_STARTED,
  PLAN_POINT_TICKED,
} from "./planFixtures";
import type { RealtimePreviewScenario, VoicePreviewStep } from "./scenario";

/**
 * The target is the same for the whole list, so it is left out here and can't be set wrongly on a
 * single entry.
 */
type Described = Omit<RealtimePreviewScenario, "target">;

const sheetOpen = { planBoardOpen: true };
/**
 * The change only names point 13 of lesson 102; the tick itself is in `data`. It therefore belongs
 * in a scenario that starts from `PLAN_IN_PROGRESS`, where 13 is still pending. Changing the point
 * means changing both places.
 */
const pointDone = (atMs: number): VoicePreviewStep => ({
  atMs,
  planChange: { change: { kind: "point_done", pointId: 13, lessonId: 102 }, data: PLAN_POINT_TICKED },
});

/**
 * The order is the one in which the previews are stepped through. Ids have to be unique across all
 * the categories, since they are looked up in one map. An "enter" step has no `data` because the
 * plan stays the same; the "done" steps bring the next snapshot, as when `PLAN_FINAL_LESSON` gives
 * way to `PLAN_COMPLETED` after 1200 ms. In `plan.pointFlash` the lesson is entered at 300 ms and
 * its point done at 1800 ms. `plan.none` gives no plan at all, which makes it the empty state.
 */
export const PLAN_SCENARIOS: Described[] = [
  {
    id: "plan.inProgress",
    title: "课程进行中 · 投影计划页",
    description: "投影第一页是计划：第二课上到一半，四个要点打了两个勾。",
    plan: PLAN_IN_PROGRESS,
    timeline: [
      {
        atMs: 300,
        planChange: { change: { kind: "enter", lessonId: 102, lessonName: "Ordering at a café" } },
      },
    ],
  },
  {
    id: "plan.pointFlash",
    title: "要点完成 · 投影闪绿",
    description: "第三个要点刚完成，那一行闪一下绿光。",
    plan: PLAN_IN_PROGRESS,
    timeline: [{ atMs: 300, planChange: { change: { kind: "enter", lessonId: 102 } } }, pointDone(1800)],
  },
  {
    id: "plan.sheetIdle",
    title: "计划面板 · 课程进行中",
    description: "面板开着：第一课已完成，第二课进行中，第三课排在后天。",
    plan: PLAN_IN_PROGRESS,
    session: sheetOpen,
  },
  {
    id: "plan.sheetPointDone",
    title: "计划面板 · 要点打勾动效",
    description: "面板开着，第三个要点当场打上勾。",
    plan: PLAN_IN_PROGRESS,
    session: sheetOpen,
    timeline: [pointDone(1200)],
  },
  {
    id: "plan.sheetLessonDone",
    title: "计划面板 · 完成一课",
    description: "第二课当场上完，进行中的换成第三课。",
    plan: PLAN_IN_PROGRESS,
    session: sheetOpen,
    timeline: [
      {
        atMs: 1200,
        planChange: {
          change: {
            kind: "lesson_done",
            completedName: "Ordering at a café",
            nextName: "Hotel complaints",
            progress: "2/3",
          },
          data: PLAN_NEXT_LESSON_STARTED,
        },
      },
    ],
  },
  {
    id: "plan.sheetPlanDone",
    title: "计划面板 · 完成整个计划",
    description: "最后一课当场上完，三课全部打勾。",
    plan: PLAN_FINAL_LESSON,
    session: sheetOpen,
    timeline: [
      {
        atMs: 1200,
        planChange: {
          change: { kind: "lesson_done", isFinal: true, completedName: "Hotel complaints", progress: "3/3" },
          data: PLAN_COMPLETED,
        },
      },
    ],
  },
  {
    id: "plan.generating",
    title: "计划生成中",
    description: "只有第一课，其余的还在生成。",
    plan: PLAN_GENERATING,
    session: sheetOpen,
  },
  {
    id: "plan.between",
    title: "课间 · 下一课已排期",
    description: "今天的课上完了，下一课在后天。",
    plan: PLAN_BETWEEN_LESSONS,
    session: sheetOpen,
  },
  {
    id: "plan.completed",
    title: "计划已完成",
    description: "三课都已完成，进度 100%。",
    plan: PLAN_COMPLETED,
    session: sheetOpen,
  },
  { id: "plan.none", title: "暂无计划", description: "还没有计划，面板是空的。", session: sheetOpen },
];

/**
 * Shared by the previews with and without a known reward, which therefore differ in `celebration`
 * alone. The spread copies references, so these previews hold the very same plan and timeline, and
 * neither may be changed in place.
 */
const point = { plan: CELEB_PLAN_POINT_BEFORE, timeline: CELEB_TIMELINE_POINT };
/**
 * The same lesson is finished in the plain preview and in the six surprise ones; only
 * `celebration` tells them apart.
 */
const lesson = { plan: CELEB_PLAN_LESSON_BEFORE, timeline: CELEB_TIMELINE_LESSON };

/**
 * `xpPerPoint` is the reward for one point: at 5, the five points of a lesson make 25. Null means
 * that the reward could not be found, and then no number is shown. Five of the surprises are
 * chosen by `egg`, the rare one by `rareHit`. The duplicate case has to stay last of the eleven,
 * because the test expects it at index 10.
 */
export const CELEBRATION_SCENARIOS: Described[] = [
  {
    id: "celebration.point",
    title: "知识点完成",
    description: "第四个要点完成，加 5 海里。",
    ...point,
    celebration: { xpPerPoint: 5 },
  },
  {
    id: "celebration.pointNoXp",
    title: "知识点完成 · 海里未查到",
    description: "同一个要点完成，但查不到海里，只庆祝，不报数。",
    ...point,
    celebration: { xpPerPoint: null },
  },
  {
    id: "celebration.lesson",
    title: "本课完成",
    description: "五个要点全部完成，这一课结束，共 25 海里。",
    ...lesson,
    celebration: { xpPerPoint: 5 },
  },
  {
    id: "celebration.plan",
    title: "计划完成",
    description: "第八课上完，整个计划完成。",
    plan: CELEB_PLAN_FINAL_BEFORE,
    timeline: CELEB_TIMELINE_PLAN,
    celebration: { xpPerPoint: 5 },
  },
  {
    id: "celebration.eggPerfect",
    title: "彩蛋 · 完美一课",
    description: "整节课一气呵成，庆祝换成“完美一课”。",
    ...lesson,
    celebration: { xpPerPoint: 5, egg: "perfect" },
  },
  {
    id: "celebration.eggFirst",
    title: "彩蛋 · 出海第一课",
    description: "有生以来的第一课，庆祝换成“出海第一课”。",
    ...lesson,
    celebration: { xpPerPoint: 5, egg: "first" },
  },
  {
    id: "celebration.eggDawn",
    title: "彩蛋 · 清晨出航",
    description: "天刚亮，五点到八点之间就上完了一课。",
    ...lesson,
    celebration: { xpPerPoint: 5, egg: "dawn" },
  },
  {
    id: "celebration.eggNight",
    title: "彩蛋 · 夜航",
    description: "夜深了，十一点到三点之间还上完了一课。",
    ...lesson,
    celebration: { xpPerPoint: 5, egg: "night" },
  },
  {
    id: "celebration.eggCombo",
    title: "彩蛋 · 乘风破浪",
    description: "连着五天，天天上完一课。",
    ...lesson,
    celebration: { xpPerPoint: 5, egg: "combo" },
  },
  {
    id: "celebration.eggRare",
    title: "彩蛋 · 稀有金奥沃",
    description: "极少遇到：跃出水面的是一只金色的奥沃。",
    ...lesson,
    celebration: { xpPerPoint: 5, rareHit: true },
  },
  {
    id: "celebration.duplicate",
    title: "重复推送 · 不重播",
    description: "同一个要点 1.5 秒后又推送一次，只庆祝第一次。",
    plan: CELEB_PLAN_POINT_BEFORE,
    timeline: CELEB_TIMELINE_POINT_DUPLICATE,
    celebration: { xpPerPoint: 5 },
  },
];
