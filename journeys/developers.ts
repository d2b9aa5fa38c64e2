import type { Stage } from "./support/stage";

export async function celebratesADayThatNobodyHasLived(stage: Stage) {
  const mei = await stage.open({ as: "demo" });
  await mei.sees("Reading");
  await mei.open("Debug");
  await mei.tap(/^完成庆祝调试/);
  await mei.tap("再叠加 UI");

  // Whatever the app keeps on the device from now on.
  const kept = await mei.page.evaluateHandle(() => {
    const texts: string[] = [];
    const { setItem } = Storage.prototype;
    Storage.prototype.setItem = function keep(key, text) {
      if (key === "corvane-rq-cache") texts.push(text);
      setItem.call(this, key, text);
    };
    return texts;
  });
  await mei.tap(/^完美一天 · 在首页/);
  await mei.sees("预览 3/8");
  await mei.sees("Ordering at a café");
  await mei.sees("Perfect day!");
  await mei.until("keep what the server has told", async () => (await kept.jsonValue()).length > 0);
  await mei.tap("退出预览");
  await mei.finds(/^清空「已庆祝」记录/);
  await mei.seesNo("预览 3/8");
  if ((await kept.jsonValue()).some((text) => text.includes("debug-celebration"))) {
    throw new Error("The made-up day would be there at the next start.");
  }
  await mei.tap("Back");
  await mei.sees("调试工具");
  await mei.tap("Back");
  await mei.sees("Reading");
  await mei.seesNo("Ordering at a café");
}

export async function looksAtWhatOnlyDevelopersSee(stage: Stage) {
  const mei = await stage.open({ as: "demo" });
  await mei.open("Debug");
  await stage.control("POST", "faults", { path: "/api/dev/voice/latest-session", status: 503, times: 1 });
  await mei.tap(/^语音 Prompt 调试/);
  await mei.sees("加载失败");
  await mei.tap("刷新");
  await mei.sees("提示词段落");
  await mei.tap(/^persona/);
  await mei.sees(/^Jasmine: /);
  await mei.tap("Back");

  await mei.tap(/^错误日志/);
  await mei.tap(/503 GET .*latest-session/);
  await mei.sees(/"status": 503/);
  await mei.tap("清空");
  await mei.sees("确认清空所有错误日志？");
  await mei.tap("清空");
  await mei.sees("0 条");
  await mei.tap("Back");

  await mei.tap(/^即时推送测试/);
  await mei.tap("发送（应用内）");
  await mei.tap("Dismiss call");
  await mei.sees("✓ 成功");
  await mei.tap("Back");

  await mei.tap(/^语音 UI 状态预览/);
  await mei.tap(/^历史对话/);
  await mei.sees(/^The lake was breathtaking/);
  await mei.tap("下一个场景");
  await mei.sees("加载更早历史");
  await mei.tap("退出预览");
  await mei.sees("沉浸通话浅色外观");
}
