/*
 * Gathers the preview lists into categories and answers questions about them: which scenario has
 * an id, which comes next, and where it stands. The lists arrive without a target; `inChat` or
 * `inCall` sets it on the category and on each scenario alike. Lookup by id uses one map across
 * all categories, while stepping and position stay within the category that holds the scenario.
 */
import type { RootRoutes } from "@/routes";
import { CELEBRATION_SCENARIOS, PLAN_SCENARIOS } from "./planScenarios";
import { CHAT_BOARD_SCENARIOS, CHAT_SCENARIOS } from "./practiceScenarios";
import { CALL_SCENARIOS, PROJECTOR_SCENARIOS } from "./realtimeScenarios";
import type { PracticePreviewScenario, RealtimePreviewScenario, VoicePreviewScenario } from "./scenario";

/** The route parameter that names a scenario. */
export const VOICE_PREVIEW_PARAM = "debugPreviewScenario" satisfies keyof NonNullable<
  RootRoutes["VoicePractice"]
>;
/** Where a scenario is shown, by its target. */
export const VOICE_PREVIEW_ROUTES = { practice: "VoicePractice", realtime: "VoiceRealtime" } as const;
/**
 * Also the `key` of the last category below, so the two can't drift apart.
 */
export const CELEBRATION_PREVIEW_CATEGORY_KEY = "celebration";

export interface VoicePreviewCategory {
  key: string;
  title: string;
  description: string;
  /** All of its scenarios are shown there. */
  target: VoicePreviewScenario["target"];
  /** in the order in which one steps through them */
  scenarios: VoicePreviewScenario[];
}

type Described<Scenario> = Omit<Scenario, "target">[];

/**
 * Returns both fields a category needs, ready to be spread into it. The scenarios are copied, so
 * the lists they come from stay without a target. Without `as const` the category's target would
 * widen to string and no longer fit its type.
 */
const inChat = (scenarios: Described<PracticePreviewScenario>) => ({
  target: "practice" as const,
  scenarios: scenarios.map((scenario): VoicePreviewScenario => ({ ...scenario, target: "practice" })),
});
const inCall = (scenarios: Described<RealtimePreviewScenario>) => ({
  target: "realtime" as const,
  scenarios: scenarios.map((scenario): VoicePreviewScenario => ({ ...scenario, target: "realtime" })),
});

/**
 * The lists are shown in this order. A list has to go through the helper that matches its type,
 * since the target decides which screen opens.
 */
export const VOICE_PREVIEW_CATEGORIES: VoicePreviewCategory[] = [
  {
    key: "practice",
    title: "回合制对话",
    description: "聊天列表 + 底部按住说话。按钮可直接按住，会走一遍「录音 → 识别 → AI 回复」的模拟回合。",
    ...inChat(CHAT_SCENARIOS),
  },
  {
    key: "realtime",
    title: "沉浸通话 · 语音状态",
    description:
      "状态球 / 声波 / 字幕的各通话阶段。按住说话模式下中央键可按住，挂断键长按 1.2s 可触发「已挂断」。",
    ...inCall(CALL_SCENARIOS),
  },
  {
    key: "projector",
    title: "小黑板 · 沉浸投影",
    description: "吊顶投影仪 + 幕布走马灯。点投影仪可开关，左右滑动翻页，选择题可直接作答（模拟判分）。",
    ...inCall(PROJECTOR_SCENARIOS),
  },
  {
    key: "practiceBoard",
    title: "小黑板 · 回合制走马灯",
    description: "回合制页顶部的板书走马灯（默认展开，点击收起）。",
    ...inChat(CHAT_BOARD_SCENARIOS),
  },
  {
    key: "plan",
    title: "学习计划板",
    description: "沉浸通话里的计划页（投影第 1 页）与计划面板。点投影计划页可打开面板。",
    ...inCall(PLAN_SCENARIOS),
  },
  {
    key: CELEBRATION_PREVIEW_CATEGORY_KEY,
    title: "完成庆祝 · 通话中",
    description:
      "知识点 / 本课 / 计划完成与彩蛋：按 Debug →「完成庆祝调试」的实验开关播放；预览只在本次进入内去重，浮标 ↻ 可重播。",
    ...inCall(CELEBRATION_SCENARIOS),
  },
];

/**
 * Filled once at load. If two scenarios had the same id, the map would keep the later one while
 * `placeOf` finds the earlier, so ids must be unique across categories.
 */
const byId = new Map(
  VOICE_PREVIEW_CATEGORIES.flatMap(({ scenarios }) => scenarios).map((scenario) => [scenario.id, scenario]),
);

/**
 * A missing id is treated like an unknown one and gives undefined.
 */
export const findVoicePreviewScenario = (id?: string | null): VoicePreviewScenario | undefined =>
  byId.get(id ?? "");

/**
 * Searches category by category and returns the whole list with the index, so that callers can
 * step through it or count it.
 */
function placeOf(id: string) {
  for (const { scenarios } of VOICE_PREVIEW_CATEGORIES) {
    const index = scenarios.findIndex((scenario) => scenario.id === id);
    if (index >= 0) return { scenarios, index };
  }
  return undefined;
}

/** The next scenario of the category, or the one before; after the last comes the first. */
export function siblingVoicePreviewScenario(id: string, step: 1 | -1): VoicePreviewScenario | undefined {
  const place = placeOf(id);
  if (!place) return undefined;
  const { scenarios, index } = place;
  // Adding the length keeps the number from going negative, where `%` would give a negative index.
  // With 14 scenarios, one back from 0 is (0 - 1 + 14) % 14 = 13, and one on from 13 is 28 % 14 =
  // 0.
  return scenarios[(index + step + scenarios.length) % scenarios.length];
}

/** Its place within its category; the index begins at 0. */
export function voicePreviewPosition(id: string): { index: number; total: number } | null {
  // The last of the eleven celebrations gives index 10 and total 11; an unknown id gives null.
  const place = placeOf(id);
  return place ? { index: place.index, total: place.scenarios.length } : null;
}
