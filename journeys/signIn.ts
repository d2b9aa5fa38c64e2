import { DEMO_EMAIL, DEMO_INVITE_CODE } from "../backend/seed";
import { invitesOf } from "../backend/signIn/invites";
import { SIGN_IN_CODE } from "../backend/signIn/signIn";
import { Person } from "./support/person";
import type { Stage } from "./support/stage";

const SEND_CODE = "/compat/api/auth/email/send-code";

/** What opens when somebody taps a control that leaves the app. */
async function otherWindow(person: Person, label: string) {
  const opened = person.page.waitForEvent("popup");
  await person.tap(label);
  return new Person(await opened);
}

async function asksForACodeByEmail(person: Person, email: string) {
  await person.tap("Continue with Email");
  await person.type("Email address", email);
  await person.tap("Get Code");
  await person.sees("Verification code sent. Please check your email.");
}

export async function byEmailWithSomeWrongCodes(stage: Stage) {
  const mei = await stage.open();
  await mei.tap("Continue with Email");
  await mei.sees("Terms & Privacy");
  await mei.tap("Cancel");
  await mei.finds(/^I agree to the/, { checked: false });
  await mei.tap("Continue with Email");
  await mei.tap("Agree & Log In");
  await mei.type("Email address", "mei");
  await mei.tap("Get Code");
  await mei.sees("Please enter a valid email address.");
  await mei.tap("OK");
  await mei.type("Email address", ` ${DEMO_EMAIL} `);
  const message = "The post is late today. ".repeat(150);
  await stage.control("POST", "faults", { path: SEND_CODE, status: 503, body: { message }, times: 1 });
  await mei.tap("Get Code");
  await mei.tap("OK");
  await mei.tap("Get Code");

  await mei.type("Verification code", "111111");
  await mei.tap("Login");
  await mei.sees("This code is not right. Please check it.");
  await mei.tap("OK");

  await stage.control("POST", "clock", { now: new Date(Date.now() + 11 * 60_000).toISOString() });
  await mei.type("Verification code", SIGN_IN_CODE);
  await mei.tap("Login");
  await mei.sees("This code has expired. Please ask for a new one.");
  await mei.tap("OK");

  await mei.tap("Back to options");
  await mei.finds(/^I agree to the/, { checked: true });
  await asksForACodeByEmail(mei, DEMO_EMAIL);
  await mei.paste("Verification code", ` ${SIGN_IN_CODE.slice(0, 3)} ${SIGN_IN_CODE.slice(3)}\n`);
  await mei.tap("Login");
  await mei.finds("Today");
  await mei.restart();
  await mei.finds("Today");
}

export async function invitedByAFriend(stage: Stage) {
  const li = await stage.open();
  await li.tap("Have an invite code?");
  await li.paste("Invite code (optional)", ` ${DEMO_INVITE_CODE.toLowerCase()} `);
  await li.sees("Mei invited you to join");
  await li.tap("Remove invite code");
  await li.tap("Have an invite code?");
  await li.type("Invite code (optional)", "ABCDEFGH");
  await li.sees("This invite code isn't valid");
  await li.type("Invite code (optional)", DEMO_INVITE_CODE);
  await li.tap(/^I agree to the/);
  await asksForACodeByEmail(li, "li@selvano.test");
  await li.sees("Mei invited you to join");
  await li.type("Verification code", SIGN_IN_CODE);
  await li.tap("Login");
  await li.finds("Start Learning");
  const [mei, newcomer] = [DEMO_EMAIL, "li@selvano.test"].map((at) => stage.world.findAccount(`email:${at}`));
  if (!mei || !newcomer || invitesOf(newcomer).invitedBy !== mei.id)
    throw new Error("The invite did not count for Mei.");
}

export async function withGoogle(stage: Stage) {
  const mei = await stage.open({ device: "tablet" });
  await mei.tap(/^I agree to the/);
  const givenUp = await otherWindow(mei, "Sign in with Google");
  await givenUp.page.close();
  const google = await otherWindow(mei, "Sign in with Google");
  await google.tap("Continue");
  await mei.finds("Today");
}

export async function inChinaByPhone(stage: Stage) {
  const mei = await stage.open({ language: "zh-CN" });
  await mei.tap("手机号登录");
  await mei.tap("同意并登录");
  await mei.paste("手机号", "+86 138-0013-8000");
  await mei.finds("手机号", { value: "13800138000" });
  await mei.tap("获取验证码");
  await mei.type("6 位验证码", "000000");
  await mei.tap("登录");
  await mei.sees("验证码不正确，请检查后重试。");
  await mei.tap("好的");

  // The server sends one message a minute; the code that came with the last one is still good.
  await mei.tap("返回登录方式");
  await mei.tap("手机号登录");
  await mei.type("手机号", "13800138000");
  await mei.tap("获取验证码");
  await mei.sees("验证码已发送，请查看短信，或 60 秒后重试。");
  await mei.tap("好的");
  await mei.type("6 位验证码", SIGN_IN_CODE);
  await mei.tap("登录");
  await mei.finds("开始学习");
}

export async function inChinaWithWechat(stage: Stage) {
  const mei = await stage.open({ language: "zh-CN", theme: "dark" });
  await mei.tap(/^我已阅读并同意/);
  const refused = await otherWindow(mei, "微信登录");
  await refused.tap("拒绝");
  await mei.sees("授权被拒绝");
  await mei.tap("好的");
  const wechat = await otherWindow(mei, "微信登录");
  await wechat.tap("允许");
  await mei.finds("开始学习");
}

/** For developers. */
export async function inTheOtherRegion(stage: Stage) {
  const mei = await stage.open();
  await mei.sees("SYS·GLOBAL");
  await mei.tap("Toggle region override");
  await mei.sees("CN");
  await mei.finds("Sign in with phone");
  await mei.restart();
  await mei.sees("CN");
  await mei.tap("Toggle region override");
  await mei.sees("GLOBAL");
  await mei.finds("Sign in with Google");
  await mei.tap("Toggle region override");
  await mei.sees("SYS·GLOBAL");
}

export async function keepsAnAccountOnItsWayToDeletion(stage: Stage) {
  const account = stage.world.findAccount(`email:${DEMO_EMAIL}`);
  if (!account) throw new Error("There is no demo account.");
  account.scheduledDeletionAt = new Date(Date.now() + 9 * 24 * 3_600_000).toISOString();

  const mei = await stage.open();
  await mei.tap(/^I agree to the/);
  await asksForACodeByEmail(mei, DEMO_EMAIL);
  await mei.type("Verification code", SIGN_IN_CODE);
  await mei.tap("Login");
  await mei.sees("Account scheduled for deletion");
  await mei.restart();
  await mei.sees("Account scheduled for deletion");

  const path = "/compat/api/front/user/v1/scheduled-deletion";
  const refusal = { code: 500, message: "Not now.", data: null };
  await stage.control("POST", "faults", { path, status: 200, body: refusal, times: 1 });
  await mei.tap("Keep my account");
  await mei.finds("Keep my account", { disabled: false });
  if (!account.scheduledDeletionAt) throw new Error("The server was to refuse this.");
  await mei.tap("Keep my account");
  await mei.seesNo("Account scheduled for deletion");
  await mei.finds("Today");
  if (account.scheduledDeletionAt) throw new Error("The account is still on its way to deletion.");
}

export async function asksBeforeALinkSignsIn(stage: Stage) {
  const mei = await stage.open();
  await mei.finds("Continue with Email");
  await mei.page.evaluate(() => {
    window.location.hash = "corvane://auth?token=of-a-stranger";
  });
  await mei.sees("Sign in from this link?");
  await mei.tap("Cancel");
  await mei.finds("Continue with Email");
  if (mei.page.url().includes("stranger")) throw new Error("The address still shows the token.");
}

export async function readsWhatIsAgreedTo(stage: Stage) {
  const mei = await stage.open();
  await mei.tap("Continue with Email");
  await mei.tap("Privacy Policy");
  await mei.sees("Effective Date：2026-08-07");
  await mei.tap("Back");
  await mei.tap("Agree & Log In");
  await mei.finds("Email address");
}
