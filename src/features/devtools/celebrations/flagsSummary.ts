/*
 * Condenses the celebration flags into one line of text, naming forced reduced motion and haptics
 * only when motion is forced down or haptics are off.
 */
import type { DevFlags } from "@/features/progress/devFlags";

const MODES = { off: "关闭（现网）", fx: "加动效", ui: "再叠加 UI" };
const LEVELS = { S: "小", M: "中", L: "大" };

/** How this build celebrates, in a line. */
export function formatCelebrationFlagsSummary(flags: Omit<DevFlags, "immersiveLightAppearance">): string {
  // The empty arrays add no element, so join leaves no stray separator: "fx", "M", "A" with
  // haptics off gives "加动效 · 档位中 · 风格 A · 震动关".
  return [
    MODES[flags.celebrationMode],
    `档位${LEVELS[flags.celebrationLevel]}`,
    `风格 ${flags.celebrationStyle}`,
    ...(flags.celebrationForceReduceMotion ? ["强制减弱动态"] : []),
    ...(flags.celebrationHaptics ? [] : ["震动关"]),
  ].join(" · ");
}
