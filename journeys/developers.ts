import type { Stage } from "./support/stage";

export async function lookAtWhatOnlyTheyCanSee(stage: Stage) {
  const path = "/api/front/gamification/v1/today";
  await stage.control("POST", "faults", { path, status: 500, times: 1 });
  const kai = await stage.open({ as: "demo" });
  await kai.finds("Start the lesson");
  await kai.open("Debug");

  await kai.tap(/^错误日志/);
  await kai.sees(/500/);
  await kai.tap("Back");

  // A day that nobody lived shows on Home, and is kept nowhere.
  await kai.tap(/^完成庆祝调试/);
  await kai.tap(/完美一天/);
  await kai.finds("收起预览浮标");
  await kai.page.waitForTimeout(2500);
  const kept = await kai.page.evaluate(() => JSON.stringify({ ...localStorage }));
  if (kept.includes("__debugCelebration")) throw new Error("The made-up day is in the stored cache.");
  await kai.tap("退出预览");
  await kai.sees("实验开关");
  await kai.tap("Back");

  await kai.tap(/^语音 UI 状态预览/);
  await kai.tap(/^历史对话/);
  await kai.sees(/^The lake was breathtaking/);
  await kai.tap("下一个场景");
  await kai.sees("加载更早历史");
  await kai.tap("退出预览");
  await kai.sees("沉浸通话浅色外观");
}
