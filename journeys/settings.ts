import { DEMO_EMAIL, NEWCOMER_EMAIL } from "../backend/seed";
import { holdAnswer } from "./support/heldAnswer";
import { Person } from "./support/person";
import { signInByEmail } from "./support/signInByEmail";
import type { Stage } from "./support/stage";

const SETTINGS = "/compat/api/v1/user/settings";

async function openSettings(person: Person, names = { me: "Me", settings: "Settings" }) {
  await person.tap(names.me);
  await person.tap(names.settings);
}

export async function choosesWhatToLearn(stage: Stage) {
  await stage.control("POST", "faults", { path: "/compat/api/v1/learning-spaces", status: 500, times: 1 });
  const ren = await stage.open({ as: "newcomer" });
  await ren.sees("Load Failed");
  await ren.tap("OK");
  await ren.tap("Retry");
  await ren.tap("Learning Language");
  await ren.finds(/Spanish · Coming soon/, { disabled: true });
  await ren.tap("Close");
  await ren.tap("Your Language");
  await ren.tap("简体中文");
  await ren.sees("设置你想学的第一门语言。");
  await ren.tap("A2 初级");
  await ren.tap("B1 中级");
  await ren.finds("A2 初级", { checked: false });
  await ren.sees("能聊熟悉的话题，出门旅行也能应付。");

  await stage.control("POST", "faults", { path: SETTINGS, method: "PUT", status: 503, times: 1 });
  await ren.tap("开始学习");
  await ren.sees("初始设置保存失败");
  await ren.tap("好的");
  await ren.tap("开始学习");
  await ren.finds("今天");

  await openSettings(ren, { me: "我的", settings: "设置" });
  await ren.sees("B1 中级");
}

export async function changesSettingsAndFindsThemAgain(stage: Stage) {
  const mei = await stage.open({ as: "demo" });
  await openSettings(mei);
  await mei.tap("Dark");
  await mei.tap("Auto Add on Click");
  await mei.tap("Auto-play audio in review");
  await mei.tap(/^Word mode/);
  await mei.tap("Task intensity");
  await mei.tap("Intense");
  await mei.tap("Proficiency Level");
  await mei.tap("C1 Advanced");
  await mei.sees("C1 Advanced will be used for homepage recommendations.");
  await mei.tap("OK");

  await mei.restart();
  await openSettings(mei);
  await mei.finds("Dark", { checked: true });
  await mei.finds("Auto Add on Click", { checked: true });
  await mei.finds("Highlight mastered words", { checked: false });
  await mei.finds("Auto-play audio in review", { checked: false });
  await mei.finds(/^Word mode/, { checked: true });
  await mei.sees("Intense");
  await mei.sees("C1 Advanced");
}

export async function getsBackOnlyWhatTheServerRefuses(stage: Stage) {
  const mei = await stage.open({ as: "demo" });
  await openSettings(mei);
  await mei.finds("Auto Add on Click", { checked: false });

  await stage.control("POST", "faults", { path: SETTINGS, method: "PUT", status: 500, times: 1 });
  const refusal = await holdAnswer(mei, "PUT", SETTINGS);
  await mei.tap("Dark");
  await refusal.isHeld;
  await mei.tap("Auto Add on Click");
  await mei.finds("Dark", { checked: true });
  refusal.letGo();
  await mei.sees("Failed to update settings");
  await mei.tap("OK");
  await mei.finds("System", { checked: true });
  await mei.finds("Auto Add on Click", { checked: true });
}

export async function readsTheAppInAnotherLanguage(stage: Stage) {
  const mei = await stage.open({ as: "demo" });
  await openSettings(mei);
  await mei.tap("Interface Language");
  await mei.tap("简体中文");
  await mei.sees("外观");
  await mei.tap("帮助与支持");
  await mei.sees("导出诊断日志");
  await mei.restart();
  await mei.finds("今天");
}

export async function addsALearningSpaceAndSwitches(stage: Stage) {
  const mei = await stage.open({ as: "demo" });
  await openSettings(mei);
  await mei.tap("Explanation Language");
  await mei.tap("English");
  await mei.seesNo("简体中文");
  await mei.tap("Add Language");
  await mei.finds(/French/, { disabled: true });
  await mei.tap("English");
  await mei.sees("English · 简体中文");

  // The server does it, and its answer gets lost.
  const path = "/compat/api/v1/learning-spaces/";
  await stage.control("POST", "faults", { path, method: "POST", lost: true, times: 1 });
  await mei.tap("Learning Language");
  await mei.tap("English · English");
  await mei.seesNo("简体中文");
  await mei.tap("Explanation Language");
  await mei.tap("日本語");
  await mei.sees("English · 日本語");
}

export async function deletesTheAccountAndKeepsItAfterAll(stage: Stage) {
  const mei = await stage.open({ as: "demo" });
  await openSettings(mei);
  await mei.tap("Delete Account");
  await mei.type("Type DELETE to confirm.", "delete");
  await mei.finds("Delete my account", { disabled: true });
  await mei.type("Type DELETE to confirm.", " DELETE ");
  await mei.tap("Delete my account");
  await mei.sees(/This action is irreversible/);
  // The server does it, and its answer gets lost.
  await mei.page.route("**/user/account/delete", async (route) => {
    await route.fetch();
    await route.abort();
  });
  await mei.tap("Delete my account");
  await mei.sees(/^We got no answer/);
  await mei.tap("OK");

  await mei.tap(/^I agree to the/);
  const google = mei.page.waitForEvent("popup");
  await mei.tap("Sign in with Google");
  await new Person(await google).tap("Continue");
  await mei.sees("Account scheduled for deletion");
  await mei.tap("Keep my account");
  await openSettings(mei);
  await mei.sees("B1 Intermediate");
  if (stage.world.findAccount(`email:${DEMO_EMAIL}`)?.scheduledDeletionAt)
    throw new Error("The account is still on its way to deletion.");
}

export async function changesTheNickname(stage: Stage) {
  const mei = await stage.open({ as: "demo" });
  await mei.tap("Me");
  await mei.tap("Edit");
  await mei.type("Enter nickname", "   ");
  await mei.tap("Confirm");
  await mei.sees(/between 1 and 32 characters/);
  await mei.tap("OK");
  await mei.type("Enter nickname", "  小美 🐬 ");
  await mei.tap("Confirm");
  await mei.sees("Nickname updated");
  await mei.tap("OK");
  await mei.restart();
  await mei.tap("Me");
  await mei.sees("小美 🐬");
  await mei.tap("Copy ID");
  await mei.sees("ID copied");
}

export async function opensTheDeveloperToolsForOneAccountOnly(stage: Stage) {
  const mei = await stage.open({ as: "demo" });
  await openSettings(mei);
  // Nobody finds it at once.
  await mei.page.waitForTimeout(500);
  for (let taps = 0; taps < 7; taps += 1) await mei.page.getByText(/^v\d/).tap();
  await mei.type("结对码", "12 34-56");
  await mei.tap("解锁");
  await mei.sees("结对码无效或已过期");
  const { code } = (await stage.control("POST", "pairing-code", {})) as { code: string };
  await mei.type("结对码", code);
  await mei.tap("解锁");
  await mei.sees("Debug");
  await mei.tap("Back");
  await mei.sees("开发者工具");

  await mei.tap("Log Out");
  await mei.tap("Log Out");
  await signInByEmail(mei, NEWCOMER_EMAIL);
  await mei.tap("Start Learning");
  await openSettings(mei);
  await mei.finds("Log Out");
  await mei.seesNo("开发者工具");
}
