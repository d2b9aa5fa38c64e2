import type { Stage } from "./support/stage";

/** A developer looks at two states of the call, with a plan that goes on, and is back at the list. */
export async function looksAtMadeUpStates(stage: Stage) {
  const dev = await stage.open({ as: "demo" });
  await dev.open("DebugVoiceUiPreview");
  await dev.tap(/^课程进行中 · 投影计划页/);
  await dev.sees("预览 1/10");
  await dev.sees("Order something to drink");
  await dev.tap("下一个场景");
  await dev.sees("预览 2/10");
  await dev.tap("退出预览");
  await dev.sees("沉浸通话浅色外观");
  if ((await stage.callsTo("/front/voice/session")) > 0) throw new Error("A made-up call asked the server.");
}
